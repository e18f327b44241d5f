namespace Lirra.Game;

/// <summary>Gives all pictures on and below its object another hue, more or less colour and light, and a tint.</summary>
public sealed class SpriteHSVGroup : Component
{
    static readonly int _tintId = MaterialValues.Id("_Tint");
    static Material? s_hsvMaterial;

    /// <summary>Degrees around the circle of colours.</summary>
    [Range(-360, 360)] public float hue;

    /// <summary>1: as drawn.</summary>
    [Range(0f, 1f)] public float saturation = 1;

    [Range(0f, 2f)] public float value = 1;

    public Color tint = Color.White;

    /// <summary>Of the material that all groups share: the group enabled last decides.</summary>
    public int renderQueue = 2450;

    /// <summary>What the pictures get when the group is switched off; none: their usual one.</summary>
    public Material? defaultMaterial;

    List<SpriteView> _renderers = [];
    (float, float, float, Color) _last;

    protected override void OnCreate() => _renderers = Object.GetAllBelow<SpriteView>();

    protected override void OnEnable()
    {
        s_hsvMaterial ??= new(Shader.Find("FX/HSV")!);
        s_hsvMaterial.Queue = renderQueue;
        foreach (var picture in _renderers)
            if (picture.Exists())
                picture.Material = s_hsvMaterial;
        Refresh();
    }

    protected override void OnDisable()
    {
        foreach (var picture in _renderers)
            picture.OrNone()?.GivenMaterial = defaultMaterial;
    }

    protected override void Step()
    {
        if (IsChanged())
            Refresh();
    }

    public bool IsChanged() => _last != (hue, saturation, value, tint);

    public void Refresh()
    {
        _last = (hue, saturation, value, tint);
        foreach (var picture in _renderers)
            if (picture.Exists())
            {
                picture.Values.SetFloat(SpriteHSV._hueId, hue);
                picture.Values.SetFloat(SpriteHSV._saturationId, saturation);
                picture.Values.SetFloat(SpriteHSV._valueId, value);
                picture.Values.SetColor(_tintId, tint);
            }
    }
}
