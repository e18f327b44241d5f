namespace Lirra.Game;

/// <summary>The map goes dark around a secret that has just been found.</summary>
public sealed class SecretFoundPopup : Component
{
    static SecretEntry? s_secretEntry;

    /// <summary>Seconds for which nobody can miss it.</summary>
    const float Moment = 2;

    public UiSmoothHole2D uISmoothHole2D = null!;

    bool isSkipEnabled;

    public static void Show(SecretEntry entry)
    {
        s_secretEntry = entry;
        UIAssistant.main.ShowPage(PageType.SecretFoundPopup);
    }

    protected override void OnEnable()
    {
        isSkipEnabled = false;
        UIAssistant.onScreenResize += OnScreenResize;
        (uISmoothHole2D.position, uISmoothHole2D.radius) = (Vector2.Zero, new(3000));
        if (s_secretEntry.Exists() && Location.main is { } location)
            uISmoothHole2D.AnimateHoleTo(s_secretEntry.Object, location.mainCamera, 0.8f);
        StartRoutine(MomentRoutine());
    }

    protected override void OnDisable() => UIAssistant.onScreenResize -= OnScreenResize;

    IEnumerator MomentRoutine()
    {
        yield return Wait.Seconds(Moment);
        isSkipEnabled = true;
    }

    void OnScreenResize() => StartRoutine(FollowRoutine());

    /// <summary>The map finds its new place first.</summary>
    IEnumerator FollowRoutine()
    {
        yield return null;
        if (!s_secretEntry.Exists() || Location.main is not { } location)
            yield break;
        location.Get<IWorldController>()?.ShowTarget(s_secretEntry.Object, 0, Vector3.Zero);
        yield return Wait.EndOfFrame;                           // a round world turns, far layers follow the camera
        if (s_secretEntry.Exists() && location.Exists())
            uISmoothHole2D.HoleTo(s_secretEntry.Object, location.mainCamera);
    }

    public void OnClose()
    {
        if (isSkipEnabled)
            UIAssistant.main.ShowPage(PageType.LevelList);
    }
}
