using BenchmarkDotNet.Attributes;

namespace Lirra.Bench;

/// <summary>The largest level, three fields of 24 x 24, from its definition to its board and away again. It has half a second behind the loading page.</summary>
[MemoryDiagnoser]
public class BoardBuild
{
    LevelProfile level = null!;

    [GlobalSetup]
    public void Open()
    {
        BoardWorld.Open();
        level = BoardWorld.Draw(24, 3);
    }

    [GlobalCleanup]
    public void End() => Frame.Quit();

    [Benchmark]
    public void BuildAndRemove()
    {
        BoardWorld.Build(level);
        FieldAssistant.main.RemoveField();
        Frame.Run(1f / 30);
    }
}
