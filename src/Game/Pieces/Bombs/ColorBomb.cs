namespace Lirra.Game;

/// <summary>Throws a missile at every piece of one colour, then crushes them all.</summary>
public sealed partial class ColorBomb : IBomb
{
    /// <summary>Seconds between two missiles.</summary>
    const float ThrowPause = 0.05f;

    /// <summary>Templates: on the bomb while it throws, on each piece that was hit, and at its end.</summary>
    public ParticleView? throwEffect, fireEffect, destroyEffect;

    readonly List<MissileTarget> missiles = [];
    readonly Dictionary<Chip, ParticleView> fires = [];
    Speaker? sfx;
    bool isThrowing;

    public override string GetChipType() => "ColorBomb";

    protected override string BirthSound => "ColorBombCreate";

    protected override void OnCreate()
    {
        base.OnCreate();
        sfx = Get<Speaker>();
    }

    /// <summary>The colour of the piece it was swapped with, else the one that the board has most of.</summary>
    int GetTargetColor(bool colorOfPartnerOnly)
        => chip.swapInfo.anotherChip is { isExist: true } partner && (colorOfPartnerOnly || partner.id >= 0)
            ? partner.id
            : SessionAssistant.main.GetMostFrequentSimpleChipColour();

    public override List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType)
    {
        stack = chip.GetDangeredMatchingArea(stack, CrushingType.ColorBomb);
        var color = GetTargetColor(colorOfPartnerOnly: true);
        if (color < 0)
            return stack;
        foreach (var slot in Slot.all.Values)
            if (slot.chip is { } target && target.id == color && slot != chip.slot)
                target.GetDangeredArea(stack, CrushingType.ColorBomb);
        return stack;
    }

    public override IEnumerator Destroying(string affectorType)
    {
        chip.destroying = true;
        chip.busy = true;
        if (chip.slot is not { } slot)
            yield break;
        spineController.OrNone()?.SetSpineMask(MaskInteraction.None);
        StartRoutine(PlaySoundActivation());
        isThrowing = true;
        var landings = StartRoutine(LandingsRoutine());
        if (seed.Exists())
        {
            seed.busy = true;
            seedType = seed.chipType;
            if (seed.IsBooster())
                chip.objectOnField.RemoveFromCache();
            Throw(seed);
            yield return Wait.Seconds(ThrowPause);
        }
        spineController.OrNone()?.SetTimeScale(5);
        var throwing = GameCamera.main.IsFieldVisible && throwEffect != null
            ? AnimationAssistant.main.PlayEffect(throwEffect, Object)
            : null;

        var color = GetTargetColor(colorOfPartnerOnly: false);
        var size = LevelProfileUtils.Current!;
        for (var x = 0; x < size.width; x++)
            for (var y = 0; y < size.height; y++)
            {
                if (new int2(x, y) == slot.coord || Slot.GetSlot(x, y) is not { visible: true, chip: { destroying: false } target } || target.id != color
                    || missiles.Exists(missile => missile.chip == target))
                    continue;
                target.interactionLocked++;
                Throw(target);
                yield return Wait.Seconds(ThrowPause);
            }
        isThrowing = false;
        yield return landings;
        yield return Wait.Seconds(0.5f);

        SessionAssistant.main.EventCounter();
        foreach (var missile in missiles)
        {
            if (missile.chip.OrNone()?.slot is { } target)
                Crush(target.coord);
            yield return Wait.Seconds(0.02f);
        }
        chip.busy = false;
        Explosion.DropGold(chip);
        if (slot.Exists())
        {
            slot.CrushAround(chip.belongsToSolutionId, true);
            slot.Crush(chip.belongsToSolutionId, "", "");
        }
        throwing.OrNone()?.Stop(clear: false);
        sfx.OrNone()?.Stop();
        if (GameCamera.main.IsFieldVisible)
        {
            AudioAssistant.main.Shot("ColorBombDestroying");
            if (destroyEffect != null)
                AnimationAssistant.main.PlayEffect(destroyEffect, Object.Position);
        }
        chip.Play("Destroying");
        yield return Explosion.End(chip, static data => data.activated_colorbomb++, 0);
    }

    void Throw(Chip target)
    {
        var missile = MissileEffect.CreateMissileEffect("ColorBombMissile", Object, target.Object);
        missile.color = LightOf(target);
        missiles.Add(new(target, missile));
    }

    /// <summary>The light in which a piece of that colour bursts; special pieces have a golden one.</summary>
    static Color LightOf(Chip piece)
        => piece.IsColored() && Content.GetPrefab<ParticleView>("Match" + Chip.chipTypes[piece.id]) is { } burst ? burst.Own : new(1, .82f, .42f);

    /// <summary>Sets each piece on fire as its missile arrives, until every missile has hit or lost its piece on the way.</summary>
    IEnumerator LandingsRoutine()
    {
        while (isThrowing || missiles.Exists(static missile => !missile.fired))
        {
            missiles.RemoveAll(static missile => !missile.fired && !missile.chip.Exists());
            foreach (var missile in missiles)
                if (!missile.fired && missile.effect.IsArrived)
                {
                    missile.fired = true;
                    OnMissleHit(missile);
                }
            yield return null;
        }
    }

    void OnMissleHit(MissileTarget missile)
    {
        // The lock was set on the piece that the missile flew to; a piece that takes its place never had one.
        var hit = missile.chip;
        if (hit != seed)
            hit.interactionLocked--;
        if (seedType != "")
            Seed(missile);
        var chip = missile.chip;
        chip.busy = true;
        chip.Play("Fire");
        if (fireEffect == null)
            return;
        fires[chip] = AnimationAssistant.main.PlayEffect(fireEffect, chip.Object);
        MissileEffect.Tint(fires[chip].Object, LightOf(chip));
    }

    void Crush(int2 coordinate)
    {
        if (Slot.GetSlot(coordinate) is not { } slot)
            return;
        var target = slot.chip is { destroyable: true } hit ? hit : null;
        // Also where nothing can be hit any more: a piece that stays held would stop the board.
        if (target != null)
            Release(target);
        if (!slot.visible || !slot.HasProperty(Slot.Property.Destroyable))
            return;
        // Blockers beside the piece are hit as by a match.
        if (target?.IsBooster() == false && !slot.holder.IsBlocked(withDestroying: false))
            slot.CrushAround(chip.belongsToSolutionId, true);
        slot.Crush(chip.belongsToSolutionId, chip.jamType, GetChipType());
    }

    void Release(Chip target)
    {
        target.Stop();
        target.Object.LocalRotation = Quaternion.Identity;
        target.busy = false;
        if (fires.Remove(target, out var fire) && fire.Exists())
            fire.Object.Destroy();
    }

    IEnumerator PlaySoundActivation()
    {
        AudioAssistant.main.Shot("ColorBombStart");
        if (!sfx.Exists() || AudioAssistant.main.GetSoundByName("ColorBombActivation") is not { clips.Count: > 0 } sound)
            yield break;
        sfx.Clip = sound.clips.GetRandom();
        sfx.Loop = true;
        sfx.Play();
    }

    /// <summary>A missile and the piece it flies to, or the piece that took its place.</summary>
    sealed class MissileTarget(Chip chip, MissileEffect effect)
    {
        public Chip chip = chip;
        public readonly MissileEffect effect = effect;
        public bool fired;
    }
}
