namespace Lirra.Game;

/// <summary>A speech bubble of a scene. It stays beside what speaks, and within the screen.</summary>
public sealed class PlayableBubble : Component
{
    /// <summary>Units that stay free at the screen's edges, and that the tip keeps from the bubble's ends.</summary>
    const float Margin = 24, TipRoom = 64;

    /// <summary>Units by which the tip hangs down.</summary>
    const float TipHeight = 20;

    public ClipPlayer anim = null!;
    public string show = "", hide = "";
    public Label textUi = null!;

    /// <summary>It points to who speaks. As drawn it leans to the left.</summary>
    public Box? tip;

    bool _flipX, _flipY;

    public void Show() { }

    /// <summary>A scene makes it after this frame's clips have moved: without the first keys it would flash up once.</summary>
    public void ShowWithAnimation()
    {
        anim.Play(show);
        anim.Sample();
    }

    public void Destroy() => Object.Destroy();

    public void DestroyWithAnimation() => StartRoutine(HideRoutine());

    IEnumerator HideRoutine()
    {
        anim.Play(hide);
        while (anim.IsPlaying)
            yield return null;
        Object.Destroy();
    }

    public void SetText(string text) => textUi.Text = text;

    /// <summary>Mirrors the bubble; the text stays readable.</summary>
    public void SetFlip(bool flipX, bool flipY)
    {
        var (x, y) = (flipX == _flipX ? 0 : flipX ? -1 : 1, flipY == _flipY ? 0 : flipY ? -1 : 1);
        foreach (var at in new[] { Object, textUi.Object })
            at.LocalScale = new(x == 0 ? at.LocalScale.X : x, y == 0 ? at.LocalScale.Y : y, at.LocalScale.Z);
        (_flipX, _flipY) = (flipX, flipY);
    }

    /// <summary>Puts its tip on a point that a camera of the world sees.</summary>
    public void PlaceOver(Vector3 world, Camera camera)
    {
        if (GetAbove<Canvas>()?.Root.Object.Box is not { } canvas || Object.Box is not { } box)
            return;
        var (area, size) = (canvas.Rect.Size, box.Rect.Size);
        var place = camera.ToViewport(world) * area + new Vector2(0, TipHeight);
        var speaker = place.X;
        place.X = Math.Clamp(place.X, MathF.Min(area.X / 2, size.X / 2 + Margin), MathF.Max(area.X / 2, area.X - size.X / 2 - Margin));
        place.Y = Math.Clamp(place.Y, MathF.Min(area.Y / 2, Margin), MathF.Max(area.Y / 2, area.Y - size.Y - Margin));
        box.AnchoredPosition = place - area / 2;
        if (tip == null)
            return;
        var side = speaker < place.X ? -1 : 1;
        var way = Math.Clamp(speaker - place.X, TipRoom - size.X / 2, size.X / 2 - TipRoom);
        tip.AnchoredPosition = tip.AnchoredPosition with { X = way * Object.LocalScale.X };
        tip.Object.LocalScale = new(-side * MathF.Sign(Object.LocalScale.X), 1, 1);
    }
}
