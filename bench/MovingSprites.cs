/*
 * Measures moving sprites in three steps that build on each other: positions alone, positions with
 * Drawing.Collect, and a whole drawing offscreen. Build makes the sprites once, and all three
 * benchmarks move these same objects through the shared views and frame counter. What a step costs
 * is the difference to the one before.
 */
using BenchmarkDotNet.Attributes;

namespace Lirra.Bench;

/// <summary>20,000 sprites of 8 × 8 pixels that all move: sorted, turned into corners and drawn.</summary>
public class MovingSprites
{
    const int Count = 20_000, Side = 8;
    readonly SpriteView[] views = new SpriteView[Count];
    int frame;

    [GlobalSetup]
    public void Build()
    {
        Screen.Set(720, 1280);
        var camera = new GameObject("Camera").Add<Camera>();
        for (var i = 0; i < Count; i++)
        {
            var sprite = Assets.Sprite(i % 2 == 0 ? "board/chip-red" : "board/chip-blue");
            // Size * 2 / Height is the world's length of one pixel, so the sprite gets 8 pixels
            // wide whatever its picture measures. With a camera size of 5 and 1280 pixels, 8 of
            // them are 0.0625 units.
            views[i] = new GameObject("Piece") { LocalScale = new(Side * 2 * camera.Size / Screen.Height / sprite.Size.X) }.Add<SpriteView>();
            views[i].Sprite = sprite;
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

    [Benchmark]
    public void MoveAndDraw()
    {
        Move();
        Offscreen.Run(static () =>
        {
            Drawing.Draw(TimeSpan.Zero);
            // Waits for the card; without it only the handing over of commands would be timed.
            Card.Gl.Finish();
            return true;
        });
    }
}
