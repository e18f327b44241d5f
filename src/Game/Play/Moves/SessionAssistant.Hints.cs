namespace Lirra.Game;

// Help for a player who hesitates: a move that flashes, the booster's button, the way in which things fall.
public sealed partial class SessionAssistant
{
    const int FewMoves = 4;

    public void ShowCustomHint(Move move) => Hint.ForceShow(move);

    bool IsEnding => reachedTheTarget || outOfLimit;

    public IEnumerator ShowingHintRoutine()
    {
        Hint.SetDelay(LocationsAssistant.main.OrNone()?.GetCurrentLocationInfo()?.matchHintDelay ?? 5);
        yield return Wait.Seconds(1);
        while (!IsEnding)
        {
            for (var isFree = false; !isFree && !IsEnding;)
            {
                isFree = isPlaying && interaction;
                yield return null;
            }
            if (IsEnding)
                continue;
            if (!CanIWait() || !interaction || State != SessionState.Interaction)
                Hint.ResetHint();
            else if (ControlAssistant.main.InputEnabled)
                Hint.Tick(Clock.Delta);
        }
        Hint.ResetHint();
    }

    /// <summary>With few moves left the booster's button asks for attention, once after each change of the board.</summary>
    public IEnumerator ShowingBoosterHintRoutine()
    {
        var hintOrder = 0;
        while (!CanIWait() || !interaction || State != SessionState.Interaction)
            yield return null;
        var enabled = ProfileAssistant.main.local_profile.CurrentLevel >= (InventoryObject.Find("cheshire")?.minLevelNumber ?? 0);
        while (!IsEnding)
        {
            while (!isPlaying)
                yield return null;
            yield return Utils.WaitFor(IsHelpWelcome, 1);
            if (hintOrder >= eventCount || IsEnding)
                continue;
            hintOrder = eventCount;
            AnimationAssistant.PlayBootserButtonAnimation();
        }

        bool IsHelpWelcome()
        {
            var rests = CanIWait();
            if (MovesCount == 0 || (!rests || MovesCount >= FewMoves) && !IBoosterLogic.current.Exists())
                AnimationAssistant.StopBoosterButtonAnimation();
            return rests && MovesCount < FewMoves && enabled;
        }
    }

    /// <summary>Shows again and again which way the pieces fall, on levels that ask for it.</summary>
    public IEnumerator ShowingGravityRoutine()
    {
        while (!CanIWait() || !interaction)
            yield return null;
        var delay = ProjectParameters.main.gravityAnimationDelay;
        while (!IsEnding)
        {
            while (!isPlaying)
                yield return null;
            if (!IsEnding)
                GravityAnimation.StartAnimation();
            yield return Utils.WaitFor(CanIWait, delay);
        }
    }

    /// <summary>
    /// The best mix of special pieces; without one the move that earns the best special piece, then the worthiest. In a duel only moves
    /// that spread the player's jam are any good, and jam goes before special pieces.
    /// </summary>
    public Move? GetBestMove()
    {
        var isDuel = IsTargetActive(FieldTarget.Duel);
        return MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: true)
            .OrderByDescending(move => isDuel && Duel.CountGain(move) < 0 ? -1 : GetMixHintPriority(move))
            .ThenBy(move => isDuel ? -Duel.CountGain(move) : GetSolutionPriorityByCombination(move.solution))
            .ThenByDescending(static move => move.potencial)
            .FirstOrDefault();
    }

    /// <summary>The larger, the better a mix of two special pieces; 0 for any other move.</summary>
    public int GetMixHintPriority(Move move)
    {
        if (move.InSinglePlace || move.from is not { } from || move.to is not { } to
            || Slot.GetSlot(from)?.chip is not { } one || Slot.GetSlot(to)?.chip is not { } other
            || Mix.FindMix(KindOf(one), KindOf(other)) is not { } mix)
            return 0;
        for (var rank = 0; rank < mixesByWorth.Length; rank++)
            if (mixesByWorth[rank] == mix.pair)
                return int.MaxValue - rank;
        if (mix.pair.a == "CrossBomb" || mix.pair.b == "CrossBomb")
            return int.MaxValue - mixesByWorth.Length;
        Log.Warning("Add mix hint priority in SessionAssistant.GetMixHintPriority");
        return 0;

        // One that can't turn is worth the same.
        static string KindOf(Chip chip) => chip.chipType is "HLineBomb" or "VLineBomb" ? "CrossBomb" : chip.chipType;
    }

    static readonly Pair[] mixesByWorth =
    [
        new("ColorBomb", "ColorBomb"), new("ColorBomb", "Ladybird"), new("ColorBomb", "SimpleBomb"), new("ColorBomb", "CrossBomb"),
        new("SimpleBomb", "SimpleBomb"), new("SimpleBomb", "CrossBomb"),
        new("Ladybird", "SimpleBomb"), new("Ladybird", "CrossBomb"), new("Ladybird", "Ladybird"),
    ];

    /// <summary>The plain colour of which the field holds most.</summary>
    public int GetMostFrequentSimpleChipColour()
    {
        var field = FieldAssistant.main.currentField!;
        var counts = new int[field.colorCount];
        var firstMet = new List<int>();
        foreach (var chip in field.folder!.GetAllBelow<Chip>())
            if (chip is { destroying: false, slot.visible: true } && chip.id >= 0 && chip.id < counts.Length && counts[chip.id]++ == 0)
                firstMet.Add(chip.id);
        return firstMet.Count == 0 ? 0 : firstMet.MaxBy(color => counts[color]);
    }
}
