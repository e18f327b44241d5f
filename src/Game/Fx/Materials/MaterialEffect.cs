namespace Lirra.Game;

/// <summary>While it is enabled, the picture beside it is drawn with another material; its values are this picture's alone.</summary>
public abstract class MaterialEffect : Component
{
    /// <summary>None: the usual one of the effect.</summary>
    public Material? material;

    Renderer? _renderer;
    Material? _defaultMaterial;

    /// <summary>Name of the material that is taken when none is set.</summary>
    protected abstract string Usual { get; }

    protected Renderer? Picture => _renderer ??= Get<Renderer>();

    protected override void OnEnable()
    {
        if (Picture is not { } picture)
            return;
        _defaultMaterial = picture.GivenMaterial;
        picture.Material = material ?? Material.Find(Usual);
        Refresh();
    }

    protected override void OnDisable() => Picture?.GivenMaterial = _defaultMaterial;

    public abstract void Refresh();
}
