namespace Lirra.Game;

// How a piece moves: gravity only hands it to another slot, and it goes there by itself, keeping its speed through slots that
// hand it on. An explosion pushes it out of its slot, and it springs back.
public sealed partial class Chip
{
    const float Damping = 3;
    const int FallingOrder = 110;
    const float SpringDrag = 8, SpringPull = 3, SpringDecay = 6;

    float velocity, frontImpulse;
    bool _isChipPhysics;
    Side _lastHitSide;

    /// <summary>A push, in units a second.</summary>
    public Vector3 impulse { get; set; }

    /// <summary>On its way through a teleport, where it keeps its speed.</summary>
    public bool teleporting { get; set; }

    public void ResetImpulse() => impulse = Vector3.Zero;

    /// <summary>A new piece starts as fast as the one that falls ahead of it.</summary>
    public void SetVelocityFromGravity()
    {
        if (slot is { } owner && owner[owner.slotGravity.gravityDirection]?.chip is { } ahead)
            frontImpulse = ahead.velocity - ProjectParameters.main.chip_acceleration * ProjectParameters.main.chip_gravity_delay;
    }

    List<Slot>? slides;
    int slidesSince;

    /// <summary>
    /// Asks for a sideways slide. Until the next move or match a piece slides into the same slot only once: where gravities meet or
    /// a teleport leads back up, it would go round for ever.
    /// </summary>
    internal bool TakeSlide(Slot target)
    {
        var now = SessionAssistant.main.eventCount + Solution.MaxId;
        slides ??= [];
        if (slidesSince != now)
            slides.Clear();
        slidesSince = now;
        if (slides.Contains(target))
            return false;
        slides.Add(target);
        return true;
    }

    IEnumerator MotionRoutine()
    {
        while (true)
        {
            yield return null;
            if (velocity > 0 && !teleporting)
                velocity -= velocity * MathF.Min(1, Damping * Clock.Delta);
            if (!SessionAssistant.main.isPlaying)
                continue;
            if (slot == null)
            {
                if (!destroying)
                    DestroyChip(Solution.NextId(), "", "");
                yield break;
            }
            if (busy || destroying)
                continue;
            while (SessionAssistant.main.isPlaying && IsMoving())
            {
                busy = true;
                if (impulse != Vector3.Zero ? !SpringStep() : !FallStep())
                    break;
                yield return null;
                busy = false;
            }
        }
    }

    /// <summary>Away from its slot's centre or pushed. Out of view it just jumps there.</summary>
    bool IsMoving()
    {
        // One that has been falling still has to land, even if it stands there by a hair already.
        if (Object.LocalPosition == Vector3.Zero && impulse == Vector3.Zero && !_isChipPhysics)
            return false;
        if (slot is not { visible: false })
            return true;
        Object.LocalPosition = Vector3.Zero;
        SetFalling(false);
        return false;
    }

    /// <returns>whether it moves on in the next frame</returns>
    bool SpringStep()
    {
        var delta = Clock.Delta;
        if (Object.LocalPosition.Length() < ProjectParameters.main.slot_offset)
            slot?.slotGravity.GravityReaction(ignoreDelay: true);
        Object.Position += impulse * delta;
        Object.Position -= Object.LocalPosition * delta;
        impulse -= impulse * delta * SpringDrag;
        impulse -= Object.LocalPosition * (SpringPull * Clock.Steps);
        impulse *= MathF.Max(0, 1 - SpringDecay * delta);
        if (impulse.Length() >= 2 * delta)
            return true;
        impulse = Vector3.Zero;
        busy = false;
        return false;
    }

    /// <returns>whether it moves on in the next frame</returns>
    bool FallStep()
    {
        if (destroying)
            return false;   // and stays busy until it is gone
        var (parameters, delta) = (ProjectParameters.main, Clock.Delta);
        SetFalling(true);
        if (frontImpulse > 0)
        {
            velocity = frontImpulse;
            frontImpulse = 0;
        }
        velocity = MathF.Min(velocity + parameters.chip_acceleration * delta, parameters.chip_max_velocity);

        var before = Object.Position;
        var step = velocity * delta;
        var local = Object.LocalPosition;
        if (MathF.Abs(local.X) < step)
            local = new(0, local.Y, 0);
        if (MathF.Abs(local.Y) < step)
            local = new(local.X, 0, 0);
        Object.LocalPosition = local;
        if (local.Length() < 2 * delta)
        {
            slot?.slotGravity.GravityReaction(ignoreDelay: true);
            if (Object.LocalPosition == Vector3.Zero)
            {
                if (IsHeldUp(before))
                    return true;
                Land();
                return false;
            }
            // Handed on: it goes on from where it was, or the column would stutter at every slot.
            Object.Position = before;
        }

        local = Object.LocalPosition;
        var direction = new int2(Towards(local.X, delta), Towards(local.Y, delta));
        _lastHitSide = Utils.DirectionToSide(direction);
        Object.LocalPosition = local + new Vector3(direction.x, direction.y, 0) * step;
        return true;

        static int Towards(float offset, float dead) => offset > dead ? -1 : offset < -dead ? 1 : 0;
    }

    /// <summary>
    /// Whether the piece ahead is still on its way into the next slot, which it may leave at once. Then this one stays a slot behind
    /// it, at its pace: in a column that runs off slowly it would else land at every slot.
    /// </summary>
    /// <param name="before">where it was before this step</param>
    bool IsHeldUp(Vector3 before)
    {
        if (slot is not { teleportTo: null } owner)
            return false;
        var gravity = owner.slotGravity.gravityDirection;
        if (owner[gravity]?.chip is not { _isChipPhysics: true, busy: true, destroying: false } ahead)
            return false;
        var back = Utils.SideVector(Utils.MirrorSide(gravity));
        var left = Vector3.Dot(ahead.Object.LocalPosition, back);
        if (left <= 0)
            return false;
        Object.Position = before;
        if (Object.LocalPosition.Length() > left)
            Object.LocalPosition = back * left;
        velocity = MathF.Min(velocity, ahead.velocity);
        return true;
    }

    void Land()
    {
        busy = false;
        SetFalling(false);
        if (slot?.teleportTo?.CanTeleport() == true)
            return;
        velocity /= 2;
        OnHit(_lastHitSide);
    }

    /// <summary>Falling pieces are drawn over resting ones.</summary>
    void SetFalling(bool value)
    {
        if (_isChipPhysics == value)
            return;
        _isChipPhysics = value;
        AddChildrenSortingOrder(value ? FallingOrder : -FallingOrder);
    }

    public void OnBeginPhysics() => AddChildrenSortingOrder(FallingOrder);
    public void OnEndPhysics() => SubChildrenSortingOrder(FallingOrder);

    /// <summary>The piece has landed, having moved towards the side.</summary>
    public void OnHit(Side side)
    {
        if (LevelProfileUtils.Current?.liquidType == LevelProfile.LiquidType.None)
            AudioAssistant.main.Shot("ChipHit");
        if (side != Side.Null)
        {
            var clip = hitClips[(int)side];
            if (IsPlaying())
                Blend(clip);
            else
                Play(clip);
        }
        SessionAssistant.main.OnChipHitted(this);
    }

    static readonly string[] hitClips = [.. Enum.GetNames<Side>().Select(side => "Hit" + side)];
}
