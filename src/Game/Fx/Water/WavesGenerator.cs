namespace Lirra.Game;

/// <summary>
/// A row of waves that drift through its <see cref="BoxBounds2D"/>, come in again on the other side, and bob. Without waves of its own
/// it lays out a row: the same one for the same seed.
/// </summary>
public sealed class WavesGenerator : Component
{
    readonly record struct WaveInfo(SpriteView Renderer, Vector3 Rest);

    public SpriteView? wavePrefab;

    /// <summary>Pictures of which each wave gets one.</summary>
    public List<Sprite> waves = [];

    public int seed;

    /// <summary>Waves beyond the box's right edge, so that there is no gap.</summary>
    public int overflowCount;

    public int sortingOrder;
    public Vector2 offset, scale = Vector2.One;

    /// <summary>Gap between neighbours.</summary>
    public float stepOffset;

    /// <summary>Units a second.</summary>
    public Vector2 wavesScrollSpeed;

    /// <summary>Height to each side; 0: no bobbing.</summary>
    public float amplitude;

    /// <summary>Radians a second, and from one wave to the next.</summary>
    public float frequency, length;

    readonly List<WaveInfo> _waves = [];
    float _waveslineLength;

    BoxBounds2D boxBounds => field.Exists() ? field : field = Get<BoxBounds2D>()!;

    protected override void OnCreate()
    {
        if (Object.Children.Count == 0)
            GenerateWaves();
        foreach (var child in Object.Children)
            if (child.Get<SpriteView>() is { } wave)
            {
                _waveslineLength += wave.Bounds.Size.X + stepOffset;
                _waves.Add(new(wave, child.LocalPosition));
            }
    }

    void GenerateWaves()
    {
        if (wavePrefab == null || waves.Count == 0)
            return;
        var chance = new Random(seed);
        var box = boxBounds.bounds;
        var left = overflowCount;
        for (var x = box.Min.X; x < box.Max.X || left-- > 0;)
        {
            var wave = GenerateRandomWave(chance);
            var size = wave.Bounds.Size;
            if (size.X + stepOffset <= 0)
                return;
            wave.Object.Position = new(x + size.X / 2 + offset.X, box.Min.Y + size.Y / 2 + offset.Y, 0);
            x += size.X + stepOffset;
        }
    }

    SpriteView GenerateRandomWave(Random chance)
    {
        var wave = wavePrefab!.Object.Copy(Object).Get<SpriteView>()!;
        wave.Sprite = waves[chance.Next(waves.Count)];
        wave.Order = sortingOrder;
        wave.Object.Name = wave.Sprite!.Name;
        wave.Object.LocalScale = new(scale, 1);
        return wave;
    }

    protected override void Step()
    {
        var (box, width) = (boxBounds.bounds, Object.LocalScale.X);
        for (var i = 0; i < _waves.Count; i++)
        {
            var (wave, rest) = _waves[i];
            if (!wave.Exists())
                continue;
            if (wavesScrollSpeed != Vector2.Zero)
                wave.Object.LocalPosition = Drift(wave, wavesScrollSpeed, box.Min.X * width, box.Max.X * width, _waveslineLength);
            if (amplitude != 0)
                wave.Object.LocalPosition = wave.Object.LocalPosition with { Y = rest.Y + MathF.Sin(length * i + frequency * Clock.Now) * amplitude };
        }
    }

    /// <summary>What has left on one side comes in on the other.</summary>
    internal static Vector3 Drift(Renderer wave, Vector2 speed, float left, float right, float round)
    {
        var bounds = wave.Bounds;
        var place = wave.Object.LocalPosition + new Vector3(speed * Clock.Delta, 0);
        if (speed.X < 0 && bounds.Max.X < left)
            place.X += round;
        else if (speed.X >= 0 && bounds.Min.X > right)
            place.X -= round;
        return place;
    }
}
