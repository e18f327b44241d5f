namespace Lirra.Game;

/// <summary>Gives a text its own material, so that changes to it don't reach other texts.</summary>
public sealed class LabelCloneMaterial : Component
{
    protected override void OnCreate()
    {
        if (Get<Label>() is { Material: { } material } label)
            label.Material = material.Copy();
    }
}
