namespace Lirra.Game;

/// <summary>Lets a picture or text fade in and out, also while the game's time stands still.</summary>
public sealed class BlinkUI : Component
{
    public Graphic? graphic;

    /// <summary>Opacity at the top and at the bottom of the wave.</summary>
    [Range(0f, 1f)] public float fadeIn = 1, fadeOut;

    /// <summary>Radians a second.</summary>
    public float frequency = 1;

    float _time;

    protected override void OnEnable() => _time = 0;

    protected override void Step()
    {
        if (graphic.Exists())
            graphic.Color = graphic.Color with { A = fadeOut + (MathF.Sin(_time * frequency) + 1) * 0.5f * (fadeIn - fadeOut) };
        _time += Clock.UnscaledDelta;
    }
}
