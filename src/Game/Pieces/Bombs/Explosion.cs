namespace Lirra.Game;

/// <summary>What all special pieces do alike: their first sound, the orbit in which two of them merge, and their end.</summary>
static class Explosion
{
    /// <summary>Radians a second at which merging pieces turn.</summary>
    const float OrbitSpeed = 10;

    /// <summary>Pieces that come with the board make no sound.</summary>
    public static void PlayBirth(string sound)
    {
        var session = SessionAssistant.main;
        if (session.isPlaying)
            AudioAssistant.main.Shot(session.bonusBoosterCreation ? "BonusBoosterCreate" : sound);
    }

    /// <summary>The slot of a piece that may just have been taken out of it.</summary>
    public static Slot? FindSlot(Chip chip) => chip.slot ?? chip.Object.Parent?.Get<Slot>();

    /// <summary>Lets the gold that the piece carries fly to the counter.</summary>
    public static void DropGold(Chip chip) => TargetPanel.main.OrNone()?.rewardBar.OrNone()?.DropExtraRewardForChip(chip);

    /// <summary>Two pieces that are about to merge: nothing moves them or sets them off.</summary>
    public static void Hold(Chip a, Chip b)
    {
        a.busy = b.busy = true;
        a.destroyable = b.destroyable = false;
    }

    /// <summary>Hits a slot, on which it flashes a moment later.</summary>
    public static void Hit(Slot? slot, int solutionId, string jamType, float flashDelay)
    {
        if (slot is not { visible: true } || !slot.HasProperty(Slot.Property.Destroyable))
            return;
        AnimationAssistant.main.FlashSlot(slot.Object, flashDelay);
        slot.Crush(solutionId, jamType, "");
    }

    /// <summary>Keeps a piece where it is until the blast has passed. A covered one stays anyway.</summary>
    public static bool Freeze(Slot slot, List<Chip> freezed)
    {
        if (slot.chip is not { busy: false, destroyable: true } chip || slot.holder.IsBlocked(withDestroying: false))
            return false;
        chip.busy = true;
        freezed.Add(chip);
        return true;
    }

    public static void UnFreeze(List<Chip> freezed)
    {
        foreach (var chip in freezed)
            if (chip is { IsGone: false, destroying: false })       // one that the blast has set off still works
                chip.busy = false;
        freezed.Clear();
    }

    /// <summary>Waits for the piece's last clip, then takes it from the board.</summary>
    public static IEnumerator End(Chip chip, Action<Analytics.AWSEvent.LevelFinishData> count, float delay)
    {
        while (chip.IsPlaying("Destroying"))
            yield return null;
        chip.ParentRemove();
        Count(count);
        if (delay > 0)
            yield return Wait.Seconds(delay);
        chip.Object.Destroy();
    }

    /// <summary>Counts a piece set off by the player; the finale after the last target doesn't count.</summary>
    public static void Count(Action<Analytics.AWSEvent.LevelFinishData> count)
    {
        if (!SessionAssistant.main.reachedTheTarget && MechanicsAssistant.main.analytics.LevelEventData is { } data)
            count(data);
    }

    /// <summary>One turn, in which the second piece is drawn into the first.</summary>
    public static IEnumerator CollapseRoutine(Chip chip, Chip secondary)
    {
        chip.PlaceToForeground(0);
        secondary.PlaceToForeground(0);
        return Orbit(chip, secondary, chip.Object.Position, MathF.Tau, static progress => 1 - EasingFunctions.easeInOutQuad(progress));
    }

    /// <summary>Two pieces circle each other clockwise while their middle moves to where the mix goes off.</summary>
    /// <param name="angle">how far they turn, in radians</param>
    /// <param name="radius">share of the first distance by progress</param>
    public static IEnumerator Orbit(Chip a, Chip b, Vector3 targetPosition, float angle, Func<float, float> radius, float growth = 0)
    {
        var startCenter = (a.Object.Position + b.Object.Position) / 2;
        var startRadius = Vector3.Distance(a.Object.Position, b.Object.Position) / 2;
        var (startA, startB) = (StartAngle(a), StartAngle(b));
        var (center, distance, t) = (startCenter, startRadius, 0f);
        ParticleView?[] trails = [Trail(a), Trail(b)];
        while (t < angle && a.Exists() && b.Exists())
        {
            t = MathF.Min(angle, t + Clock.Delta * OrbitSpeed);
            a.Object.Position = center + new Vector3(MathF.Sin(t + startA), MathF.Cos(t + startA), 0) * distance;
            b.Object.Position = center + new Vector3(MathF.Sin(t + startB), MathF.Cos(t + startB), 0) * distance;
            var progress = t / angle;
            center = startCenter + (targetPosition - startCenter) * EasingFunctions.easeInOutQuad(progress);
            distance = startRadius * radius(progress);
            if (growth > 0)
            {
                Grow(a.Object, growth);
                Grow(b.Object, growth);
            }
            yield return null;
        }
        foreach (var trail in trails)
            trail.OrNone()?.Stop();

        static ParticleView? Trail(Chip chip)
        {
            if (Content.GetPrefab<ParticleView>("OrbitTrail") is not { } template || chip.GetBelow<Renderer>() is not { } picture)
                return null;
            var trail = AnimationAssistant.main.PlayEffect(template, chip.Object);
            (trail.SortingLayer, trail.Order) = (picture.SortingLayer, picture.Order - 1);
            return trail;
        }

        float StartAngle(Chip chip)
        {
            var arm = chip.Object.Position - startCenter;
            return MathF.Atan2(arm.X, arm.Y);
        }
    }

    static void Grow(GameObject item, float scale)
    {
        const float Speed = 10;
        var missing = new Vector3(scale) - item.LocalScale;
        var step = Speed * Clock.Delta;
        item.LocalScale = missing.Length() <= step ? new(scale) : item.LocalScale + Vector3.Normalize(missing) * step;
    }
}
