/*
 * Runs the bonus stage as coroutines over the board's special pieces. BurnLastMovesToPowerups
 * first sets off what already lies there, then drops the listed pieces in batches and lets
 * CollapseAllPowerups clear the board after each batch. SkipAnimation may come at any moment: it
 * raises _skipAnimation, which the routines check between steps, and during the bonus stage
 * settles the gold of the pieces in _remainingPowerups. The addExtraReward flag on a piece decides
 * whether that settlement counts it.
 */
namespace Lirra.Game;

// The moves left over at a win turn into special pieces, and everything bursts. The gold for it is paid before the show
// begins, so that skipping loses nothing.
public sealed partial class SessionAssistant
{
    const int LargestBatch = 15;

    /// <summary>Seconds of a time level that count as one move.</summary>
    const int SecondsForOne = 3;

    readonly List<Chip> _remainingPowerups = [];
    bool _skipAnimation;

    /// <summary>The special pieces on the current field.</summary>
    public List<Chip> FindPowerups()
        => FieldAssistant.main.currentField is { } field && field.folder.Exists() ? field.folder.GetAllBelow<IBomb>().ConvertAll(static bomb => bomb.Get<Chip>()!) : [];

    /// <summary>
    /// A piece without a slot fails the pattern too, so callers may use the slot of what they get.
    /// </summary>
    List<Chip> FindFreePowerups() => FindPowerups().FindAll(static chip => chip is { destroying: false, slot.visible: true });

    /// <summary>The special piece that the next left-over move becomes.</summary>
    public string GetPowerupName()
    {
        // Only a draw of 1 gives the SimpleBomb; otherwise a second draw picks the direction of
        // the line.
        var kinds = _profile!.burnLastMoves == LevelProfile.BurnLastMoves.CrossBombsOnly ? 1 : 2;
        return Dice.Range(0, kinds) == 1 ? "SimpleBomb" : Dice.Range(0f, 1f) > .5f ? "HLineBomb" : "VLineBomb";
    }

    /// <summary>
    /// A started group of seconds counts as a whole move: 7 seconds left give 7 / 3 = 2.33, rounded
    /// up to 3.
    /// </summary>
    int CountLeftovers() => _profile!.limitation switch
    {
        Limitation.Time => (int)MathF.Ceiling(timeLeft / SecondsForOne),
        Limitation.Moves => MovesCount,
        _ => 0,
    };

    public void AddGoldForRemainingPowerups()
    {
        foreach (var chip in _remainingPowerups)
            if (chip is { IsGone: false, addExtraReward: true })
            {
                // The flag is cleared once the gold is added, and the list emptied at the end, so
                // a second call pays nothing more for these pieces.
                CurrentReward.AddExtraGold(CurrentReward.GetGoldForPowerup(chip.Object.Name));
                chip.extraReward = 0;
                chip.addExtraReward = false;
            }
        _remainingPowerups.Clear();
    }

    public IEnumerator BurnLastMovesToPowerups(List<string> powerupsList)
    {
        TargetPanel.main.ShowRewardBar();
        foreach (var chip in FindFreePowerups())
            chip.extraReward = CurrentReward.GetGoldForPowerup(chip.chipType);
        yield return CollapseAllPowerups();

        var used = new List<Slot>();
        var flying = new List<DropAnimation>();
        // The count is taken once, because DropNext shortens the list as it goes. With 20 names
        // the batches are 15 and 5; with none the loop is passed over.
        for (var left = powerupsList.Count; left > 0;)
        {
            for (var batch = Math.Min(left, LargestBatch); batch > 0; batch--, left--)
            {
                if (_skipAnimation)
                    yield break;
                MovesCount--;
                // Stops at zero since the last move may stand for less than three seconds: 7 goes
                // to 4, 1, 0.
                timeLeft = MathF.Max(timeLeft - SecondsForOne, 0);
                DropNext();
                yield return Wait.Seconds(.1f);
                UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, MovesCount);
            }
            while (flying.Exists(static drop => drop.Exists()))
                yield return null;
            flying.Clear();
            used.Clear();
            yield return WaitForRestOrSkip();
            if (_skipAnimation)
                yield break;
            yield return CollapseAllPowerups();
        }

        void DropNext()
        {
            var isPaid = powerupsList.Count > 0;
            var name = isPaid ? powerupsList[^1] : GetPowerupName();
            // The name is used up here even if no slot turns out to be free below.
            if (isPaid)
                powerupsList.RemoveAt(powerupsList.Count - 1);
            var free = new List<Slot>();
            foreach (var slot in Slot.all.Values)
                if (slot.visible && slot.chip is { busy: false } && !slot.holder.IsBlocked(withDestroying: false) && !used.Contains(slot))
                    free.Add(slot);
            if (Collections.GetRandom(free) is not { } target)
                return;
            // The chosen slot still holds its old piece during the flight, so it is remembered to
            // keep other drops of this batch off it.
            used.Add(target);
            var drop = Content.GetItem<DropAnimation>("MovesDropOut")!;
            AudioAssistant.main.Shot("MovesDropOut");
            if (LimitationMask.main is { } counter && counter.Object.GetBelow<Label>() is { } number)
                drop.Object.Position = number.Object.Position;
            drop.SetDropTarget(target.Object);
            flying.Add(drop);
            // Runs on landing, when the slot or field may be gone; then no piece is made. A piece
            // from the list loses its flag, so that AddGoldForRemainingPowerups does not count it
            // again.
            drop.onFlyFinished += () =>
            {
                flying.Remove(drop);
                if (target.Exists() && FieldAssistant.main.currentField?.AddPowerup(target.coord, name) is { } piece && isPaid)
                    piece.addExtraReward = false;
            };
            drop.StartFly();
        }
    }

    IEnumerator WaitForRestOrSkip() => Utils.WaitFor(() => CanIWait() || _skipAnimation, .5f);

    /// <summary>Sets off one special piece after another, also those that come by it, until none is left.</summary>
    public IEnumerator CollapseAllPowerups()
    {
        while (true)
        {
            // Bursts can bring new special pieces, so the board is searched again after it has
            // come to rest.
            yield return WaitForRestOrSkip();
            var pieces = FindFreePowerups();
            if (pieces.Count == 0)
                yield break;
            while (true)
            {
                if (_skipAnimation)
                    yield break;
                // An earlier burst may have caught pieces of this list in the meantime.
                pieces.RemoveAll(static chip => !chip.Exists() || chip.destroying);
                if (pieces.Count == 0)
                    break;
                EventCounter();
                var piece = Collections.GetRandom(pieces)!;
                piece.jamType = Jam.GetType(piece.slot);
                piece.DestroyChip(Solution.NextId(), "", "");
                yield return Wait.Seconds(.5f);
            }
        }
    }

    /// <summary>The player has seen enough of the intro or of the bonus stage.</summary>
    public void SkipAnimation()
    {
        _skipAnimation = true;
        if (State != SessionState.BonusMatching)
            return;
        // Comes before the total is shown, so that the bar includes this gold.
        AddGoldForRemainingPowerups();
        TargetPanel.main.rewardBar.ShowTotalReward(CurrentReward.GetInventory("gold").count);
        if (LevelRecord is { } record)
            record.is_skip_burn = true;
    }
}
