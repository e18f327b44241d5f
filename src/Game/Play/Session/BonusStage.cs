/*
 * Pays for a won level first and then plays the show that goes with it. PayForWin draws a name for
 * each left-over move, books the gold and returns the names; Play takes such a list, drops the
 * pieces on the board and sets them off in batches. Both go by Level.burnLastMoves: with None
 * there is no gold for pieces and no burning. The routines watch session._skipAnimation between
 * their steps and end early when it is set, while Skip itself only brings the sums up to date.
 */
namespace Lirra.Game;

/// <summary>
/// After a first win the moves left over turn into special pieces, and everything bursts. The gold for it is paid before the show
/// begins, so that skipping loses nothing.
/// </summary>
sealed class BonusStage(SessionAssistant session)
{
    const int LargestBatch = 15;

    /// <summary>Seconds of a time level that count as one move.</summary>
    internal const int SecondsForOne = 3;

    /// <summary>Special pieces that the win found on the board, until their gold is paid.</summary>
    readonly List<Chip> _remainingPowerups = [];

    LevelProfile Level => session._profile!;
    LevelReward Reward => session.CurrentReward;

    /// <summary>The special pieces on the current field.</summary>
    public static List<Chip> FindPowerups()
        => FieldAssistant.main.currentField is { } field && field.folder.Exists() ? field.folder.GetAllBelow<IBomb>().ConvertAll(static bomb => bomb.Get<Chip>()!) : [];

    /// <summary>
    /// A piece that is already bursting, or has no visible slot, is neither paid for nor set off.
    /// </summary>
    static List<Chip> FindFreePowerups() => FindPowerups().FindAll(static chip => chip is { destroying: false, slot.visible: true });

    // Paying

    /// <returns>the special pieces that the moves left over become: they are paid already</returns>
    public List<string> PayForWin()
    {
        var powerups = new List<string>();
        var gold = 0;
        _remainingPowerups.Clear();
        _remainingPowerups.AddRange(FindFreePowerups());
        if (Level.burnLastMoves != LevelProfile.BurnLastMoves.None && !Reward.IsRewardReceived())
        {
            for (var left = CountLeftovers(); left > 0; left--)
            {
                powerups.Add(GetPowerupName());
                gold += Reward.GetGoldForPowerup(powerups[^1]);
            }
            // Pieces that were on the board already are booked separately through AddExtraGold;
            // the variable gold holds only what the left-over moves bring.
            AddGoldForRemainingPowerups();
        }
        Reward.RewardPlayerForLevel(session.score, gold);
        return powerups;
    }

    /// <summary>
    /// Time is rounded up to whole pieces: 10 seconds left give 3.33 and so 4 pieces, 9 seconds
    /// give 3.
    /// </summary>
    int CountLeftovers() => Level.limitation switch
    {
        Limitation.Time => (int)MathF.Ceiling(session.timeLeft / SecondsForOne),
        Limitation.Moves => session.MovesCount,
        _ => 0,
    };

    /// <summary>The special piece that the next left-over move becomes.</summary>
    public string GetPowerupName()
    {
        var kinds = Level.burnLastMoves == LevelProfile.BurnLastMoves.CrossBombsOnly ? 1 : 2;
        // The whole-number draw leaves out its upper bound: with kinds at 1 it can only be 0, and
        // only line bombs come; with 2 about half are SimpleBomb and a quarter each of the two
        // line bombs.
        return Dice.Range(0, kinds) == 1 ? "SimpleBomb" : Dice.Range(0f, 1f) > .5f ? "HLineBomb" : "VLineBomb";
    }

    void AddGoldForRemainingPowerups()
    {
        foreach (var chip in _remainingPowerups)
            if (chip is { IsGone: false, addExtraReward: true })
            {
                Reward.AddExtraGold(Reward.GetGoldForPowerup(chip.Object.Name));
                chip.extraReward = 0;
                chip.addExtraReward = false;
            }
        _remainingPowerups.Clear();
    }

    // The show

    public IEnumerator Play(List<string> powerups)
    {
        session.State = SessionAssistant.SessionState.BonusMatching;
        session.bonusBoosterCreation = true;
        session._skipAnimation = false;     // a late tap on the intro's notice
        // The state and bonusBoosterCreation are set by now, even for a level that burns nothing.
        if (Level.burnLastMoves == LevelProfile.BurnLastMoves.None)
            yield break;
        EventsAssistant.main.Event.StartBurnLastMoves.Invoke();
        if (ProfileAssistant.main.local_profile.CurrentLevel >= ProjectParameters.main.skipBurnLastMovesFromLevel)
            UIAssistant.main.ShowPage(PageType.TapToSkip);
        yield return BurnLastMovesToPowerups(powerups);
        UIAssistant.main.HidePage(PageType.TapToSkip);
    }

    IEnumerator BurnLastMovesToPowerups(List<string> powerupsList)
    {
        TargetPanel.main.ShowRewardBar();
        // Restores the amount that paying had put to 0, but not addExtraReward, so
        // AddGoldForRemainingPowerups still passes over a piece that is paid.
        foreach (var chip in FindFreePowerups())
            chip.extraReward = Reward.GetGoldForPowerup(chip.chipType);
        yield return CollapseAllPowerups();

        var used = new List<Slot>();
        var flying = new List<DropAnimation>();
        for (var left = powerupsList.Count; left > 0;)
        {
            // 40 pieces fall in batches of 15, 15 and 10, and each batch is set off before the
            // next begins.
            for (var batch = Math.Min(left, LargestBatch); batch > 0; batch--, left--)
            {
                if (session._skipAnimation)
                    yield break;
                session.MovesCount--;
                // The last piece of a time level can stand for less than three seconds, hence the
                // floor: 10 goes to 7, 4, 1 and then 0.
                session.timeLeft = MathF.Max(session.timeLeft - SecondsForOne, 0);
                DropNext();
                yield return Wait.Seconds(.1f);
                UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, session.MovesCount);
            }
            // A drop destroyed before it lands doesn't take itself off the list; without the
            // Exists test this would wait forever.
            while (flying.Exists(static drop => drop.Exists()))
                yield return null;
            flying.Clear();
            used.Clear();
            yield return WaitForRestOrSkip();
            if (session._skipAnimation)
                yield break;
            yield return CollapseAllPowerups();
        }

        void DropNext()
        {
            var name = powerupsList[^1];
            // The name goes even when no slot is free. That piece is then not shown, but its gold
            // is paid, and the list keeps pace with left.
            powerupsList.RemoveAt(powerupsList.Count - 1);
            var free = new List<Slot>();
            foreach (var slot in Slot.all.Values)
                if (slot.visible && slot.chip is { busy: false } && !slot.holder.IsBlocked(withDestroying: false) && !used.Contains(slot))
                    free.Add(slot);
            if (Collections.GetRandom(free) is not { } target)
                return;
            // The slot still looks free while the drop is in the air; this keeps another drop of
            // the same batch from choosing it.
            used.Add(target);
            var drop = Content.GetItem<DropAnimation>("MovesDropOut")!;
            AudioAssistant.main.Shot("MovesDropOut");
            if (LimitationMask.main is { } counter && counter.Object.GetBelow<Label>() is { } number)
                drop.Object.Position = number.Object.Position;
            drop.SetDropTarget(target.Object);
            flying.Add(drop);
            drop.onFlyFinished += () =>
            {
                flying.Remove(drop);
                // PayForWin has paid for this piece, so its mark is taken off. The slot or the
                // field can be gone when the drop lands, and then nothing is placed.
                if (target.Exists() && FieldAssistant.main.currentField?.AddPowerup(target.coord, name) is { } piece)
                    piece.addExtraReward = false;
            };
            drop.StartFly();
        }
    }

    IEnumerator WaitForRestOrSkip() => Utils.WaitFor(() => session.CanIWait() || session._skipAnimation, .5f);

    /// <summary>Sets off one special piece after another, also those that come by it, until none is left.</summary>
    IEnumerator CollapseAllPowerups()
    {
        while (true)
        {
            yield return WaitForRestOrSkip();
            // Bursts can bring new pieces, so the board is searched again once the present list is
            // used up.
            var pieces = FindFreePowerups();
            if (pieces.Count == 0)
                yield break;
            while (true)
            {
                // Ends only this routine; BurnLastMovesToPowerups checks the flag itself before it
                // drops another piece.
                if (session._skipAnimation)
                    yield break;
                // A piece that was set off leaves the list here, by being gone or bursting, and
                // not when it is picked.
                pieces.RemoveAll(static chip => !chip.Exists() || chip.destroying);
                if (pieces.Count == 0)
                    break;
                session.EventCounter();
                var piece = Collections.GetRandom(pieces)!;
                piece.jamType = Jam.GetType(piece.slot);
                piece.DestroyChip(Solution.NextId(), "", "");
                yield return Wait.Seconds(.5f);
            }
        }
    }

    /// <summary>The player has seen enough: all that would still have flown is counted at once.</summary>
    public void Skip()
    {
        // Once PayForWin has booked the pieces their list is empty, and this adds nothing.
        AddGoldForRemainingPowerups();
        TargetPanel.main.rewardBar.ShowTotalReward(Reward.GetInventory("gold").count);
        if (SessionAssistant.LevelRecord is { } record)
            record.is_skip_burn = true;
    }
}
