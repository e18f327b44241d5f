namespace Lirra.Game;

/// <summary>Does something to the game when the scene comes to it, but not again when the scene goes back.</summary>
public abstract class OnceClip : TimelineClip
{
    bool passed;

    protected sealed override bool IsAboutNobody => true;
    protected sealed override void Open() => passed = false;

    protected sealed override void Begin()
    {
        if (passed)
            return;
        passed = true;
        Act();
    }

    protected abstract void Act();
}
