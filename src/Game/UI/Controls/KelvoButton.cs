namespace Lirra.Game;

/// <summary>The game's push button. Sounds and other answers join its events.</summary>
public class KelvoButton : Button
{
    readonly record struct GraphicData(Graphic graphic, Material lastMaterial);

    /// <summary>The scale at rest.</summary>
    public Vector3 nativeScale = Vector3.One;

    /// <summary>A pointer went down on the button, or up again, whether or not the button may be used.</summary>
    public readonly Signal OnButtonPressed = new(), OnButtonReleased = new();

    readonly PressEffect effect;
    GraphicData[] _graphicsData = [];

    public KelvoButton() => effect = new(this, () => nativeScale, SetValue);

    protected override void OnCreate()
    {
        base.OnCreate();
        _graphicsData = [.. Object.GetAllBelow<Graphic>().Select(graphic => new GraphicData(graphic, graphic.Material))];
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        OnButtonPressed.Invoke();
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        OnButtonReleased.Invoke();
    }

    protected override void OnStateChanged(ControlState state, bool instant)
    {
        effect.Show(state);
        base.OnStateChanged(state, instant);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Rest();
    }

    protected override void OnDisable()
    {
        Rest();
        base.OnDisable();
    }

    void Rest()
    {
        Object.LocalScale = nativeScale;
        SetValue(1);
    }

    /// <summary>Brightens everything on the button by materials of its own, and gives the usual ones back at 1.</summary>
    void SetValue(float value)
    {
        if (value == effect.Value)
            return;
        foreach (var (graphic, lastMaterial) in _graphicsData)
        {
            if (!graphic.Exists())
                continue;
            if (value == 1)
            {
                graphic.Material = lastMaterial;
                continue;
            }
            if (graphic.Material == lastMaterial)
                graphic.Material = lastMaterial.Copy();
            graphic.Material.Color = new(value, value, value);
        }
        effect.Value = value;
    }
}
