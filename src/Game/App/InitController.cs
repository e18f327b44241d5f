namespace Lirra.Game;

/// <summary>Prepares the screen at the start and keeps the start-up scene's objects while locations come and go.</summary>
public sealed class InitController : Component
{
    protected override void OnCreate()
    {
        Device.FollowSleepSetting();
        foreach (var root in (Object.Root.Scene?.Roots ?? []).ToArray())
            Scenes.Keep(root);
    }

    protected override void OnFocus(bool focused)
    {
        if (focused)
            ToggleAutoRotation();
    }

    /// <summary>The screen turns only when the device's own setting lets it.</summary>
    public void ToggleAutoRotation() => Device.AllowRotation(MobileInfo.IsOrientationEnabled());
}
