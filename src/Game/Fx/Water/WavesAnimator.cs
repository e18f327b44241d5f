namespace Lirra.Game;

/// <summary>A child of a <see cref="WavesAnimator"/> that drifts without bobbing.</summary>
public sealed class WavesIgnore : Component;

/// <summary>Lets the pictures right below it drift through its <see cref="BoxBounds2D"/> and bob on the waves.</summary>
public sealed class WavesAnimator : Component
{
    readonly record struct WaveInfo(Renderer Renderer, Vector3 Rest, bool animate);

    /// <summary>Height to each side; at 0 nothing moves.</summary>
    public float amplitude;

    /// <summary>Radians a second, and from one picture to the next.</summary>
    public float frequency, length;

    /// <summary>Units a second.</summary>
    public Vector2 wavesScrollSpeed;

    readonly List<WaveInfo> _waves = [];
    Bounds _bounds;

    protected override void OnCreate()
    {
        foreach (var child in Object.Children)
            if ((child.Get<SpriteView>() ?? (Renderer?)child.Get<MeshView>()) is { } picture)
                _waves.Add(new(picture, child.LocalPosition, child.Get<WavesIgnore>() == null));
        _bounds = Get<BoxBounds2D>()?.bounds ?? default;
    }

    protected override void Step()
    {
        if (amplitude == 0)
            return;
        for (var i = 0; i < _waves.Count; i++)
        {
            var (picture, rest, bobs) = _waves[i];
            if (!picture.Exists())
                continue;
            if (wavesScrollSpeed != Vector2.Zero)
                picture.Object.LocalPosition = WavesGenerator.Drift(picture, wavesScrollSpeed, _bounds.Min.X, _bounds.Max.X, _bounds.Size.X);
            if (bobs)
                picture.Object.LocalPosition = picture.Object.LocalPosition with { Y = rest.Y + MathF.Sin(length * i + frequency * Clock.Now) * amplitude };
        }
    }
}
