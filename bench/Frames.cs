using BenchmarkDotNet.Attributes;

namespace Lirra.Bench;

/// <summary>What a frame costs in which nothing happens. It must allocate nothing.</summary>
[MemoryDiagnoser]
public class Frames
{
    sealed class Sleeper : Component
    {
        public IEnumerator Sleep()
        {
            while (true)
                yield return Wait.Seconds(1e6f);
        }
    }

    /// <summary>As many as a large board has pieces and fields, many times over.</summary>
    [Params(0, 10_000)]
    public int SleepingRoutines;

    [GlobalSetup]
    public void Build()
    {
        new GameObject("Camera").Add<Camera>();
        var sleeper = new GameObject("Sleeper").Add<Sleeper>();
        for (var i = 0; i < SleepingRoutines; i++)
            sleeper.StartRoutine(sleeper.Sleep());
        for (var i = 0; i < 500; i++)
            new GameObject("Piece") { LocalPosition = new(i % 20 * 0.2f, i / 20 * 0.2f, 0) }.Add<SpriteView>().Sprite = Assets.Sprite("board/chip-red");
    }

    [GlobalCleanup]
    public void End() => Frame.Quit();

    [Benchmark]
    public void IdleFrame() => Frame.Run(1f / 30);
}
