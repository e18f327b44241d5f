namespace Lirra.Game;

/// <summary>Stands on a slice of the round world: the world's turn leads it past, and round the back it is gone.</summary>
public sealed class HatElement : Component
{
    public HatSlice? parentHat;

    /// <summary>Its place on the path as that is drawn: along it, and down from the wall. Not written: where the object is on the path.</summary>
    public Vector2? place;

    Spiral spiral = null!;
    Vector2 at;
    float elementAngle, size, alpha = 1;

    /// <summary>Its angle in the world, counted through all turns.</summary>
    public float GetAngleRad() => elementAngle + MathF.Tau * (parentHat?.Number ?? 0);

    protected override void OnCreate()
    {
        parentHat ??= GetAbove<HatSlice>();
        if (parentHat == null || GetAbove<RoundWorldController>()?.GetBelow<Spiral>() is not { } found)
            return;
        spiral = found;
        size = Object.LocalScale.X;
        Stand(parentHat, place ?? spiral.ToPlace(Object.Position));
    }

    void Stand(HatSlice slice, Vector2 there)
    {
        (parentHat, at) = (slice, there);
        elementAngle = spiral.AngleOf(at.X) % MathF.Tau;
        if (elementAngle < 0)
            elementAngle += MathF.Tau;
        slice.onSliceUpdated += Refresh;
        Refresh();
    }

    /// <summary>To another place on the path, be it on another slice.</summary>
    public void Move(Vector2 there)
    {
        if (there == at || !parentHat.Exists())
            return;
        parentHat.onSliceUpdated -= Refresh;
        var slices = spiral.world.HatSlices;
        Stand(slices[Math.Clamp((int)MathF.Floor(spiral.AngleOf(there.X) / MathF.Tau), 0, slices.Length - 1)], there);
    }

    protected override void OnDestroy()
    {
        if (parentHat.Exists())
            parentHat.onSliceUpdated -= Refresh;
    }

    void Refresh()
    {
        var behind = spiral.world.GetAngleRad() - spiral.world.startAngle * (MathF.PI / 180) - MathF.Tau * parentHat!.Number;
        var spot = spiral.See(at.X - spiral.View, at.Y / spiral.width);
        var isSeen = behind < elementAngle && behind > elementAngle - MathF.Tau && parentHat.Object.IsActive && spot.Alpha > 0;
        Object.IsActive = isSeen;
        if (!isSeen)
            return;
        // Who stands lower is in front.
        Object.Position = new(spot.Place, spot.Place.Y);
        Object.LocalScale = new(size * spot.Size);
        Fade(Object, ref alpha, spot.Alpha);
    }

    /// <summary>Apart from what clips do to it: who is tapped at the side stays as faint as before.</summary>
    public static void Fade(GameObject figure, ref float alpha, float to)
    {
        if (to == alpha)
            return;
        alpha = to;
        foreach (var view in figure.GetAllBelow<Renderer>(inactive: true))
            view.Alpha = to;
    }
}
