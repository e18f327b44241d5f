namespace Lirra.Game;

/// <summary>Brings the parts of a window in one after another, each after its own delay.</summary>
public sealed class DelayedAnimationController : Component
{
    public List<DelayedAnimationUI> pieces = [];
    public bool playOnEnable;
    public bool hideAllOnEnable = true;

    /// <summary>Seconds before the parts begin to wait.</summary>
    public float delay;

    protected override void OnEnable()
    {
        if (hideAllOnEnable)
            Hide();
        if (playOnEnable)
            Play();
    }

    public void Play() => StartRoutine(PlayRoutine());

    public void Hide()
    {
        foreach (var piece in pieces)
            piece.Hide();
    }

    IEnumerator PlayRoutine()
    {
        yield return Wait.Seconds(delay);
        foreach (var piece in pieces)
            piece.Play();   // on the piece itself: what is switched off by then doesn't come in
    }
}
