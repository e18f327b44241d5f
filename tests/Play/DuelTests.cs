/*
 * Plays duels on small boards where jam lies under some pieces, and checks how the opponent values
 * her moves, how turns pass between her and the player, and how the jam of both is counted. Duel
 * writes and starts the level and returns when the player can act. Tests of her judgement then set
 * playerTurn to false themselves and ask her for moves, while the longer ones let a Bot play
 * through PlayOn. "Jam A" is the player's and "Jam B" hers.
 */
namespace Lirra.Tests.Play;

/// <summary>Levels against an opponent who answers each move.</summary>
public class DuelTests : LevelTest
{
    static AiAssistant Opponent => AiAssistant.main;

    /// <param name="plan">capital letters lie in Corva's jam, those of the second row of the keyboard in the player's</param>
    static void Duel(string[] plan, int enough, int limit = 30, float strength = 1)
    {
        const string Colors = "rgby";
        // The index in Colors is the colour's number, so colour 0 is R in her jam and 1 in the
        // player's; small letters need no entry and carry no jam.
        var legend = string.Join(", ", Colors.SelectMany((letter, color) => new[] { (char.ToUpper(letter), "Jam B"), ("1234"[color], "Jam A") }
            .Select(one => $$""" "{{one.Item1}}": { "jam": "{{one.Item2}}", "chipData": { "type": "SimpleChip", "color": {{color}} } } """)));
        Start(LevelFile.Read($$"""
            { "levelID": "test", "targets": "Duel", "duelWinJamsCount": {{enough}}, "ai_difficult": {{strength}}, "limit": {{limit}},
              "fields": [ { "colorCount": 4, "plan": [ {{string.Join(", ", plan.Select(row => $"\"{row}\""))}} ], "legend": { {{legend}} } } ] }
            """, "test"));
        Until(() => Bot.CanAct);
    }

    /// <summary>
    /// Two rows of seven in her jam and two in the player's: 14 slots each, the counts that a fresh
    /// board must show.
    /// </summary>
    static readonly string[] Even = ["vvvvvvv", "RGBYRGB", "BYRGBYR", "rgbyrgb", "byrgbyr", "1234123", "3412341"];

    /// <summary>
    /// The second number is the rank that her choice must reach among all moves, from 0 for the
    /// worst to 1 for the best. With 11 moves, .3 means index 3 in rising order.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(0, .3f)]
    public void AStrongOpponentTakesTheBestMoveAndAWeakOneNoneOfTheWorst(float strength, float least)
    {
        Duel(Even, 40);
        Opponent.playerTurn = false;
        var worths = MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: true);
        // Changes the worth of the moves in the list itself, so the ranking has to be made after
        // it.
        Opponent.DuelFinder(worths);
        var ranked = worths.Select(static move => move.potencial).Order().ToList();
        Assert.True(ranked.Count > 5);
        // Her choice may differ from call to call, so one good move would prove little.
        for (var i = 0; i < 50; i++)
            Assert.True(Opponent.FindSmartMove(strength)!.potencial >= ranked[(int)MathF.Round(least * (ranked.Count - 1), MidpointRounding.ToEven)]);
    }

    /// <summary>
    /// In the second case g and r change places at x = 2 and 3, which lines up 1, r, r: the
    /// player's jam is touched and none of hers, and the move loses worth. In the third a plain r
    /// stands for the 1, no jam is touched, and the worth stays.
    /// </summary>
    [Theory]
    [InlineData("ygrb|RRg1", 4, 4000)]          // two slots of hers, one of the player's, of four
    [InlineData("Y2bb|1rgr", 3, -3000)]         // it would spread nothing
    [InlineData("Y2bb|rrgr", 3, 0)]
    public void SheSpreadsHerOwnJamRatherThanThePlayers(string rows, int pieces, int expected)
    {
        Duel(rows.Split('|'), 9);
        Opponent.playerTurn = false;
        // Single also makes sure that the board offers just one move of that size.
        var move = MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: true).Single(move => move.solution!.count == pieces);
        // Kept beforehand, because DuelFinder alters the move in place.
        var plain = move.potencial;
        Opponent.DuelFinder([move]);
        Assert.Equal(expected, move.potencial - plain);
    }

    /// <summary>Four in a row and three of the same kind lie ready beside it, and neither touches jam.</summary>
    [Fact]
    public void TheHintSpreadsThePlayersJam()
    {
        // At x = 5 the b comes down between 3 and b, and the 3 lies in the player's jam. The
        // tempting four are made at x = 2, where r drops into the row of r, r, r.
        Duel(["ygrbgbY", "rrgr3yb"], 14);
        var hint = Session.GetBestMove()!;
        Assert.Equal((5, 5), (hint.from!.Value.x, hint.to!.Value.x));
    }

    [Fact]
    public void WhatIsTakenAlongLandsInThePlayersJam()
    {
        Player["colorbomb"] = 1;
        // Both the stock and the bag are filled before the start, as the boosters are laid on the
        // board when the level begins.
        SUBoosterBase.bag.Add("colorbomb");
        Duel(Even, 43);
        Until(static () => Slot.all.Values.Any(static slot => slot is { chip.chipType: "ColorBomb", jam.type: "Jam A" }), 1);
    }

    [Fact]
    public void HerLadybirdsBringNoFriends()
    {
        Duel(Even, 40);
        // Set after the start; giving her the turn must put the number aside, and giving it back
        // must restore it.
        Ladybird.ladyReplicates = 1;
        Opponent.playerTurn = false;
        Assert.Equal(0, Ladybird.ladyReplicates);
        Opponent.playerTurn = true;
        Assert.Equal(1, Ladybird.ladyReplicates);
    }

    /// <summary>The board that is taken away for it goes a little later.</summary>
    [Fact]
    public void ANewTryCountsItsOwnJam()
    {
        Duel(Even, 40);
        // Covers the old board, so that any of its jam still counted in the new try would upset
        // the 14 to 14.
        Jam.JamAll(Jam.Player);
        Duel(Even, 40);
        Assert.Equal((14, 14), (Opponent.jamAcount, Opponent.jamBcount));
    }

    /// <summary>Two colour bombs are worth nearly the largest int already.</summary>
    [Fact]
    public void TheBestPairKeepsItsRankInADuel()
    {
        Duel(Even, 40);
        // The two bombs lie side by side, so swapping them is a move. A bonus added to a worth
        // near the largest int could wrap round to a negative one and put the best move last.
        foreach (var x in new[] { 2, 3 })
            FieldAssistant.main.currentField!.AddPowerup(new(x, 4), "ColorBomb");
        Frames(30);
        Opponent.playerTurn = false;
        var best = Opponent.FindSmartMove(1)!;
        Assert.Equal(("ColorBomb", "ColorBomb"), (Slot.GetSlot(best.from!.Value)!.chip!.chipType, Slot.GetSlot(best.to!.Value)!.chip!.chipType));
    }

    static void PlayOn(Func<bool> isEnough)
    {
        var bot = new Bot();
        // Gives up after 27000 frames. The condition is asked before every frame and once more at
        // the end, so it has to bear being asked again.
        for (var frame = 0; frame < 30 * 900 && !isEnough(); frame++, Frames(1))
            Assert.True(bot.Act(), $"nothing to do after {bot.Moves} moves");
        Assert.True(isEnough());
    }

    [Theory]
    [InlineData(.1f, 20)]
    [InlineData(1, 12)]
    public void BothSidesPlayADuelToItsEnd(float strength, int limit)
    {
        Duel(Even, 30, limit, strength);
        var turns = new HashSet<bool>();
        PlayOn(() =>
        {
            turns.Add(Opponent.playerTurn);
            // Checked in every frame: the board never takes input while it is her turn.
            Assert.False(Session.interaction && !Opponent.playerTurn);
            return Session.targetRoutineIsOver || UIAssistant.main.IsPageVisible(PageType.NoMoreMoves);
        });
        Assert.Equal(2, turns.Count);
        // swapEvent counts the swaps of both sides and CurrentMoveNumber the player's moves, so a
        // surplus shows that she has moved too.
        Assert.True(Session.swapEvent > Session.CurrentMoveNumber);
        // The running counts must agree with a fresh count over the slots.
        Assert.Equal((Slot.all.Values.Count(static slot => slot.jam?.type == "Jam A"), Slot.all.Values.Count(static slot => slot.jam?.type == "Jam B")),
            (Opponent.jamAcount, Opponent.jamBcount));
        // The two masks are read one after the other, so a slot drawn in both gives a joined name
        // and fails.
        Assert.All(Slot.all.Values, static slot => Assert.Equal(slot.jam?.type ?? "", Drawn("JamAMask", slot) + Drawn("JamBMask", slot)));

        static string Drawn(string mask, Slot slot)
            => !FieldAssistant.main.currentField!.GetOrCreateMaskForField(mask)!.maskSlicer.IsTileVisible(slot.x, slot.y) ? "" : mask == "JamAMask" ? "Jam A" : "Jam B";
    }

    [Fact]
    public void TheLastMoveWinsADuelToo()
    {
        Duel(Even, 30);
        Session.MovesCount = 0;
        // 31 slots are one more than the 30 needed, and the target must count although no move is
        // left.
        foreach (var slot in Slot.all.Values.Take(31))
            Jam.JamIt(slot, Jam.Player);
        Assert.True(Session.IsTargetReached(FieldTarget.Duel, out _));
    }

    [Fact]
    public void ALostDuelIsWrittenDownAsLost()
    {
        Duel(Even, 30);
        foreach (var slot in Slot.all.Values.Take(31))
            Jam.JamIt(slot, "Jam B");
        PlayOn(static () => Session.targetRoutineIsOver);
        // The defeat may show as one of two pages or only in the player's record, so any of them
        // ends the wait.
        Until(static () => UIAssistant.main.IsPageVisible(PageType.YouLose) || UIAssistant.main.IsPageVisible(PageType.BrokenHeart) || Player.GetLevel("test").loses > 0);
        Assert.Equal((SessionAssistant.SessionState.Finished, false), (Session.State, Session.reachedTheTarget));
    }

    /// <summary>After the player's move nothing is left to be moved: she passes, and the board is mixed for the player.</summary>
    /// <summary>With her board all her jam goes too, which is no reason to cover it.</summary>
    [Fact]
    public void ABoardThatHasBeenTakenAwayIsNotWon()
    {
        Duel(Even, 40);
        FieldAssistant.main.RemoveField();
        Opponent.jamBcount = 0;
        // Her count is set to nothing as if it had gone with the board; the check is then called
        // for its effect on the player's count, not for its answer.
        var jam = Opponent.jamAcount;
        Session.IsTargetReached(FieldTarget.Duel, out _);
        Assert.Equal(jam, Opponent.jamAcount);
    }

    [Fact]
    public void AnOpponentWithoutAMovePasses()
    {
        // The only move brings r down at x = 2 to make three. What is left, three yellows with two
        // of them in the last column, one b and one g, offers no other.
        Duel(["YbrY", "rrg4"], 15);
        Until(static () => Bot.CanAct);
        Session.MoveByPlayer(MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: false).Single(), onlyForMatching: false, byAI: false);
        Until(static () => Session.CurrentMoveNumber == 1);
        // Her turn must be seen to begin, or the next wait would be met by the player's own.
        // swapEvent still at 1 then shows that she passed without a swap.
        Until(static () => !Session.interaction);
        Until(static () => Session.interaction && Opponent.playerTurn);
        Assert.Equal(1, Session.swapEvent);
        Until(static () => UIAssistant.main.IsPageVisible(PageType.TapeReshuffle));
    }

    [Fact]
    public void OnlyThePlayerIsPraised()
    {
        Player.CurrentLevel = 20;
        Duel(Even, 40);
        var bot = new Bot();
        for (var frame = 0; Opponent.playerTurn && frame < 600; frame++, Frames(1))
            bot.Act();
        Assert.False(Opponent.playerTurn || ComboFeedback.IsAnimating);
        // In the test below the same 20 matches bring praise on the player's move; in her turn
        // they must bring none for 120 frames.
        Session.matchCount += 20;
        for (var frame = 0; frame < 120; frame++, Frames(1))
            Assert.False(ComboFeedback.IsAnimating);
    }

    [Fact]
    public void SheMovesWhenThePlayerHasBeenPraised()
    {
        Player.CurrentLevel = 20;
        Duel(Even, 40);
        Session.MoveByPlayer(Session.GetBestMove()!, onlyForMatching: false, byAI: false);
        Until(static () => Session.swapEvent == 1);
        Frames(3);
        Session.matchCount += 20;
        // The loop's first part waits for the praise to begin. As long as it lasts she may not
        // swap, and her move, the second swapEvent, has to follow it.
        for (Until(static () => ComboFeedback.IsAnimating); ComboFeedback.IsAnimating; Frames(1))
            Assert.Equal((1, false), (Session.swapEvent, Session.swaping));
        Until(static () => Session.swapEvent == 2);
    }

    [Fact]
    public void TheBalanceFollowsBothSides()
    {
        Duel(Even, 40);
        LevelProfileUtils.Current!.duelWinJamsCount = 10;
        var panel = SceneUtils.FindObject("Field/Duel", includeInactive: false)!.Get<DuelTargetPanel>()!;
        panel.OnJamACount("5");
        panel.OnJamBCount("0");
        // Of 10 slots the player still lacks 5 and she lacks 10; the bar shows her lack as a share
        // of both, 10 / (5 + 10).
        Assert.Equal(10 / 15f, panel.FillAmount, 3);
    }
}
