namespace Lirra.Game;

/// <summary>
/// The button on the same object takes something for good, and nobody asks again. Its window may come below a busy hand: at first
/// a press still belongs to what lay there before.
/// </summary>
public sealed class CostlyButton : Component
{
    /// <summary>Seconds, with the third of one in which the window comes.</summary>
    const float Grace = .8f;

    protected override void OnEnable() => StartRoutine(HoldBack(Get<Button>()!));

    static IEnumerator HoldBack(Button button)
    {
        button.Lock(true);
        yield return Wait.Seconds(Grace);
        if (button.IsLocked)                                    // else it was greyed before
            button.Lock(false);
    }
}
