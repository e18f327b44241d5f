using BenchmarkDotNet.Attributes;

namespace Lirra.Bench;

/// <summary>
/// The game's logic in a frame, without drawing. A settled board of 9 has 0.2 ms and allocates nothing; while it fills, a frame has 1 ms.
/// </summary>
[MemoryDiagnoser]
public class BoardFrames
{
    const int RefillFrames = 40;

    [Params(9, 24)]
    public int Size;

    [GlobalSetup]
    public void Open()
    {
        BoardWorld.Open();
        BoardWorld.Build(BoardWorld.Draw(Size, 1));
        for (var i = 0; i < 300; i++)
            Frame.Run(1f / 30);
    }

    [GlobalCleanup]
    public void End() => Frame.Quit();

    [Benchmark]
    public void Settled() => Frame.Run(1f / 30);

    /// <summary>All pieces go and the field fills anew.</summary>
    [Benchmark(OperationsPerInvoke = RefillFrames)]
    public void Refill()
    {
        foreach (var slot in Slot.all.Values)
            slot.chip?.Object.DestroyNow();
        for (var i = 0; i < RefillFrames; i++)
            Frame.Run(1f / 30);
    }
}
