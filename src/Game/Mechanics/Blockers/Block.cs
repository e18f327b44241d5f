namespace Lirra.Game;

/// <summary>Fills its slot. Matches beside it open it level by level; then what slept inside flies to its target, or away.</summary>
public sealed class Block : ISlotContent, IIncrementTargetTotalCount
{
    /// <summary>Seconds from the wings of one to those of the next. Of a whole shelf that flew in step, nothing else could be heard.</summary>
    const float WingsApart = .1f;

    static float lastWings;

    /// <summary>By hits left beside the last one: the picture at rest, and the skin of the figure.</summary>
    public Sprite[] sprites = [];
    public string[] skins = [];

    /// <summary>Animations: a hit, waking up, the flight, and the arrival.</summary>
    public string animCrush = "", animRevival = "", animFly = "", animLanding = "";

    /// <summary>Effect template of every hit.</summary>
    [TemplateName] public string crush_effect = "";

    /// <summary>Switched on for the flight.</summary>
    public GameObject? flySound;

    SpineSpriteController? spineSpriteController;
    Routine? destroyingCoroutine;
    IDisposable? flight;

    public override bool IsBlocked(bool withDestroying) => withDestroying || !destroying;
    public override bool IsMatchable() => false;
    public override bool CanItContainChip() => true;
    public override bool CanBeCrushedByNearSlot() => true;

    public override void Initialize()
    {
        base.Initialize();
        spineSpriteController = Get<SpineSpriteController>();
        UpdateVisual();
        gfx = Object.Child("GFX");
        // A closed slot counts as filled.
        if (slot is { chip: null } closed)
            Field.GetNewFakeChip(closed);
    }

    public void UpdateVisual()
    {
        if (!spineSpriteController.Exists())
            return;
        if (ForLevel(sprites) is { } sprite)
            spineSpriteController.SetSprite(sprite);
        if (ForLevel(skins) is { } skin)
            spineSpriteController.SetSkin(skin);
    }

    public override void Crush(int solutionId)
    {
        if (!PrepareCrushing(solutionId))
            return;
        level--;
        if (level < 0)
            SessionAssistant.main.SetScore(1);
        else
            UpdateVisual();
        destroyingCoroutine?.Stop();
        AudioAssistant.main.Shot("BlockCrush");
        SpawnEffect(crush_effect);
        destroyingCoroutine = StartRoutine(level < 0 ? ClearRoutine() : HitRoutine());
    }

    IEnumerator HitRoutine()
    {
        if (!spineSpriteController.Exists())
            yield break;
        yield return spineSpriteController.PlayOnce(animCrush);
        spineSpriteController.ActiveRenderer = SpineSpriteController.Active.Sprite;
    }

    IEnumerator ClearRoutine()
    {
        destroying = true;
        flight = Targets.main.BeginFlight(FieldTarget.Block);   // it wakes first, and play mustn't go on to the next field meanwhile
        if (slot?.chip is { chipType: "FakeChip" } placeholder)
            placeholder.HideChip(false);
        spineSpriteController.OrNone()?.SetSpineMask(MaskInteraction.None);
        spineSpriteController.OrNone()?.SetTopmostRenderOrder();
        if (spineSpriteController.Exists())
            yield return spineSpriteController.PlayOnce(animRevival);
        slot?.holder.Remove(this);
        SessionAssistant.main.GetMovementID();

        var item = ChipTargetBar.main?.FindTargetBarItem(FieldTarget.Block, "");
        if (!item.Exists())
            flight.Dispose();
        yield return FlyAway(item.OrNone()?.iconImage.OrNone()?.Object, item.OrNone()?.GetWorldScaleFactor() ?? Vector3.One);
        item.OrNone()?.PumpAnimate();
        Object.Destroy();
    }

    /// <summary>To an icon that may move meanwhile, or off the screen to one side.</summary>
    IEnumerator FlyAway(GameObject? target, Vector3 finalScale)
    {
        var camera = Camera.Main;
        var (start, startScale) = (Object.Position, Object.LocalScale);
        var cameraPosition = camera?.Object.Position ?? default;
        var isAimed = target.Exists();
        var end = target.Exists() ? Aim(target) : FindWayOut(camera);
        var forward = end.X > start.X;
        spineSpriteController.OrNone()?.FlipX(forward);
        spineSpriteController.OrNone()?.PlayAnimation(animFly, true, false);
        spineSpriteController.OrNone()?.SetTimeScale(2);
        if (flySound.Exists())
        {
            var isHeard = MathF.Abs(Clock.Now - lastWings) >= WingsApart;
            if (isHeard)
                lastWings = Clock.Now;
            flySound.Get<Speaker>()?.Enabled = isHeard;
            flySound.IsActive = true;
        }

        var speed = Dice.Range(6f, 8f) / MathF.Max(Vector3.Distance(start, end), 1e-3f);
        var bend = MissileEffect.Bend(start, end);
        var swing = bend.X < 0 ? MathF.Tau : MathF.PI;
        var endScale = Object.WorldScale * finalScale;
        var lastX = start.X;
        for (var t = 0f; t < 1;)
        {
            t += Clock.Delta * speed;
            if (target.Exists())
                end = Aim(target);
            else if (camera.Exists())
            {
                end += camera.Object.Position - cameraPosition;
                cameraPosition = camera.Object.Position;
            }
            var eased = Math.Clamp(EasingFunctions.easeInOutQuad(t), 0, 1);
            Object.Position = Vector3.Lerp(start, end + bend * MathF.Sin(swing * t), eased);
            Object.LocalScale = Vector3.Lerp(startScale, endScale, eased);
            if (Object.Position.X != lastX && Object.Position.X > lastX != forward)
                spineSpriteController.OrNone()?.FlipX(forward = !forward);
            lastX = Object.Position.X;
            yield return null;
        }

        if (!isAimed || !spineSpriteController.Exists())
            yield break;
        spineSpriteController.PlayAnimation(animLanding, false, false);
        while (target.Exists() && spineSpriteController.IsPlaying())
        {
            Object.Position = Aim(target);
            yield return null;
        }
        spineSpriteController.PlayDestroyAnimation();
        while (target.Exists() && spineSpriteController.IsDestroying())
        {
            Object.Position = Aim(target);
            yield return null;
        }

        // The interface stands far in front of the board: that way isn't flown.
        Vector3 Aim(GameObject icon) => icon.Position with { Z = start.Z };
    }

    static Vector3 FindWayOut(Camera? camera)
    {
        var (x, y) = (Screen.Width / 2f, Screen.Height / 2f);
        var reach = MathF.Max(x, y);
        var side = Dice.Range(0, 2) == 0 ? 1.1f : -1.1f;
        return camera?.ToWorld(new(x + side * reach, y + (2 * Dice.Value - 1) * reach)) ?? default;
    }

    public void IncTotalCount(bool fireEvent) => Targets.main.CountGrown(FieldTarget.Block, fireEvent);

    // A field that goes out of sight takes a flying block with it.
    protected override void OnDisable()
    {
        if (destroying)
            Object.Destroy();
    }

    protected override void OnDestroy() => flight?.Dispose();
}
