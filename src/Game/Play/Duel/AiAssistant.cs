namespace Lirra.Game;

/// <summary>The opponent of duel levels: whose turn it is, how much jam each side has, and which move she chooses.</summary>
public sealed class AiAssistant : AssistantSingleton<AiAssistant>
{
    /// <summary>What a point of the duel's own rating weighs against what a move is worth otherwise.</summary>
    const int DuelWeight = 1000;

    /// <summary>The weakest opponent takes any move but the worst of them: this share of the list, counted from the best.</summary>
    const float WidestChoice = .7f;

    /// <summary>Slots that carry the player's jam and the opponent's.</summary>
    [NotAuthored] public int jamAcount, jamBcount;

    [NotAuthored] public bool playerTurn = true;

    public enum BotType
    {
        Noob = 0,
        Normal = 1,
        Profi = 2,
        ExtraProfi = 3,
    }

    /// <param name="ai_difficult">0 for the weakest play, 1 for the best</param>
    public Move? FindSmartMove(float ai_difficult)
    {
        var moves = MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: true);
        if (moves.Count == 0)
            return null;
        if (SessionAssistant.main.IsTargetActive(FieldTarget.Duel))
            DuelFinder(moves);
        var ranked = moves.OrderBy(static move => move.potencial).ToList();
        var spread = WidestChoice * (1 - Math.Clamp(ai_difficult, 0, 1));
        return ranked[(int)MathF.Round((1 - spread + spread * Dice.Value) * (ranked.Count - 1))];
    }

    /// <summary>Her own jam spreads over what she clears: best where the player's lies. A move in the player's jam alone spreads nothing.</summary>
    public void DuelFinder(List<Move> moves)
    {
        foreach (var move in moves)
        {
            move.AnalizSwap();
            var area = FindArea(move);
            var own = area.Count(static slot => Jam.GetType(slot) == Jam.Opponent);
            var players = area.Count(static slot => Jam.GetType(slot) == Jam.Player);
            move.UnAnalizSwap();
            var score = own > 0 ? area.Count + players - own + 1 : players > 0 ? players - own - area.Count - 1 : 0;
            move.potencial += DuelWeight * score;
        }
    }

    /// <summary>The slots that the tried move would hit, as far as they decide about jam.</summary>
    List<Slot> FindArea(Move move)
    {
        var (first, second) = (GetChipBooster(move.from), GetChipBooster(move.to));
        if (first != null && (Jam.GetType(first.slot) == Jam.Opponent || move.solution!.jamType == Jam.Opponent))
            return first.GetDangeredArea([], CrushingType.Crushing);
        if (second != null && Jam.GetType(second.slot) == Jam.Opponent)
            return second.GetDangeredArea([], CrushingType.Crushing);
        return [.. move.solution!.chips.Select(static chip => chip.slot).OfType<Slot>()];
    }

    /// <summary>The special piece at a place, if one is there.</summary>
    public Chip? GetChipBooster(int2? coord) => coord is { } at && Slot.GetSlot(at)?.chip is { } chip && chip.IsBooster() ? chip : null;
}
