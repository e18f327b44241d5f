namespace Lirra.Game;

/// <summary>The notice that the board is being mixed: two lines, one after the other.</summary>
public sealed class TapeReshuffle : Component
{
    public Label noMovesText = null!, reshuffleText = null!;

    /// <summary>A window can take its place. Whoever closes that goes back to the level, not to a notice that is over.</summary>
    protected override void OnCreate() => Get<CPanel>()!.OnBeginHide += static () => UIAssistant.main.HidePage(PageType.TapeReshuffle);

    protected override void OnEnable()
    {
        noMovesText.Object.IsActive = false;
        reshuffleText.Object.IsActive = false;
        StartRoutine(PlayAnimation());
    }

    IEnumerator PlayAnimation()
    {
        yield return null;
        foreach (var text in (Label[])[noMovesText, reshuffleText])
        {
            text.Object.IsActive = true;
            text.PlayAnimation(0);
            while (text.IsAnimating)
                yield return null;
            text.Object.IsActive = false;
        }
        UIAssistant.main.HidePage(PageType.TapeReshuffle);
    }
}
