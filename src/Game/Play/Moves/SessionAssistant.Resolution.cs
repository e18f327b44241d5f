namespace Lirra.Game;

// Matches become crushes, points and new special pieces; what falls afterwards matches again.
public sealed partial class SessionAssistant
{
    const int Unranked = 0x3FFFFFFF;

    Slot? _lastHitSlot;

    /// <summary>Resolves the matches of every move, once the movement number has grown.</summary>
    public IEnumerator FindingSolutionsRoutine()
    {
        var id = 0;
        while (true)
        {
            while (!isPlaying)
                yield return null;
            yield return Utils.WaitFor(() => id < lastMovementId && eventCount > 1, 0);
            swaps.Release();
            id = lastMovementId;
            var found = MatchAnalizator.FindSolutions();
            if (found.Count > 0)
                matchCount += MatchSolutions(found);
        }
    }

    /// <summary>Clears the matches that share no piece, the most important first.</summary>
    /// <returns>how many were resolved</returns>
    public int MatchSolutions(List<Solution> solutions)
    {
        if (!isPlaying)
            return 0;
        var count = 0;
        foreach (var solution in Select(solutions))
        {
            EventCounter();
            var jam = solution.FindJam();
            if (!solution.chips.TrueForAll(static chip => chip.IsMatchable(andNotBusy: true)))
                return count;
            if (solution.chipColorId != Chip.boosterId)
                AudioAssistant.main.Shot("Matching", lastSwapMatchCount);
            Crush(solution, jam);
            lastSwapMatchCount++;
            count++;
            if (solution.chipColorId is >= 0 and <= 5)
                CreateSpecialPiece(solution);
        }
        return count;
    }

    /// <summary>Takes solutions by rank, then worth, as long as none of their pieces is taken.</summary>
    List<Solution> Select(List<Solution> solutions)
    {
        var ranked = solutions.ConvertAll(solution => (Solution: solution, Rank: GetSolutionPriorityByCombination(solution)));
        var taken = new HashSet<Chip>();
        var selected = new List<Solution>();
        foreach (var (solution, _) in ranked.OrderBy(static one => one.Rank).ThenByDescending(static one => one.Solution.potential))
        {
            if (!solution.chips.TrueForAll(chip => chip.slot != null && !taken.Contains(chip)))
                continue;
            var id = Solution.NextId();
            foreach (var chip in solution.chips)
            {
                chip.belongsToSolutionId = id;
                taken.Add(chip);
            }
            selected.Add(solution);
        }
        return selected;
    }

    void Crush(Solution solution, string jam)
    {
        foreach (var chip in solution.chips)
        {
            if (chip.id != solution.chipColorId && !chip.IsUniversalColor() || chip.slot is not { } slot)
                continue;
            if (!chip.IsBooster())
                chip.colorMatch = true;
            SetScore(MathF.Pow(2, solution.count - 3) / solution.count);
            if (!slot.holder.IsBlocked(withDestroying: false) && (chip.IsColored() || chip.IsUncolored()))
                slot.CrushAround(chip.belongsToSolutionId, matching: true);
            slot.Crush(chip.belongsToSolutionId, jam, "");
        }
    }

    /// <summary>A large match leaves a special piece where its most recently moved piece stood; the others fly into it.</summary>
    void CreateSpecialPiece(Solution solution)
    {
        var byRecency = solution.chips.OrderByDescending(static chip => chip.movementID).ToList();
        foreach (var combination in combinations)
        {
            if (!solution.IsCombination(combination))
                continue;
            var place = byRecency.Find(static chip => chip.destroying && chip.logic.CanBeReplacedByBooster() && chip.slot != null);
            if (place == null)
                continue;
            var newcomer = FieldAssistant.main.currentField!.GetNewBooster(place.slot!.coord, combination.chip, place.Object.Position, solution.chipColorId);
            if (newcomer == null)
                return;
            AnimationAssistant.main.PlayEffect("AddBooster", newcomer.Object.Position);
            foreach (var chip in solution.chips)
                if (chip.destroying)
                    chip.SetCollapseTarget(newcomer);
            newcomer.SetCollapseTarget(null);
            newcomer.bornAfterSolutionId = Solution.MaxId;
            // A win is paid in full before its show begins: who skips the show loses nothing.
            newcomer.extraReward = 0;
            return;
        }
    }

    /// <summary>Smaller comes first: matches that earn a special piece in the order of the catalogue, then the rest by size.</summary>
    public int GetSolutionPriorityByCombination(Solution? solution)
    {
        if (solution == null)
            return Unranked;
        if (solution.count > 3)
            for (var i = 0; i < combinations.Count; i++)
                if (solution.IsCombination(combinations[i]))
                    return i + 1;
        return Unranked - solution.count;
    }

    public void AddSolution(Solution s) => solutions.Add(s);

    /// <param name="s">units of score; ten points each</param>
    public void SetScore(float s) => score += (int)MathF.Round(scoreC * s);

    /// <summary>The number for a piece that moves now; larger is later.</summary>
    public int GetMovementID() => ++lastMovementId;

    /// <summary>What is left of the level's moves or time, 0 to 1.</summary>
    public float GetResource() => _profile?.limitation switch
    {
        Limitation.Time => timeLeft / _profile.limit,
        Limitation.Moves => (float)MovesCount / _profile.limit,
        _ => 1,
    };

    /// <summary>A falling piece has landed.</summary>
    public void OnChipHitted(Chip chip)
    {
        if (chip.slot is not { } slot)
            return;
        _lastHitSlot = slot;
        StartRoutine(FallSlotAnalizRoutine(slot));
    }

    /// <summary>Looks for a match where a piece has landed; again after each further landing while others of it still move.</summary>
    public IEnumerator FallSlotAnalizRoutine(Slot slot)
    {
        var hit = slot;
        while (slot.Exists() && Slot.GetSlot(slot.coord) == slot)       // play may have gone on to another field
        {
            var found = MatchAnalizator.FindFallSolutions(slot, out var waiting);
            if (found.Count > 0)
                matchCount += MatchSolutions(found);
            if (!waiting)
                yield break;
            while (hit == _lastHitSlot)
                yield return null;
            hit = _lastHitSlot!;
        }
    }

    /// <summary>How many pieces match where a piece has just been moved. Those that do are marked: special ones then go off.</summary>
    /// <param name="chipB">the other piece of the swap</param>
    public int CountSolutionOfMatching(Slot slotA, Chip chipB)
    {
        if (slotA.chip is not { } moved)
            return 0;
        if (moved.IsBooster() && !blackMixes.Exists(mix => mix.Compare(moved.chipType, chipB.chipType)))
        {
            Mark();
            return MatchAnalizator.MatchAnaliz(slotA) != null ? 1 : 0;
        }
        return Count(MatchAnalizator.MatchAnaliz(slotA)) + Count(MatchAnalizator.MatchSquareAnaliz(slotA));

        int Count(Solution? found)
        {
            if (found == null)
                return 0;
            if (found.chips.Contains(moved))
                Mark();
            return found.count;
        }

        void Mark()
        {
            moved.swapInfo.swapFrom = chipB.slot;
            moved.swapInfo.anotherChip.SetChip(chipB);
        }
    }
}
