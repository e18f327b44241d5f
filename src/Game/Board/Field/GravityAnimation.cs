namespace Lirra.Game;

/// <summary>Shows which way pieces fall: a breeze that runs from the generators down the board and nudges every piece.</summary>
public sealed class GravityAnimation : Component
{
    /// <summary>Seconds a slot.</summary>
    const float SlotDelay = 0.1f;

    const float NudgeTime = 0.5f, NudgeDistance = 0.1f, NudgeAngle = -10;

    static readonly Dictionary<Field, List<GravityAnimation>> s_animations = [];

    ParticleView? _ps;
    float _startDelay;

    public Slot slot { get; private set; } = null!;

    protected override void OnCreate() => _ps = Get<ParticleView>();

    public static void ResetCache() => s_animations.Clear();

    /// <summary>Hangs the breeze on every slot of the field and works out when it gets there.</summary>
    public static void Prepare(Field field)
    {
        List<GravityAnimation> animations = [];
        foreach (var slot in field.folder!.GetAllBelow<Slot>(inactive: true))
        {
            var animation = Assets.Copy<GravityAnimation>("Gravity", slot.Object);
            animation.slot = slot;
            animation.SetStartDelay(CountSteps(slot) * SlotDelay);
            animations.Add(animation);
        }
        s_animations[field] = animations;
    }

    /// <summary>Slots that a piece passes from its generator to here; a bend counts for the run beside it too.</summary>
    static int CountSteps(Slot slot)
    {
        var sum = 0;
        var passed = new HashSet<Slot>();   // a fall line may lead back into itself
        for (var item = slot; item.generator == null && passed.Add(item); sum++)
        {
            if (FindSource(item) is not { } source)
                break;
            item = source;
            if (!item.slotGravity.IsForwardDirection())
                sum += 2 * CountSidewaysRun(item);
        }
        return sum;
    }

    static Slot? FindSource(Slot item)
    {
        if (item.teleportFrom is { } teleport)
            return teleport;
        var gravity = item.slotGravity;
        return gravity.fallingDirection != Side.Null
            ? item[gravity.fallingDirection]
            : item[Utils.RotateSide(gravity.gravityDirection, 5)] ?? item[Utils.RotateSide(gravity.gravityDirection, 3)];
    }

    static int CountSidewaysRun(Slot item)
    {
        var own = item.slotGravity.gravityDirection;
        var (u, v) = (Utils.SideOffset(item[item.slotGravity.fallingDirection]?.slotGravity.gravityDirection ?? Side.Null), Utils.SideOffset(own));
        var side = Utils.DirectionToSide(new(u.x != 0 ? u.x : -v.x, u.y != 0 ? u.y : -v.y));
        var count = 0;
        for (var next = item[side]; next != null && next.slotGravity.gravityDirection == own && count < LevelProfile.maxSize; next = next[side])
            count++;
        return count;
    }

    /// <summary>Plays the breeze on the current field.</summary>
    public static void StartAnimation()
    {
        if (FieldAssistant.main.currentField is not { } field || !s_animations.TryGetValue(field, out var animations))
        {
            Log.Error("Field not found! Use 'Prepare' before!");
            return;
        }
        AudioAssistant.main.Shot("GravityWind");
        foreach (var animation in animations)
            animation.OrNone()?.PerformAnimation();
    }

    public void SetStartDelay(float delay) => _startDelay = delay;
    public void PerformAnimation() => StartRoutine(AnimationRoutine());

    IEnumerator AnimationRoutine()
    {
        yield return Wait.Seconds(_startDelay);
        if (!slot.visible)
            yield break;            // of a large field, it would blow beside the window
        if (slot.chip is { } chip)
            Nudge(chip);
        Object.Angle = Utils.SideToAngle(slot.slotGravity.gravityDirection) + 90;       // the effect blows down
        _ps.OrNone()?.Play();
    }

    void Nudge(Chip chip)
    {
        var side = slot.slotGravity.gravityDirection;
        var there = Utils.SideVector(side) * NudgeDistance;
        var turns = chip.chipType is not ("CrossBomb" or "Ladybird");
        CC.Action.Run(chip.gfx, new CC.Sequence(Go(there, turns ? NudgeAngle : 0), Go(Vector3.Zero, 0)));

        CC.ActionInterval Go(Vector3 position, float angle)
        {
            var move = new CC.EaseSinInOut(new CC.MoveTo(NudgeTime, position, true));
            return turns ? new CC.Spawn(move, new CC.EaseSinInOut(new CC.RotateTo(NudgeTime, Angles.ToRotation(new(0, 0, angle))))) : move;
        }
    }
}
