namespace Lirra.Game;

/// <summary>The sugar shaker: mixes the board once. It is spent when the mixing begins.</summary>
public sealed class BoosterShake : Component
{
    /// <summary>A board is about to be mixed.</summary>
    public static bool busy { get; private set; }

    public string itemId = "shaker";

    /// <summary>Tips over the board.</summary>
    public GameObject? shaker;

    public HintButton? disabledHint;

    protected override void OnEnable()
    {
        if (!disabledHint.Exists())
            return;
        disabledHint.Enabled = !MUBoosterButton.IsAvailable(itemId);
        disabledHint.SetFormatArgs([$"{InventoryObject.Find(itemId)?.minLevelNumber}"]);
    }

    // A level left in the meantime must not lock the next one's shaker.
    protected override void OnDisable() => busy = false;

    public void BoosterActivate()
    {
        if (busy)
            return;
        if (!MUBoosterButton.IsAvailable(itemId))
            AudioAssistant.main.Shot("UnavailableButtonClick");
        else if (!MUBoosterButton.CanBoosterHit() || IBoosterLogic.current != null)
            AudioAssistant.main.Shot("FlamingoDeny");
        else if (ProfileAssistant.main.local_profile[itemId] > 0)
        {
            AudioAssistant.main.Shot("ButtonClick");
            StartRoutine(Shake());
        }
        else if (InventoryObject.Find(itemId) is { } item)
            ItemBuyPopup.Show(item, BoosterActivate);
    }

    /// <summary>Which part of a large board the player sees.</summary>
    static (Field?, int2) View => (FieldAssistant.main.currentField, GameCamera.main.OriginCoord);

    IEnumerator Shake()
    {
        busy = true;
        var (session, view) = (SessionAssistant.main, View);
        do
            yield return session.WaitForRest(.2f);                          // the view of a large board may be about to move on
        while (UIAssistant.main.IsPanelVisible(PageType.FadeOutFrame));     // or the player about to give up
        // It has moved on, the last move was made meanwhile, or nothing is left to clear. (In an endless level there never is.)
        if (!MUBoosterButton.CanBoosterHit() || View != view || session.IsLimitUsedUp()
            || session.NoTargetsOnField() && !session.IsTargetActive(FieldTarget.Endless))
        {
            AudioAssistant.main.Shot("FlamingoDeny");
            busy = false;
            yield break;
        }
        ProfileAssistant.main.local_profile[itemId]--;
        MechanicsAssistant.main.analytics.SendResourceEvent(Analytics.FlowType.Sink, itemId, 1, "level", LevelProfileUtils.Current?.name ?? "");
        if (!session.purchasedBoosters.Contains(itemId))
            session.purchasedBoosters.Add(itemId);
        if (shaker.Exists())
            shaker.Copy().Position = FieldArea.main.Object.Position;
        // Among the session's own routines, so that it never touches a board that is gone.
        yield return session.StartRoutine(session.Shuffle(force: true));
        busy = false;
    }
}
