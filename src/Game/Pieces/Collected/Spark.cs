/*
 * Breaks a matched spark and, if the field has a lantern still to be lit, flies it there first.
 * Destroying asks NightLantern for a target and runs LightUp, which plays the start, frees the
 * slot, follows FlyToTarget and reports the hit. While under way the spark counts in the session's
 * objectFlyingCount, which Land lowers again, called from the end of LightUp or from OnDestroy.
 * Under a branch the figure stays still until OnSlotContentDestroyed.
 */
namespace Lirra.Game;

/// <summary>A piece that matches, and then flies to the lantern that still needs light.</summary>
public sealed class Spark : CollectedChip, IWaitForSlotContentEvent<Branch>
{
    static readonly string[] clipNames = ["Destroying"];

    public string type = "Spark";

    SpineSpriteController? _spineSpriteController;
    /// <summary>
    /// isCounted is true while this spark is part of objectFlyingCount, so Land takes it off only
    /// once.
    /// </summary>
    bool _quitting, isCounted;

    public override string GetChipType() => type;
    public override IReadOnlyList<string> GetClipNames() => clipNames;
    public override bool IsMatchable() => true;
    public override List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType) => chip.GetDangeredMatchingArea(stack, crushingType);

    protected override void OnCreate()
    {
        chip.destroyable = true;
        chip.onChipTouching += OnChipTouching;
        _spineSpriteController = Get<SpineSpriteController>();
    }

    protected override void OnStart()
    {
        if (!chip.HasSibling<Branch>())
            _spineSpriteController.OrNone()?.PlayIdleAnimations();
    }

    protected override void OnQuit() => _quitting = true;

    protected override void OnDestroy()
    {
        chip.onChipTouching = (chip.onChipTouching - OnChipTouching)!;
        Land();
    }

    public void OnSlotContentDestroyed()
    {
        if (!_quitting)
            _spineSpriteController.OrNone()?.PlayIdleAnimations();
    }

    void OnChipTouching()
    {
        if (!chip.destroying && !chip.HasSibling<Branch>())
            _spineSpriteController.OrNone()?.SwitchToNextAnimation();
    }

    public override IEnumerator Destroying(string affectorType)
    {
        chip.destroying = true;
        chip.busy = true;
        var night = FieldAssistant.main.currentField?.folder.OrNone()?.Get<NightLantern>();
        if (night?.FindCurrentTarget() is { } lantern)
            yield return LightUp(night, lantern);
        chip.Play("Destroying");
        while (chip.IsPlaying("Destroying"))
            yield return null;
        chip.ParentRemove();
    }

    IEnumerator LightUp(NightLantern night, GameObject target)
    {
        isCounted = true;
        SessionAssistant.main.objectFlyingCount++;
        night.PreHit();
        var figure = _spineSpriteController!;
        figure.StopIdleAnimations();
        figure.PlayAnimation("evil", false);
        // This animation doesn't loop, so the wait ends; the looping "fly" below is not waited
        // for.
        while (figure.IsPlaying())
            yield return null;
        var trail = Content.GetItem("SparkTrail");
        trail?.SetParent(Object, keepWorld: false);
        if (chip.gfx.GetBelow<SpriteView>() is { } picture)
            (picture.SortingLayer, picture.Order) = ("UI", 10);
        figure.SetTopmostRenderOrder();
        figure.SetSpineMask(MaskInteraction.None);
        figure.FlipX(target.Exists() && target.Position.X < Object.Position.X);
        figure.PlayAnimation("fly", true);
        chip.ResetImpulse();
        // Out of its slot before the flight, so the slot isn't held until the lantern is reached.
        chip.ParentRemove();
        yield return FlyToTarget(target);

        // It fades where it is.
        if (trail.Exists())
        {
            trail.SetParent(Object.Parent);
            trail.GetBelow<ParticleView>()?.Stop();
            trail.Destroy(2);
        }
        if (night.Exists())
            night.Hit(target);
        chip.objectOnField.RemoveFromCache();
        Land();
    }

    /// <summary>However its flight ends, the board doesn't wait for it for ever.</summary>
    void Land()
    {
        if (!isCounted || !SessionAssistant.main.Exists())
            return;
        isCounted = false;
        SessionAssistant.main.objectFlyingCount = Math.Max(0, SessionAssistant.main.objectFlyingCount - 1);
    }

    public IEnumerator FlyToTarget(GameObject target)
    {
        if (!target.Exists())
            yield break;
        // The flight takes between 1 / 1.2 = .83 and 1 / .8 = 1.25 seconds.
        var speed = Dice.Range(.8f, 1.2f);
        var start = Object.Position;
        var way = target.Position - start;
        // At right angles to the way, later turned to either side. For a way of (4, 0) and a
        // factor of 1 it is (0, 4).
        var bend = new Vector3(-way.Y, way.X, 0) * Dice.Range(.7f, 1.2f);
        if (Dice.Value > .5f)
            bend = -bend;
        for (var time = 0f; time < 1 && target.Exists();)
        {
            time += Clock.Delta * speed;
            // The sine is 0 at both ends, so the curve ends at the target, which is read anew in
            // case it moves. With the way above, halfway in time the aim is (4, 4) from the start
            // and the easing a quarter, which gives (1, 1).
            Object.Position = Vector3.Lerp(start, target.Position + bend * MathF.Sin(MathF.PI * time), MathF.Min(1, EasingFunctions.easeInQuad(time)));
            yield return null;
        }
        if (!target.Exists())
            yield break;
        // The last step may go past 1, where the sine is a little off 0.
        Object.Position = target.Position;
        Content.GetItem("SparkHit", Object.Position);
    }
}
