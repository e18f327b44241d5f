/*
 * Runs fog that alternates between thickening and spreading after moves in which none of it was
 * hit. Level 0 lets its piece move, a higher level blocks the slot, and a hit at level 0 clears
 * the fog. AfterSwap picks the answer by the static step, which all fogs share along with
 * lastCrush. Changes of level refresh the gravity of the slot, and a single LevelRoutine follows
 * them with the figures.
 */
namespace Lirra.Game;

/// <summary>Fog that thickens in turns with its spreading. Thick fog holds its piece until a match through it has thinned it.</summary>
public sealed class FogComplex : IFog, IIncrementTargetTotalCount
{
    /// <summary>The figure of one level.</summary>
    public sealed class AnimationGroup
    {
        /// <summary>The level has a figure at all.</summary>
        public bool active;

        public string idle = "", show = "", hide = "";
    }

    /// <summary>
    /// The last move in which this fog was hit, or that it has answered.
    /// </summary>
    static int lastCrush;

    /// <summary>What it tries first after the next move: 0 to thicken, 1 to spread.</summary>
    static int step;

    public SpineSpriteController? spineController;

    /// <summary>By level.</summary>
    public AnimationGroup[] animations = [];

    public static void ResetStaticVars() => (lastCrush, step) = (SessionAssistant.main.swapEvent, 0);

    public static void AfterSwap(int swapEvent)
    {
        if (SessionAssistant.main.fogComplexCountTotal < 1 || lastCrush >= swapEvent)
            return;
        lastCrush = swapEvent;
        // The comparison with false also drops a fog that has no slot.
        var sources = FindSources<FogComplex>(swapEvent).FindAll(static fog => fog.slot?.holder.IsBlocked(withDestroying: false, fog.Object.Name) == false);
        if (sources.Count == 0)
            return;
        IFog? grown = null;
        // The step flips only when the first choice succeeds. If there is no room to spread, a fog
        // thickens instead and step stays 1, so spreading is tried first again; the same holds the
        // other way round.
        if (step == 1)
        {
            grown = GrowFog("FogComplex", swapEvent, sources);
            if (grown != null)
                step = 0;
            else
                LevelUpFog(1, swapEvent, sources);
        }
        else if (LevelUpFog(1, swapEvent, sources))
            step = 1;
        else
            grown = GrowFog("FogComplex", swapEvent, sources);
        (grown as FogComplex)?.IncTotalCount(true);
    }

    /// <summary>Thickens one of the fogs to the level.</summary>
    public static bool LevelUpFog(int newLevel, int swapEvent, List<FogComplex> fogs)
    {
        // To reach level 1 only fogs at level 0 qualify, and only over a piece in an open slot.
        var candidates = fogs.FindAll(fog => fog.level + 1 == newLevel && fog.slot is { chip: not null } own && !own.holder.IsBlocked(withDestroying: false));
        if (candidates.Count == 0)
            return false;
        candidates[Dice.Range(0, candidates.Count)].LevelUp();
        AudioAssistant.main.Shot("FogGrow");
        return true;
    }

    // Its level alone decides, also while it goes.
    public override bool IsBlocked(bool withDestroying) => level > 0;
    /// <summary>
    /// Thicker fog blocks more strongly; 0 means that it doesn't hold the piece.
    /// </summary>
    public override int GetBlockingLevel() => level;

    public override void Initialize()
    {
        base.Initialize();
        spineController.OrNone()?.SetVisible(false);
        UpdateVisual();
        // Blocking depends on the level, so gravity is refreshed after the level is set.
        slot?.holder.RefreshGravity();
    }

    public void LevelUp()
    {
        level++;
        UpdateVisual();
        slot?.holder.RefreshGravity();
    }

    public override void Crush(int solutionId)
    {
        if (!PrepareCrushing(solutionId))
            return;
        lastCrush = SessionAssistant.main.swapEvent;
        AudioAssistant.main.Shot("FogCrush");
        // From 1 to 0 the piece is freed and the fog stays; from 0 to -1 the fog is cleared.
        level--;
        if (level < 0)
        {
            Clear();
            return;
        }
        UpdateVisual();
        slot?.holder.RefreshGravity();
        SessionAssistant.main.GetMovementID();
    }

    public void UpdateVisual()
    {
        // A visible figure means that LevelRoutine is running and will notice the new level
        // itself.
        if (spineController.Exists() && level >= 0 && !spineController.IsVisible())
            StartRoutine(LevelRoutine(spineController));
    }

    /// <summary>
    /// Null ends the routine: the fog is gone, or its level has no active figure.
    /// </summary>
    AnimationGroup? Figure => level >= 0 && ForLevel(animations) is { active: true } group ? group : null;

    IEnumerator LevelRoutine(SpineSpriteController figure)
    {
        figure.SetVisible(true);
        while (Figure is { } group)
        {
            // Remembered so that a change during the show animation isn't missed: the idle wait
            // then ends at once, the old figure hides, and the loop takes the group of the new
            // level.
            var shown = level;
            figure.PlayAnimation(group.show, false);
            while (figure.IsPlaying())
                yield return null;
            figure.PlayAnimation(group.idle, true, randomFrameStart: true);
            while (level == shown)
                yield return null;
            figure.PlayAnimation(group.hide, false);
            while (figure.IsPlaying())
                yield return null;
        }
        // Hidden again, which is what allows UpdateVisual to start the routine anew.
        figure.SetVisible(false);
    }

    public void IncTotalCount(bool fireEvent)
    {
        // New fog counts towards two targets, its own and the one shared with simple fog.
        Targets.main.CountGrown(FieldTarget.FogComplex, fireEvent);
        Targets.main.CountGrown(FieldTarget.FogSimpleAndComplex, fireEvent);
    }
}
