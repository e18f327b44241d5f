namespace Lirra.Game;

/// <summary>Pieces of a match rush into the one where a special piece forms.</summary>
static class Merging
{
    const float RushTime = 11 / 60f, PulseTime = 0.15f, PulseSize = 1.2f;

    /// <param name="targetBar">the piece then flies on to its target</param>
    public static IEnumerator Run(Chip chip, Chip target, bool targetBar)
    {
        if (chip.Object.Parent is { } slot)
            AnimationAssistant.main.FlashSlot(slot, 0);
        var picture = chip.gfx.GetBelow<SpriteView>();
        if (chip.Object.Position != target.Object.Position)
            yield return Rush(chip, target.Object.Position, picture);
        else if (targetBar)
            yield return new CC.Sequence(new CC.ScaleTo(PulseTime, new Vector3(PulseSize)), new CC.ScaleTo(PulseTime, Vector3.One)).YieldAction(chip.Object);
        else if (picture.Exists())
            picture.Order--;
    }

    /// <summary>The piece itself is there at once, unseen; its picture follows.</summary>
    static IEnumerator Rush(Chip chip, Vector3 to, SpriteView? picture)
    {
        var trail = (chip.GetBelow<SpriteStretch>()?.Object ?? chip.gfx).Copy(chip.Object.Parent);
        trail.Position = chip.Object.Position;
        trail.LocalScale = Vector3.One;
        if (trail.GetBelow<SpriteView>() is { } copy)
            copy.Order -= 2;
        if (trail.Get<SpriteStretch>() is { } stretch)
            stretch.Enabled = true;
        chip.Object.Position = to;
        if (picture.Exists())
            picture.Enabled = false;
        yield return new CC.Spawn(new CC.MoveTo(RushTime, to, false), new CC.FadeOut(RushTime)).YieldAction(trail);
        trail.Destroy();
    }
}
