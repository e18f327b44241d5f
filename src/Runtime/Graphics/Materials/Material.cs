using System.Collections.Concurrent;

namespace Lirra.Runtime;

/// <summary>
/// A shader with its values, place in the drawing order and stencil settings. Renderers share materials: a change shows on all
/// of them. See <see cref="Renderer.OwnMaterial"/> and <see cref="Renderer.Values"/> for changes to a single one.
/// </summary>
public sealed class Material : MaterialValues
{
    static readonly ConcurrentDictionary<string, Material> shared = [];
    static readonly Lazy<Dictionary<string, Markup>> authored = new(ReadAuthored);

    internal static readonly int StencilId = Id("_Stencil"), ComparisonId = Id("_StencilComp"), ReadMaskId = Id("_StencilReadMask"), ColorMaskId = Id("_ColorMask");
    internal static readonly int TextureId = Id("_MainTex"), TintId = Id("_Color");

    public Material(Shader shader) => (Shader, Name, Queue) = (shader, shader.Name, shader.Queue);

    /// <summary>Values for all materials that don't set them themselves.</summary>
    public static MaterialValues Globals { get; } = new();

    public string Name { get; set; }

    /// <summary>True for the shared material of a shader, false for those made at run time.</summary>
    public bool IsAsset { get; private init; }

    public Shader Shader
    {
        get;
        set
        {
            field = value;
            Version++;
        }
    }

    /// <summary>Among equal sorting layers and orders, lower ones are drawn first.</summary>
    public int Queue { get; set; }

    /// <summary>Also reached as the values "_Stencil", "_StencilComp", "_StencilReadMask" and "_ColorMask".</summary>
    public Stencil Stencil { get; set; } = Stencil.None;

    /// <summary>The value "_MainTex": what is drawn instead of the renderer's own picture.</summary>
    public Texture? Texture
    {
        get => GetTexture(TextureId);
        set => SetTexture(TextureId, value);
    }

    /// <summary>The value "_Color": multiplied with everything drawn.</summary>
    public Color Color
    {
        get => Has(TintId) ? GetColor(TintId) : Color.White;
        set => SetColor(TintId, value);
    }

    /// <summary>The shared material of that name: one of assets/shaders/materials.xml, or a shader with its usual values.</summary>
    public static Material Find(string name) => shared.GetOrAdd(name, static name
        => authored.Value.TryGetValue(name, out var markup) ? Read(markup)
            : Shader.Find(name) is { } shader ? new(shader) { IsAsset = true }
            : throw new KeyNotFoundException($"There is no material '{name}': neither assets/shaders/{name}.glsl nor in materials.xml"));

    public static IEnumerable<string> Names => Shader.Names.Concat(authored.Value.Keys);

    static Dictionary<string, Markup> ReadAuthored() => Assets.Texts("shaders").SelectMany(static file => file.Children)
        .ToDictionary(static item => item["name"] ?? throw new AssetException(item, "a material needs a name"));

    static Material Read(Markup markup)
    {
        var shader = Shader.Find(markup["shader"] ?? "") ?? throw new AssetException(markup, $"there is no shader '{markup["shader"]}'");
        var material = new Material(shader) { Name = markup["name"]!, IsAsset = true };
        foreach (var (key, text) in markup.Attributes)
            if (key == "queue")
                material.Queue = (int)AuthoredText.Parse(typeof(int), text, markup)!;
            else if (key is not ("name" or "shader"))
                material.Set(key, text, markup);
        return material;
    }

    void Set(string key, string text, Markup at)
    {
        if (!Has(key))
            throw new AssetException(at, $"the shader '{Shader}' has no '{key}': it has {string.Join(", ", Shader.Defaults.Items.ToArray().Select(item => NameOf(item.Id)))}");
        if (text.Contains('/'))
            SetTexture(key, Texture.Of((Sprite)AuthoredText.Parse(typeof(Sprite), text, at)!));
        else if (text.StartsWith('#'))
            SetColor(key, (Color)AuthoredText.Parse(typeof(Color), text, at)!);
        else if (text.Contains(','))
            SetVector(key, (Vector4)AuthoredText.Parse(typeof(Vector4), text, at)!);
        else
            SetFloat(key, (float)AuthoredText.Parse(typeof(float), text, at)!);
    }

    /// <summary>A material of its own with the same settings.</summary>
    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, Queue = Queue, Stencil = Stencil };
        copy.CopyFrom(this);
        return copy;
    }

    public override void SetFloat(int id, float value)
    {
        if (id == StencilId)
            Stencil = Stencil with { Reference = (int)value };
        else if (id == ComparisonId)
            Stencil = Stencil with { Comparison = (Comparison)(int)value };
        else if (id == ReadMaskId)
            Stencil = Stencil with { ReadMask = (int)value };
        else if (id == ColorMaskId)
            Stencil = Stencil with { ColorMask = (int)value };
        else
            base.SetFloat(id, value);
    }

    public override float GetFloat(int id)
        => id == StencilId ? Stencil.Reference
            : id == ComparisonId ? (int)Stencil.Comparison
            : id == ReadMaskId ? Stencil.ReadMask
            : id == ColorMaskId ? Stencil.ColorMask
            : base.GetFloat(id);

    /// <summary>Whether the shader knows the value or it was set here.</summary>
    public override bool Has(int id)
        => id == StencilId || id == ComparisonId || id == ReadMaskId || id == ColorMaskId ? Shader.KnowsStencil : base.Has(id) || Shader.Defaults.Has(id);

    internal bool IsSet(int id) => base.Has(id);

    internal override Item Find(int id) => base.Has(id) ? base.Find(id) : Shader.Defaults.Find(id);

    public override string ToString() => Name;
}
