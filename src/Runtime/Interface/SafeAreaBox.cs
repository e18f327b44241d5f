namespace Lirra.Runtime;

/// <summary>Keeps its rectangle within the part of the screen that has no notch and no rounded corners.</summary>
public sealed class SafeAreaBox : Component
{
    protected override void OnEnable()
    {
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDisable() => Screen.Resized -= Fit;

    void Fit()
    {
        if (Object.Box is not { } box)
            return;
        var screen = new Vector2(Screen.Width, Screen.Height);
        var area = Screen.SafeArea;
        (box.AnchorMin, box.AnchorMax) = (new Vector2(area.X, area.Y) / screen, new Vector2(area.X + area.Z, area.Y + area.W) / screen);
        (box.SizeDelta, box.AnchoredPosition) = (Vector2.Zero, Vector2.Zero);
    }
}
