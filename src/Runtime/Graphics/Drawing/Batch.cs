namespace Lirra.Runtime;

/// <summary>What neighbours must share to be one call of the graphics card.</summary>
record struct Batch
{
    public Material Material;
    public MaterialValues? Values;

    /// <summary>Changes with every value that is set, so that a frame can tell whether it looks like the last.</summary>
    public int Version;

    /// <summary>The time its shader shows; 0 for one that doesn't move.</summary>
    public double Time;

    public Stencil Stencil;
    public Bounds? Clip;

    public Page Page;

    public int FirstIndex, IndexCount;

    /// <summary>The same triangles would look the same.</summary>
    public readonly bool LooksLike(in Batch other)
        => Time == other.Time && ReferenceEquals(Material, other.Material) && ReferenceEquals(Values, other.Values) && Version == other.Version
           && Stencil == other.Stencil && Clip == other.Clip && ReferenceEquals(Page, other.Page);

    public readonly bool Takes(in Batch next)
        => ReferenceEquals(Page, next.Page)
           && Stencil == next.Stencil && Clip == next.Clip
           && (ReferenceEquals(Material, next.Material) || ReferenceEquals(Material.Shader, next.Material.Shader) && Material.SameAs(next.Material))
           && (ReferenceEquals(Values, next.Values) || Values != null && next.Values != null && Values.SameAs(next.Values));
}
