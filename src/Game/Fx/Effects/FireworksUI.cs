namespace Lirra.Game;

/// <summary>Lets off one firework after another somewhere in its rectangle. Each clears itself away.</summary>
public sealed class FireworksUI : Component
{
    public ParticleView[] prefabs = [];
    public bool playOnEnable = true;

    /// <summary>Seconds before the first one.</summary>
    public float delay;

    /// <summary>World units inside the rectangle's edges that stay free.</summary>
    public float padding;

    /// <summary>Seconds from one to the next, and by how much that varies to either side.</summary>
    public float period = 1, periodVariation;

    Box _rect = null!;

    protected override void OnCreate() => _rect = Object.Box!;

    protected override void OnEnable()
    {
        if (playOnEnable)
            Play();
    }

    public void Play() => StartRoutine(FireRoutine());

    IEnumerator FireRoutine()
    {
        yield return Wait.Seconds(delay);
        while (true)
        {
            if (prefabs.Length > 0)
                Fire(prefabs[Dice.Range(0, prefabs.Length)]);
            yield return Wait.Seconds(period + Dice.Range(-periodVariation, periodVariation));
        }
    }

    void Fire(ParticleView template)
    {
        var area = _rect.Rect;
        var (low, high) = (Object.ToWorldPoint(new(area.Min, 0)), Object.ToWorldPoint(new(area.Max, 0)));
        template.Object.Copy().Position = new(Dice.Range(low.X + padding, high.X - padding), Dice.Range(low.Y + padding, high.Y - padding), 0);
    }
}
