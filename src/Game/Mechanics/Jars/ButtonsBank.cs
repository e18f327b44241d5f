/*
 * Counts hits on a jar and turns the third into a release of buttons that fly to plain pieces and
 * take their place. Crush lowers level and hands clips to corManager; ReleaseRoutine repeats the
 * throwing clip, whose CreateButtons event picks slots and launches missiles, and Land sets the
 * button down through Bear. The static targets list reserves a slot from launch to landing:
 * FindCandidates skips reserved slots, and IsBusy holds while a bank is on the field and a slot is
 * reserved. Code that adds to targets must therefore see that the slot is taken out again on every
 * path.
 */
namespace Lirra.Game;

/// <summary>A jar that fills with buttons at each hit beside it. The third throws three over the board, and it begins anew.</summary>
public sealed class ButtonsBank : ISlotContent, IActivation
{
    /// <summary>Where a lesson wants the next button, and in which colour; -1 for any.</summary>
    public readonly record struct PredefinedTarget(int colorId, Slot? slot);

    const string GenerateChipsTag = "GenerateChips", generateChipsAnimation = "stage_03";
    const int AnyColor = -1, ButtonsOfARelease = 3, HitsToFill = 2;

    /// <summary>Those of the field that is played.</summary>
    public static readonly List<ButtonsBank> banksOnField = [];

    /// <summary>Towards these slots buttons fly now.</summary>
    static readonly List<Slot> targets = [];

    /// <summary>
    /// Used up one by one in ChooseTarget; an entry whose slot isn't a candidate stays for a later
    /// throw.
    /// </summary>
    static readonly List<PredefinedTarget> predefinedTargets = [];

    /// <summary>By level.</summary>
    public Sprite[] sprites = [];

    /// <summary>
    /// Buttons still owed by the running release; CreateButtons lowers it, and ReleaseRoutine loops
    /// until it is 0.
    /// </summary>
    int newButtonsCount;

    /// <summary>It throws now. While it only waits for room the board counts as at rest, or the level could not end.</summary>
    bool isThrowing;

    CoroutineManager corManager = null!;
    SpineSpriteController _spineSpriteController = null!;

    public static int flyingCount => targets.Count;

    public override bool CanBeCrushedByNearSlot() => true;
    public override bool IsMatchable() => false;
    public override bool CanItContainChip() => false;
    public override bool IsBlocked(bool withDestroying) => true;
    public override bool CanGenerate(int2 coord) => base.CanGenerate(coord) && !Treasure.IsAt(coord);

    public void SetActive(bool value)
    {
        banksOnField.Remove(this);
        if (value)
            banksOnField.Add(this);
    }

    /// <summary>
    /// A flying button counts even after isThrowing has fallen, since it can still change the board
    /// on landing.
    /// </summary>
    public static bool IsBusy() => banksOnField.Count > 0 && (targets.Count > 0 || banksOnField.Exists(static bank => bank.Exists() && bank.isThrowing));

    public static void SetCustomTarget(PredefinedTarget target) => predefinedTargets.Add(target);

    public static void ResetStaticVars()
    {
        banksOnField.Clear();
        targets.Clear();
        predefinedTargets.Clear();
    }

    public override void Initialize()
    {
        base.Initialize();
        corManager = Get<CoroutineManager>()!;
        _spineSpriteController = Get<SpineSpriteController>()!;
        _spineSpriteController.SetSprite(ForLevel(sprites));
        if (slot is { } own)
            Field.GetNewFakeChip(own);
        Slot.onSlotTouching += OnSlotTouching;
    }

    protected override void OnDestroy() => Slot.onSlotTouching = (Slot.onSlotTouching - OnSlotTouching)!;

    public override void Crush(int solutionId)
    {
        // The state is tested first, so outside Interaction PrepareCrushing isn't called and the
        // hit costs no level.
        if (SessionAssistant.main.State != SessionAssistant.SessionState.Interaction || !PrepareCrushing(solutionId))
            return;
        level--;
        AudioAssistant.main.Shot("BlockCrush");
        // From level 2 the hits give 1, then 0, then -1, which starts the release and refills to
        // 2.
        switch (level)
        {
            case 1: Stage("stage_1", 1, "Bottle1"); break;
            case 0: Stage("stage_2", 0, "Bottle2"); break;
            case < 0:
                // Refilled before the buttons are out, so hits during the release count towards
                // the next one. isThrowing is raised here too, so IsBusy holds before the routine
                // has run a step.
                level = HitsToFill;
                isThrowing = true;
                corManager.AddOrPlay(ReleaseRoutine(), GenerateChipsTag);
                Stage("stage_3_close", HitsToFill, "Bottle3");
                break;
        }
    }

    void Stage(string clip, int look, string sound)
    {
        corManager.AddOrPlay(ClipRoutine(clip, sprites.Length > look ? sprites[look] : null));
        AudioAssistant.main.Shot(sound);
    }

    IEnumerator ClipRoutine(string clip, Sprite? afterwards = null, Action<TrackEntry, SkeletonEvent>? handler = null)
    {
        var view = _spineSpriteController;
        view.ActiveRenderer = SpineSpriteController.Active.Skeleton;
        view.PlayAnimation(clip, false);
        var state = view.skeletonAnimation!.Skeleton.State;
        // Hooked up for this clip and taken off below; left on, the handler would hear later clips
        // too, and the next throw would add it a second time. A null handler adds nothing.
        state.Event += handler;
        while (view.IsPlaying())
            yield return null;
        state.Event -= handler;
        if (afterwards != null)
            view.SetSprite(afterwards);
        view.ActiveRenderer = SpineSpriteController.Active.Sprite;
    }

    IEnumerator ReleaseRoutine()
    {
        for (newButtonsCount = ButtonsOfARelease; newButtonsCount > 0;)
        {
            // Looked at anew on each pass. With 3 owed and 2 free slots, one clip throws 2 and the
            // next tries for the last; with none free the idle clip plays and passes the time.
            isThrowing = FindCandidates().Count > 0;
            yield return isThrowing ? ClipRoutine(generateChipsAnimation, handler: CreateButtons) : ClipRoutine("stage_2_idle");
        }
        isThrowing = false;
    }

    static List<Slot> FindCandidates() => [.. Slot.all.Values.Where(static slot => IsSlotValid(slot) && !targets.Contains(slot))];

    /// <summary>A plain piece that lies still and free.</summary>
    static bool IsSlotValid(Slot? slot)
        => slot is { IsGone: false, visible: true, chip: { destroying: false, busy: false, logic: SimpleChip } chip }
            && !slot.holder.IsBlocked(withDestroying: true) && !chip.HasWear(ChipWearType.WaterDrop);

    void CreateButtons(TrackEntry entry, SkeletonEvent told)
    {
        if (told.Name != "CreateButtons" || entry.Name != generateChipsAnimation)
            return;
        var candidates = FindCandidates();
        for (; newButtonsCount > 0 && candidates.Count > 0; newButtonsCount--)
        {
            var (color, target) = ChooseTarget(candidates);
            candidates.Remove(target);
            targets.Add(target);
            Launch(target, color);
        }
    }

    static (int Color, Slot Target) ChooseTarget(List<Slot> candidates)
    {
        var arranged = predefinedTargets.FindIndex(target => target.slot.Exists() && candidates.Contains(target.slot));
        if (arranged < 0)
            return (AnyColor, candidates[Dice.Range(0, candidates.Count)]);
        var (color, slot) = predefinedTargets[arranged];
        predefinedTargets.RemoveAt(arranged);
        return (color, slot!);
    }

    void Launch(Slot target, int color)
    {
        if (Content.GetItem<MissileDynamic>("ButtonsBankMissile") is not { } missile)
        {
            // Without a missile nothing will land to free the slot, and IsBusy would stay true.
            targets.Remove(target);
            return;
        }
        missile.angle = Dice.Range(-15, 15);
        missile.Object.Position = Object.Position;
        missile.targetPosition = new(target.Object.Position.X, target.Object.Position.Y);
        missile.finishAction = () => Land(missile, target, color, isFirstFlight: true);
        missile.Play();
    }

    static void Land(MissileDynamic missile, Slot target, int color, bool isFirstFlight)
    {
        targets.Remove(target);
        var isThere = Slot.GetSlot(target.coord) == target;     // or its board has gone
        // The piece may have gone or been covered during the flight, so the slot is tested again.
        // If it fails, a first flight goes on to another free slot; a second one ends without a
        // button.
        if (isThere && IsSlotValid(target))
            Bear(target, color);
        else if (isThere && isFirstFlight && missile.Object.IsActiveInTree && FindCandidates() is { Count: > 0 } others)
        {
            var other = others[Dice.Range(0, others.Count)];
            targets.Add(other);
            // The missile tells its end but once: another carries on from where it is.
            if (Content.GetItem<MissileDynamic>("ButtonsBankMissile") is { } next)
            {
                next.Object.Position = missile.Object.Position;
                next.targetPosition = new(other.Object.Position.X, other.Object.Position.Y);
                next.finishAction = () => Land(next, other, color, isFirstFlight: false);
                next.Play();
            }
            else
                targets.Remove(other);
        }
        missile.Object.Destroy();
    }

    static void Bear(Slot target, int color)
    {
        // AnyColor is -1, which makes RefreshColor draw a colour other than the one the new button
        // has, if the field has more than one.
        var button = FieldAssistant.main.currentField!.AddButtonChip(target);
        (button.logic as ButtonChip)?.RefreshColor(color);
        AnimationAssistant.main.PlayEffect("ButtonChipBorn", button.Object.Position);
        SessionAssistant.main.OnChipHitted(button);
    }

    void OnSlotTouching(Slot touched)
    {
        // A tap is answered while the jar is partly filled, at level 1 or 0, and dropped while a
        // clip or a release runs.
        if (touched == slot && !corManager.IsPlaying() && level is 0 or 1)
            corManager.AddOrPlay(ClipRoutine(level == 1 ? "stage_1_idle" : "stage_2_idle"));
    }
}
