/*
 * Draws a unit quad, scaled to the element's area, with a material that receives both pictures and
 * the fill amount. OnEnable makes that material and OnDisable puts the earlier one back. While the
 * component is active, a new fillAmount goes straight to the material; otherwise it waits in the
 * field for the next OnEnable.
 */
namespace Lirra.Game;

/// <summary>A picture that fills in any shape: in the order that a mask picture's darkness gives.</summary>
public sealed class ProgressMask : Graphic
{
    static readonly int _progressId = MaterialValues.Id("_Progress");
    static readonly Mesh quad = MakeQuad();

    /// <summary>What is seen.</summary>
    public Sprite? sourceImage;

    /// <summary>What says where the filling begins (dark) and ends (light).</summary>
    public Sprite? maskImage;

    [Authored] bool _preserveAspect = false;
    [Authored] float _fillAmount = 1;

    Material? _defaultMaterial;

    /// <summary>0 to 1.</summary>
    public float fillAmount
    {
        get => _fillAmount;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_fillAmount == value)
                return;
            _fillAmount = value;
            UpdateFillAmount();
        }
    }

    public void UpdateFillAmount()
    {
        if (IsActiveAndEnabled)
            Material.SetFloat(_progressId, _fillAmount);
    }

    public void SetNativeSize()
    {
        if (sourceImage == null || Object.Box is not { } box)
            return;
        // Equal anchors keep the element from stretching with its parent once it has the picture's
        // size.
        box.AnchorMax = box.AnchorMin;
        box.SetSize(sourceImage.Pixels);
    }

    protected override void OnEnable()
    {
        if (Shader.Find("Kelvo/AlphaProgress") is { } shader)
        {
            // Kept before it is replaced, so that OnDisable can restore it. If the shader is not
            // found, the present material simply stays in use.
            _defaultMaterial ??= Material;
            Material = new(shader);
            Material.SetTexture("_BaseTex", sourceImage == null ? null : Texture.Of(sourceImage));
            Material.SetTexture("_MaskTex", maskImage == null ? null : Texture.Of(maskImage));
            Material.SetFloat(_progressId, _fillAmount);
        }
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        if (_defaultMaterial != null)
            Material = _defaultMaterial;
        _defaultMaterial = null;
        base.OnDisable();
    }

    protected override void Draw(Painter painter)
    {
        var area = Rect;
        if (sourceImage != null && _preserveAspect)
        {
            var (size, pivot) = (sourceImage.Pixels, Object.Box!.Pivot);
            // A 200 by 100 picture in a 100 by 100 area becomes 50 high, and a pivot of 0.5 moves
            // it by 25 to the middle. Both new values are computed from the old area, which is
            // replaced only afterwards.
            if (size.X / size.Y <= area.Width / area.Height)
                area = area with { Width = area.Height * size.X / size.Y, X = area.X + (area.Width - area.Height * size.X / size.Y) * pivot.X };
            else
                area = area with { Height = area.Width * size.Y / size.X, Y = area.Y + (area.Height - area.Width * size.Y / size.X) * pivot.Y };
        }
        // The order of the factors matters: the unit quad is scaled first, then moved to the
        // area's corner, then taken to the world.
        painter.Draw(quad, null, Matrix4x4.CreateScale(area.Width, area.Height, 1) * Matrix4x4.CreateTranslation(area.X, area.Y, 0) * Object.ToWorld, Tint);
    }

    static Mesh MakeQuad()
    {
        var mesh = new Mesh { Name = "Quad" };
        mesh.Set([new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)], [new(0, 0), new(0, 1), new(1, 1), new(1, 0)], [], [0, 1, 2, 2, 3, 0]);
        return mesh;
    }
}
