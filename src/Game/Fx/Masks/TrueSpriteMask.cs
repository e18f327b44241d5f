using System.Globalization;

namespace Lirra.Game;

/// <summary>
/// Cuts everything below it, and the <see cref="maskedObjects"/> elsewhere, to a shape, or out of it. Masks lie in each other up
/// to three deep. Objects that come later are cut from the next <see cref="updateSprites()"/> on.
/// </summary>
public sealed partial class TrueSpriteMask : SpriteMaskingComponent
{
    public enum Type
    {
        Rectangle = 0,
        Sprite = 1,
        Texture = 2,
        CustomMesh = 3,
        None = 100,
    }

    /// <summary>The order in which a mask and what it cuts are drawn: each level after the one around it.</summary>
    public const int BASE_RENDER_QUEUE = 3000;

    public const int MAX_LEVELS = 3;
    const int ValuesPerLevel = 31;
    const string SHADER_MASK_ROOT = "SpriteMask/Mask", SHADER_SPRITE_DEFAULT = "SpriteMask/Default";

    /// <summary>Which stencil values are held by some mask.</summary>
    static readonly bool[] stencilIds = new bool[256];

    static int lastInstance;

    /// <summary>Objects elsewhere that it cuts too.</summary>
    public List<GameObject?> maskedObjects = [];

    /// <summary>Gives all it cuts its own usual material.</summary>
    public bool forceDefaultMaterialOnChilds;

    /// <summary>Changes copies instead of the materials that others share.</summary>
    public bool forceIndividualMaterialOnChilds;

    readonly Dictionary<Material, Material> individualMaterials = [];
    readonly string instanceId = (++lastInstance).ToString(CultureInfo.InvariantCulture);
    Material? _maskMaterial, _defaultSpriteMaterial;
    string _defaultSpriteShaderName = SHADER_SPRITE_DEFAULT;
    bool _inverted, _showMaskGraphics;

    /// <summary>Switched off within an outer mask: what it cut shows through that one's value.</summary>
    int? parentStencilId;

    /// <summary>What it leaves in the stencil where it draws; 0 holds none.</summary>
    public int stencilId { get; private set; }

    public int maskIdPerLevel => stencilId & ValuesPerLevel;

    /// <summary>How many masks lie around it.</summary>
    public int level { get; private set; }

    public int maskRenderQueue => BASE_RENDER_QUEUE + 100 * level;
    public int spriteRenderQueue => maskRenderQueue;
    public bool isRoot => level == 0;
    public bool isChild => level > 0;
    public List<GameObject?> maskingRoots => maskedObjects;
    public override bool isEnabled => Enabled;

    /// <summary>Cuts the shape out instead.</summary>
    [Authored]
    public bool inverted
    {
        get => _inverted;
        set
        {
            if (_inverted == value)
                return;
            _inverted = value;
            updateSprites();
        }
    }

    /// <summary>The shape itself is seen.</summary>
    [Authored]
    public bool showMaskGraphics
    {
        get => _showMaskGraphics;
        set
        {
            if (_showMaskGraphics == value)
                return;
            _showMaskGraphics = value;
            maskMaterial.Stencil = maskMaterial.Stencil with { ColorMask = value ? 15 : 0 };
        }
    }

    public Material maskMaterial
    {
        get
        {
            if (_maskMaterial != null)
                return _maskMaterial;
            _maskMaterial = Make(SHADER_MASK_ROOT);
            _maskMaterial.Stencil = _maskMaterial.Stencil with { ColorMask = _showMaskGraphics ? 15 : 0 };
            return _maskMaterial;
        }
    }

    public Material defaultSpriteMaterial => _defaultSpriteMaterial ??= Make(_defaultSpriteShaderName);

    Material Make(string shader)
    {
        var made = Material.Find(shader).Copy();
        made.Name = $"{shader} OWNER_ID:{instanceId}";
        return made;
    }

    /// <summary>How the usual material draws; the shader must know the stencil.</summary>
    public Shader? spritesShader
    {
        get => defaultSpriteMaterial.Shader;
        set
        {
            if (value == null)
                Log.Warning("Shader is null");
            else if (value != defaultSpriteMaterial.Shader)
            {
                var before = defaultSpriteMaterial.Shader;
                defaultSpriteMaterial.Shader = value;
                if (!hasStencilSupport(defaultSpriteMaterial))
                {
                    Log.Warning($"Shader '{value.Name}' doesn't support Stencil buffer");
                    defaultSpriteMaterial.Shader = before;
                }
                _defaultSpriteShaderName = defaultSpriteMaterial.Shader.Name;
            }
        }
    }

    public static bool hasStencilSupport(Material material) => material.Has("_Stencil") && material.Has("_StencilComp");

    // Life

    protected override void OnCreate()
    {
        owner = this;
        clearChildsMaterial(Object);
        FindRenderer();
    }

    /// <summary>A copied tree still carries the materials of the mask that it was copied from.</summary>
    void clearChildsMaterial(GameObject at)
    {
        foreach (var child in at.Children)
        {
            if (child.Get<SpriteMaskingComponent>() != null)
                continue;
            if (getRenderer(child) is { HasMaterial: true } renderer && readOwnerId(renderer.Material.Name) is { } id && id != instanceId)
                renderer.GivenMaterial = null;
            clearChildsMaterial(child);
        }
    }

    /// <summary>The mask that a material was made for, read from its name.</summary>
    public static string? readOwnerId(string name) => name.IndexOf("OWNER_ID", StringComparison.Ordinal) is >= 0 and var at ? name[(at + 9)..] : null;

    protected override void OnEnable()
    {
        parentStencilId = null;
        ShowShape(true);
        if (isTypeApplyed)
            update();
    }

    protected override void OnStart()
    {
        if (!isTypeApplyed)
            applyType();
        update();
    }

    protected override void OnDisable()
    {
        Release();
        if (!Object.IsActiveInTree)
            return;
        ShowShape(false);
        parentStencilId = getParentMask(Object)?.stencilId;
        updateSprites();
        updateMaskingComponents();
    }

    void Release()
    {
        if (stencilId > 0)
            stencilIds[stencilId] = false;
        stencilId = 0;
    }

    // Work

    /// <summary>Takes a stencil value for its place in the tree, then cuts everything anew.</summary>
    public void update()
    {
        updateMask();
        updateSprites();
        updateMaskingComponents();
    }

    void updateMask()
    {
        if (!isTypeApplyed)
            return;
        Release();
        level = 0;
        for (var at = Object.Parent; at != null; at = at.Parent)
            if (getMaskingComponent(at)?.isEnabled == true)
                level++;
        if (level >= MAX_LEVELS)
        {
            Log.Error($"Maximum number of mask levels has been exceeded: max={MAX_LEVELS - 1} current={level}");
            level = MAX_LEVELS - 1;
        }
        stencilId = getId(level);
        maskMaterial.Queue = maskRenderQueue;
        maskMaterial.Stencil = maskMaterial.Stencil with
        {
            Reference = stencilId,
            Comparison = level == 0 ? Comparison.Always : Comparison.Less,
            ReadMask = level == 0 ? 255 : 255 >> level - 1,
        };
    }

    /// <summary>Each level has one high bit of its own, so that inner masks can test for being within an outer one.</summary>
    static int getId(int level)
    {
        for (var j = 0; j < ValuesPerLevel; j++)
        {
            var value = (128 >> level) + j;
            if (stencilIds[value])
                continue;
            stencilIds[value] = true;
            return value;
        }
        Log.Error($"Maximum number of mask per levels has been exceeded: {ValuesPerLevel}");
        return 0;
    }

    public void updateSprites() => updateSprites(Object);

    public void updateSprites(GameObject transform)
    {
        if (!isTypeApplyed)
            return;
        if (parentStencilId is { } outer)
            doUpdateSprite(transform, Enabled && inverted ? Comparison.Less : Comparison.Equal, outer);
        else
            doUpdateSprite(transform, !Enabled ? Comparison.Always : !inverted ? Comparison.Equal : level == 0 ? Comparison.NotEqual : Comparison.Less, stencilId);
    }

    public override void doUpdateSprite(GameObject t, Comparison comparison, int stencil)
    {
        var (masking, count) = ((SpriteMaskingComponent?)null, 0);
        // Walked by position: this runs over the whole board and must not leave anything to clean up.
        for (var i = 0; i < t.Components.Count; i++)
            switch (t.Components[i])
            {
                case SkipMasking:
                    return;
                case SpriteMaskingPart:
                    if (getRenderer(t) is { } part)
                        part.Material = maskMaterial;
                    return;
                case SpriteMaskingComponent found:
                    (masking, count) = (found, count + 1);
                    break;
            }
        if (count != 1)
            masking = null;
        if (masking is TrueSpriteMask other && other != this)
        {
            if (other.Enabled)
            {
                other.update();
                return;
            }
        }
        else if (masking != this)
        {
            if (masking != null && masking.owner != this && masking.isEnabled)
                return;
            if (getRenderer(t) is { } renderer)
                Restyle(renderer, comparison, stencil);
        }
        for (var i = 0; i < t.Children.Count; i++)
            doUpdateSprite(t.Children[i], comparison, stencil);
    }

    void Restyle(Renderer renderer, Comparison comparison, int stencil)
    {
        var material = renderer.Material;
        if (forceDefaultMaterialOnChilds || !hasStencilSupport(material))
        {
            var picture = material.Texture;
            material = defaultSpriteMaterial;
            if (picture != null && picture != material.Texture)
            {
                material = material.Copy();
                material.Texture = picture;
            }
        }
        else if (forceIndividualMaterialOnChilds && material.IsAsset)
            material = getIndividualMaterial(material);
        if (!renderer.HasMaterial || renderer.Material != material)
            renderer.Material = material;
        material.Queue = spriteRenderQueue;
        material.Stencil = material.Stencil with { Reference = stencil, Comparison = comparison };
    }

    Material getIndividualMaterial(Material origin)
    {
        if (individualMaterials.TryGetValue(origin, out var copy))
            return copy;
        copy = origin.Copy();
        copy.Name = origin.Name + " (Clone)";
        origin.Stencil = origin.Stencil with { Reference = 0, Comparison = Comparison.Always };
        return individualMaterials[origin] = copy;
    }

    void updateMaskingComponents()
    {
        for (var i = 0; i < maskedObjects.Count; i++)
        {
            if (maskedObjects[i].OrNone() is not { } item)
            {
                maskedObjects[i] = null;
                continue;
            }
            var masking = getMaskingComponent(item);
            if (masking == this)
            {
                maskedObjects[i] = null;
                continue;
            }
            masking ??= item.Add<SpriteMaskingComponent>();
            if (!masking.owner.Exists())
                masking.owner = this;
            if (masking.owner == this)
                updateSprites(item);
        }
        maskedObjects.RemoveAll(static item => item == null);
    }

    // Look-ups

    /// <summary>Lets the nearest mask above cut an object that has just come.</summary>
    public static TrueSpriteMask? updateFor(GameObject transform)
    {
        var mask = getParentMask(transform);
        mask?.updateSprites(transform);
        return mask;
    }

    /// <summary>The nearest mask above that is switched on.</summary>
    public static TrueSpriteMask? getParentMask(GameObject transform)
    {
        for (var at = transform.Parent; at != null; at = at.Parent)
            if (getMaskingComponent(at) is { isEnabled: true } masking)
                return masking.owner;
        return null;
    }

    /// <summary>None where an object has several.</summary>
    public static SpriteMaskingComponent? getMaskingComponent(GameObject at) => Single<SpriteMaskingComponent>(at);

    public static TrueSpriteMask? getSpriteMask(GameObject at) => Single<TrueSpriteMask>(at);

    static T? Single<T>(GameObject at) where T : Component
    {
        T? only = null;
        foreach (var component in at.Components)
            if (component is T found)
            {
                if (only != null)
                    return null;
                only = found;
            }
        return only;
    }

    /// <summary>What masks restyle: pictures, texts and meshes. Figures and particles know masks by themselves.</summary>
    public static Renderer? getRenderer(GameObject at)
    {
        MeshView? mesh = null;
        var hasFigure = false;
        for (var i = 0; i < at.Components.Count; i++)
            switch (at.Components[i])
            {
                case SpriteView or Label:
                    return (Renderer)at.Components[i];
                case MeshView found:
                    mesh ??= found;
                    break;
                case SkeletonView:
                    hasFigure = true;
                    break;
            }
        return hasFigure ? null : mesh;
    }

    public static bool hasSkipMasking(GameObject at) => at.Get<SkipMasking>() != null;
    public static bool hasMaskingPart(GameObject at) => at.Get<SpriteMaskingPart>() != null;
}
