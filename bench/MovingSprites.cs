using BenchmarkDotNet.Attributes;

namespace Lirra.Bench;

/// <summary>20,000 sprites of one page that all move: sorted, turned into corners and handed to the graphics card.</summary>
public class MovingSprites
{
    const int Count = 20_000;
    readonly SpriteView[] views = new SpriteView[Count];
    int frame;

    [GlobalSetup]
    public void Build()
    {
        Screen.Set(720, 1280);
        new GameObject("Camera").Add<Camera>();
        for (var i = 0; i < Count; i++)
        {
            views[i] = new GameObject("Piece") { LocalScale = new(0.2f) }.Add<SpriteView>();
            views[i].Sprite = Assets.Sprite(i % 2 == 0 ? "board/chip-red" : "board/chip-blue");
        }
        Move();
        Offscreen.Take();
        Console.WriteLine($"{Count} sprites go out in {Card.Calls} draw call(s)");
    }

    [GlobalCleanup]
    public void End() => Frame.Quit();

    [Benchmark]
    public void Move()
    {
        frame++;
        for (var i = 0; i < Count; i++)
            views[i].Object.LocalPosition = new(MathF.Sin(i + frame * 0.01f) * 2.5f, MathF.Cos(i * 3 + frame * 0.01f) * 4.5f, 0);
    }

    [Benchmark]
    public void MoveAndCollect()
    {
        Move();
        Drawing.Collect();
    }
}
