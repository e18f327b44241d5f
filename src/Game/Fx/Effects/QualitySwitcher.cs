namespace Lirra.Game;

/// <summary>Shows one set of decorations on weak devices and another on all others, and follows the player's switch.</summary>
public sealed class QualitySwitcher : Component
{
    /// <summary>For weak devices, and for the others.</summary>
    public List<GameObject> fastest = [], good = [];

    protected override void OnEnable()
    {
        Refresh();
        ProfileAssistant.main?.OnQualityChanged += Refresh;
    }

    protected override void OnDisable() => ProfileAssistant.main?.OnQualityChanged -= Refresh;

    public void Refresh()
    {
        var high = ProfileAssistant.main is not { IsHighQuality: false };
        foreach (var one in fastest)
            one.IsActive = !high;
        foreach (var one in good)
            one.IsActive = high;
    }
}
