namespace Lirra.Game;

// Types that others are about to land, so that what names them compiles already. Whoever lands one deletes it here.
public class ToggleEvent
{
    public void Add(Action<bool> listener) { }
}
public class KelvoToggle : Selectable
{
    public readonly ToggleEvent onValueChanged = new();
    public bool isOn;
    public KelvoToggleGroup? group;
    public void Set(bool value, bool sendCallback) { }
}
public class KelvoToggleGroup : Component { public void SetAllTogglesOff() { } }
public class KelvoButton : Button { public readonly Signal OnButtonPressed = new(), OnButtonReleased = new(); }
public abstract class SkeletonGraphic : Graphic, ISkeletonView
{
    public abstract SkeletonData? Data { get; }
    public abstract Skeleton Skeleton { get; }
    public abstract SkeletonState State { get; }
    public abstract string Skin { get; set; }
    public abstract float TimeScale { get; set; }
    public abstract bool FlipX { get; set; }
    public abstract bool FlipY { get; set; }
    public abstract bool IsValid { get; }
    public abstract void SetupPose();
    public abstract void Advance(float seconds);
}
public class BoxBounds2D : Component { public bool IsScreenPointerInBounds(Vector2 point) => false; }
public static class SecretLevel { public static LocalizedString titleString; }
