namespace Lirra.Game;

/// <summary>Draws the picture beside it with a copy of a material in a colour of its own, as long as it is enabled.</summary>
public sealed class ApplyMaterial : Component
{
    public Material? material;
    public Color color = Color.White;

    Material? materialInstance, lastMaterial;

    public Material? objectMaterial
    {
        get => Picture?.Material;
        set => Picture?.GivenMaterial = value;
    }

    Renderer? Picture => Get<SpriteView>() ?? Get<MeshView>() ?? (Renderer?)Get<Image>();

    protected override void OnEnable()
    {
        if (material == null || Picture is not { } picture)
            return;
        lastMaterial = picture.GivenMaterial;
        materialInstance = material.Copy();
        if (lastMaterial?.Texture is { } texture)
            materialInstance.Texture = texture;
        materialInstance.Color = color;
        objectMaterial = materialInstance;
    }

    protected override void OnDisable()
    {
        if (materialInstance != null)
            objectMaterial = lastMaterial;
        materialInstance = null;
    }
}
