namespace Lirra.Game;

// Before a level and at its start.
public sealed partial class SessionAssistant
{
    /// <summary>Seconds that a piece may stay busy while nothing happens on the board.</summary>
    const float FreezeTime = 10;

    // By the game's clock, which stands while the game does: a race is decided by it. The player may set the one on the wall back.
    double _startedAt;

    protected override void OnCreate()
    {
        combinations = [.. combinations.OrderBy(static combination => combination.priority)];
        var outer = slotContetInfos.FindAll(static info => info.type != ObjectTypeOnField.None && info.conflicts.Count == 0);
        foreach (var info in outer)
            info.conflicts = outer.ConvertAll(static other => other.type);
        RenewTopics();
        Targets.main.Reset();
    }

    /// <summary>Time since the level's start, in ticks of 100 nanoseconds.</summary>
    public long GetCurrentSessionTime() => TimeSpan.FromSeconds(Clock.NowExact - _startedAt).Ticks;

    /// <summary>Makes everything ready for a new level. Statics that a level leaves behind are cleared here and nowhere else.</summary>
    public static void Reset() => main.Clear();

    void Clear()
    {
        RenewTopics();
        eventCount = matchCount = lastSwapMatchCount = lastMovementId = swapEvent = score = lastExplode = 0;
        isPlaying = false;
        var limit = LevelProfileUtils.Current?.limit ?? 0;
        MovesCount = limit;
        CurrentMoveNumber = 0;
        UIWords.main.FireEvent(UIWords.Keys.CurrentMoves, MovesCount);
        timeLeft = limit;
        reachingTheTarget = reachedTheTarget = outOfLimit = targetRoutineIsOver = isCredited = false;
        Targets.main.Reset();
        holders = Holder.None;
        State = SessionState.Disabled;
        objectFlyingCount = 0;
        CurrentReward.Reset();
        SUBoosterBase.ClearUsedBoosters();
        purchasedBoosters.Clear();
        MUBoosterCheshire.NextMask = "";
        bonusBoosterCreation = false;
        Hint.ResetHint();
        _skipAnimation = false;

        foreach (var mechanic in BoardMechanics.All)
            mechanic.Reset?.Invoke();
        Chip.busyList.Clear();

        swaping = false;        // a restart may have cut one short
        _lastHitSlot = null;
    }

    /// <summary>Starts play on the fields that have been built.</summary>
    public void StartSession(FieldTarget sessionTypes, Limitation limitationType)
    {
        var level = _profile = LevelProfileUtils.Current!;
        State = SessionState.Starting;
        StopRoutines();
        isPlaying = true;
        _startedAt = Clock.NowExact;
        MechanicsAssistant.main.analytics.StartLevelEvent();
        var player = ProfileAssistant.main.local_profile;
        player.GetInventory("gold").Sink = 0;
        player.GetLevel(level.levelID).attemptsCount++;     // taken back when the level is left without a move

        Targets.main.Initializate(sessionTypes);
        if (limitationType == Limitation.Time)
            StartRoutine(limits.TimeRoutine());
        else if (limitationType == Limitation.Moves)
            StartRoutine(limits.MovesRoutine());
        foreach (var item in level.targetsCount)
            if (item.name != "WaterDrop")
                countOfEachTargetCount[item.name] = new(item.count);
        StartRoutine(TargetSession(IsEverythingReached, () => _failed));

        if (!IsThereAnyMoves())
            foreach (var chip in Reshuffle())
                chip.Object.LocalPosition = Vector3.Zero;
        if ((sessionTypes & FieldTarget.Duel) != 0)
            StartRoutine(DuelModeAI());

        StartRoutine(AntiFreezeRoutine());
        StartRoutine(BaseSession());
        StartRoutine(ShowingHintRoutine());
        StartRoutine(ShowingBoosterHintRoutine());
        StartRoutine(reshuffling.WatchRoutine());
        StartRoutine(FindingSolutionsRoutine());
        StartRoutine(AfterSwapRoutine());
        foreach (var mechanic in BoardMechanics.All)
            if (mechanic.Routine is { } routine)
                StartRoutine(routine());
    }

    /// <summary>A piece that hangs would stop the whole level: after a while all busy pieces are taken away.</summary>
    IEnumerator AntiFreezeRoutine()
    {
        while (true)
        {
            while (Chip.busyList.Count == 0)
                yield return null;
            var (since, events, first) = (Clock.NowExact, eventCount, Chip.busyList[0]);
            while (eventCount == events && Chip.busyList.Count > 0 && Chip.busyList[0] == first && Clock.NowExact - since < FreezeTime)
                yield return null;
            if (Clock.NowExact - since < FreezeTime || eventCount != events || Chip.busyList.Count == 0 || Chip.busyList[0] != first)
                continue;
            foreach (var chip in Chip.busyList.ToArray())
                if (chip.Exists())
                {
                    chip.ParentRemove();
                    chip.Object.DestroyNow();
                }
            swaping = false;
            Chip.busyList.Clear();
            Log.Info("Antifreeze! ;-)");
        }
    }
}
