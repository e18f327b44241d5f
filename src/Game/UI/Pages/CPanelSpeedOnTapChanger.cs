namespace Lirra.Game;

/// <summary>A tap hurries the panel's opening or closing.</summary>
public sealed class CPanelSpeedOnTapChanger : Component
{
    public float newSpeed;

    /// <summary>Each showing starts at the usual speed again.</summary>
    public bool isReset;

    CPanel? panel;

    protected override void OnStart() => panel = Get<CPanel>();

    protected override void OnEnable()
    {
        if (isReset && panel.Exists())
            panel.currentAnimationSpeed = 1;
    }

    protected override void Step()
    {
        if (Pointer.WentDown && panel.Exists())
            panel.currentAnimationSpeed = newSpeed;
    }
}
