/*
 * Plays the boosters through the interface: taps, keys and frame steps go in, and the tests read
 * back the page, the pieces on the board and the counts in the profile. Own puts the player on the
 * map with a known stock; then OpenStartWindow and Play, or StartLevel alone, lead to a board that
 * can be played. A booster may be charged only once it has worked, so many tests interrupt it
 * halfway and expect the stock unchanged. The bag, the current level and the flags of a running
 * booster are static, so they can outlive a level.
 */
using Lirra.Tests.Journeys;
using Lirra.Tests.Play;

namespace Lirra.Tests.Boosters;

/// <summary>Boosters as a player meets them: before a level, in it, and when their time is over.</summary>
public class BoosterTests : GameTest
{
    static SessionAssistant Session => SessionAssistant.main;

    /// <summary>The map, for a player who has come so far and owns three of each.</summary>
    static void Own(int level = 20, int count = 3)
    {
        StartOnMap();
        Profile.CurrentLevel = level;
        Profile["life"] = 5;
        // Later sums start from these 5000 gold: cats cost 900 and leave 4100, bombs cost 450 and
        // leave 4550, more time costs 500 and leaves 4500.
        Profile["gold"] = 5000;
        foreach (var id in new[] { "cheshire", "shaker", "bomb", "colorbomb", "doublebird" })
            Profile[id] = count;
    }

    static void OpenStartWindow(int level = 20)
    {
        LevelProfileUtils.SetCurrent(level);
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);
        WaitForPage(PageType.LevelStartPopup);
        Frames(10);
    }

    static void Play()
    {
        Tap("Play");
        WaitUntil(() => Bot.CanAct, "the board can be played", 60);
    }

    static int Count(string kind) => Slot.all.Values.Count(slot => slot.chip?.chipType == kind);

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void ChosenBoostersLieOnTheBoardAndAreChargedOnce(int width, int height)
    {
        Screen.Set(width, height);
        Own();
        OpenStartWindow();
        Tap("SUBoosterBomb");
        Tap("SUBoosterColorBomb");
        Tap("SUBoosterDoublebird");
        TakePicture("boosters-start");
        // The bag keeps the order of the taps. Payment is checked only after the boosters have
        // landed: by then each stock is down from 3 to 2 and the bag is empty.
        Assert.Equal(["bomb", "colorbomb", "doublebird"], SUBoosterBase.bag);
        Tap("Play");
        WaitUntil(() => Session.State == SessionAssistant.SessionState.Interaction, "the board opens", 60);
        for (var i = 0; i < 6; i++)
        {
            Frames(5);
            TakePicture($"boosters-land-{i}");
        }
        Frames(40);
        Assert.True(Count("SimpleBomb") > 0 && Count("ColorBomb") > 0);
        Assert.Equal(1, Ladybird.ladyReplicates);
        Assert.Equal((2, 2, 2), (Profile["bomb"], Profile["colorbomb"], Profile["doublebird"]));
        Assert.Empty(SUBoosterBase.bag);
        TakePicture("boosters-board");
        UIAssistant.main.ShowPage(PageType.GiveUp);
        WaitForPage(PageType.GiveUp);
        Assert.Equal("give_up_boosters", SceneUtils.FindObject("GiveUp/Frame/Message", includeInactive: false)!.Get<DinaLabel>()!.key);
        TakePicture("boosters-spent");
    }

    /// <summary>Whoever is quick matches before the last booster has landed.</summary>
    [Fact]
    public void WhatFallsInBesideANewBombHasTheLevelsColors()
    {
        Own();
        LevelProfileUtils.SetCustomCurrent(LevelFile.Read("""
            { "levelID": "test", "targets": "Endless", "limit": 20, "fields": [ { "colorCount": 3, "plan": [ "vvvvvvvvv", "........." ] } ] }
            """, "test"));
        FieldAssistant.main.StartLevel();
        WaitUntil(() => Bot.CanAct, "the board can be played", 60);
        InventoryObject.Find("bomb")!.Object.Copy();
        WaitUntil(() => Count("SimpleBomb") > 0, "the bomb lands", 2);
        // Clearing every slot, the bomb's too, makes the generators in the top row refill the
        // board. With three colors the ids run from 0 to 2, so a greater id would be a color that
        // the level doesn't have.
        foreach (var slot in Slot.all.Values)
            slot.chip!.Object.Destroy();
        Frames(60);
        Assert.DoesNotContain(Slot.all.Values, static slot => slot.chip!.id > 2);
    }

    /// <summary>Begins a level at once, without its window.</summary>
    static void StartLevel(int level = 20)
    {
        LevelProfileUtils.SetCurrent(level);
        FieldAssistant.main.StartLevel();
        WaitUntil(() => Bot.CanAct, "the board can be played", 60);
        Frames(10);
    }

    /// <summary>After a move, without any more.</summary>
    static void Lose()
    {
        // Turns down the offer of more moves and then confirms leaving. It returns before the next
        // page is there: that may be the reminder of a bomb or the loss itself, and the caller
        // waits for the one it expects.
        Session.CurrentMoveNumber = 1;
        Session.MovesCount = 0;
        WaitForPage(PageType.NoMoreMoves);
        Tap("CloseButton");
        WaitForPage(PageType.GiveUp);
        Tap("GiveUp/Frame/Leave");
    }

    static Slot Find(bool isHigh, bool isRight)
    {
        var wanted = Slot.all.Values.Where(static slot => slot is { visible: true } && slot.CanCrushObject() && slot.chip?.chipType == "SimpleChip"
            && !slot.holder.IsBlocked(withDestroying: false));
        // The score is highest in the wanted corner: for high and left it is y - x, so (1, 8) with
        // 7 beats (3, 8) with 5. Among equals the first one found wins. If no slot fits, the
        // result is null.
        return wanted.MaxBy(slot => (isHigh ? slot.coord.y : -slot.coord.y) + (isRight ? slot.coord.x : -slot.coord.x))!;
    }

    /// <summary>
    /// Converts the slot's place with the control camera at the moment of the tap, so it holds for
    /// both screen shapes and for a view that has moved.
    /// </summary>
    static void Touch(Slot slot) => Tap(ControlAssistant.main.controlCamera!.ToScreen(slot.Object.Position));

    static MUBoosterButton Cat => MUCheshireButton.main!.Get<MUBoosterButton>()!;

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void TheCatHitsTheTouchedSlot(int width, int height)
    {
        Screen.Set(width, height);
        Own(21);
        Dice.Seed(1);           // one board in thousands has no match left after his second hit, and is mixed first
        StartLevel();
        var held = 3;
        foreach (var (isHigh, isRight) in new[] { (true, true), (true, false), (false, true), (false, false) })
        {
            WaitUntil(() => Bot.CanAct, "the board rests");
            Tap("FieldBoosters/Cheshire");
            Frames(12);
            Assert.Equal((MUButtonState.Active, PageType.BoosterCheshire), (Cat.State, Page));
            TakePicture("boosters-cat-waits");
            var slot = Find(isHigh, isRight);
            // Taken before the touch: afterwards the slot may be empty or hold another piece. The
            // move count must come out the same, because his hit costs no move.
            var (piece, moves) = (slot.chip, Session.MovesCount);
            Touch(slot);
            Frames(20);
            Assert.Equal(held, Profile["cheshire"]);
            TakePicture($"boosters-cat-{(isHigh ? "top" : "bottom")}-{(isRight ? "right" : "left")}");
            WaitUntil(() => Profile["cheshire"] == held - 1, "he hits", 2);
            Assert.True(piece!.destroying || piece.IsGone);
            Assert.Equal((MUButtonState.Idle, moves), (Cat.State, Session.MovesCount));
            WaitForPage(PageType.Field);
            held--;
            // After the third corner the stock is 0, and a tap would then open the shop instead of
            // calling him. One is put back for the fourth corner, and held follows so that the
            // next checks expect 1 and then 0.
            if (held == 0)
                Profile["cheshire"] = held = 1;
        }
        Assert.Equal(["cheshire"], Session.purchasedBoosters);
    }

    [Theory]
    [InlineData("button")]
    [InlineData("beside")]
    [InlineData("escape")]
    [InlineData("level")]       // it ends while he waits
    [InlineData("mixing")]      // no match is left
    public void TheCatGoesBackUnspent(string way)
    {
        Own(21);
        StartLevel();
        Tap("FieldBoosters/Cheshire");
        Frames(20);
        Assert.NotNull(IBoosterLogic.current);
        if (way == "button")
            Tap("FieldBoosters/Cheshire");
        else if (way == "beside")
            Tap(new Vector2(20, 300));
        else if (way == "escape")
            Injected.Key(Key.Escape);
        else if (way == "level")
            Session.Quit();
        else
            RunOutOfMatches();
        Frames(30);
        Assert.Null(IBoosterLogic.current);
        Assert.Equal(3, Profile["cheshire"]);
        if (way == "level")
        {
            WaitForMap(60);
            return;
        }
        Assert.Equal((PageType.Field, MUButtonState.Idle, true), (Page, Cat.State, ControlAssistant.main.Enabled));
        var bot = new Bot();
        // Shows that the board still takes input: the bot gets up to 600 frames for two moves, and
        // at least one must have been counted.
        for (var i = 0; i < 600 && bot.Moves < 2; i++)
        {
            bot.Act();
            Frames(1);
        }
        Assert.True(Session.CurrentMoveNumber > 0);
    }

    /// <summary>It went on while he struck, and he was spent on what came in its place.</summary>
    [Theory]
    [InlineData(125)]       // ladybugs
    [InlineData(185)]       // a river
    [InlineData(185, true)]
    public void WhatTheCatStrikesAtStaysWhereItIs(int level, bool isOnItsWay = false)
    {
        Own(level);
        StartLevel(level);
        Tap("FieldBoosters/Cheshire");
        Frames(12);
        var slot = Slot.all.Values.First(static slot => slot.holder.Have<Ladybug>(withDestroying: false) || TeaRiver.IsAt(slot.coord));
        var (ladybug, piece) = (slot.holder.GetContent<Ladybug>(), slot.chip!);
        Session.swapEvent++;            // as after a move
        if (isOnItsWay)
            WaitUntil(() => TeaRiver.IsCarrying(slot), "the river flows while he waits", 1);
        Touch(slot);
        WaitUntil(() => Profile["cheshire"] == 2, "he hits", 3);
        // Where there is a ladybug, it is the one that must be hit. Without one the left side is
        // null and the piece decides.
        Assert.True(ladybug?.destroying ?? piece.destroying);
    }

    /// <summary>It has one neighbour, and grows over that as soon as the board rests.</summary>
    [Fact]
    public void NoFoamSwallowsWhatTheCatStrikesAt()
    {
        Own();
        LevelProfileUtils.SetCustomCurrent(LevelFile.Read("""
            { "levelID": "test", "targets": "Endless", "limit": 20, "fields": [ { "colorCount": 5, "plan": [ "vvvvv", ".....", "  .  ", "  c  " ],
              "legend": { "c": { "holder": { "contents": [ { "name": "Cocoa" } ] } } } } ] }
            """, "test"));
        FieldAssistant.main.StartLevel();
        WaitUntil(() => Bot.CanAct, "the board can be played", 60);
        Tap("FieldBoosters/Cheshire");
        Frames(12);
        Session.swapEvent++;            // as after a move
        // Rows are written from the top, so the cocoa in the last row lies at (2, 0) and this is
        // the one slot beside it. A total of 1 at the end means that it has not spread.
        Touch(Slot.GetSlot(2, 1)!);
        WaitUntil(() => Profile["cheshire"] == 2, "he hits", 3);
        Assert.Equal(1, Session.cocoaCountTotal);
    }

    [Fact]
    public void NoTreasureLetsFallWhatTheCatStrikesAt()
    {
        Own();
        StartLevel(46);
        var covered = Treasure.all[0].slots;
        // The slot right on top of the treasure, in the column of its first slot: if it covers (3,
        // 2) to (4, 3) and begins at x = 3, that is (3, 4). The piece there loses its support once
        // the treasure goes.
        var above = Slot.GetSlot(covered[0].x, covered.Max(static slot => slot.y) + 1)!;
        Tap("FieldBoosters/Cheshire");
        Frames(12);
        foreach (var slot in covered)
            slot.holder.GetContent<Bush>()!.FullCrush();
        var piece = above.chip!;
        Touch(above);
        WaitUntil(() => Profile["cheshire"] == 2, "he hits", 3);
        Assert.True(piece.destroying);
    }

    /// <summary>Whoever calls him as soon as the board opens would have him sweep away a bomb that was taken along.</summary>
    [Fact]
    public void NoBoosterLandsWhereTheCatStrikes()
    {
        Own();
        StartLevel();
        Tap("FieldBoosters/Cheshire");
        Frames(12);
        Touch(Find(isHigh: true, isRight: true));
        InventoryObject.Find("bomb")!.Object.Copy();
        // Checks each frame of the strike, 90 at the utmost: as long as it lasts, he is unpaid and
        // the bomb is not on the board. Only afterwards may it land.
        for (var i = 0; i < 90 && MUBoosterCheshire.IsStriking; i++, Frames(1))
            Assert.Equal((3, 0), (Profile["cheshire"], Count("SimpleBomb")));
        WaitUntil(() => Count("SimpleBomb") > 0, "the bomb lands", 5);
    }

    /// <summary>Called during the last move. The offer of more broke him off, and the river that had waited for him flowed under it.</summary>
    [Fact]
    public void NoMovesAreOfferedWhileTheCatStrikes()
    {
        Own(count: 9);
        StartLevel();
        // The touch comes 10, 20, 30, 40 and 50 frames after the moves run out, so that it falls
        // at different points of the offer's arrival.
        for (var moment = 10; moment < 60; moment += 10)
        {
            Tap("FieldBoosters/Cheshire");
            Frames(12);
            var (held, strikes) = (Profile["cheshire"], false);
            Session.MovesCount = 0;
            Frames(moment);
            Touch(Find(isHigh: true, isRight: true));
            // Watches frame by frame until the offer is there. Two outcomes are allowed: he struck
            // and one is paid, or the offer came without a strike and the stock is the same.
            for (; Page != PageType.NoMoreMoves; Frames(1))
                strikes |= MUBoosterCheshire.IsStriking;
            Assert.Equal(strikes ? held - 1 : held, Profile["cheshire"]);
            Session.AddExtraMoves(force: true);
            WaitUntil(() => Bot.CanAct, "play goes on");
        }
    }

    static void RunOutOfMatches()
    {
        // Paints a pattern without a possible match. Along a row the id grows by 1 and up a column
        // by 2, so the rows read 0 1 2 3 4, then 2 3 4 0 1, then 4 0 1 2 3. Equal ids in one line
        // are five apart, while a swap can only complete three in a line that already holds two of
        // them close together.
        foreach (var slot in Slot.all.Values)
            if (slot.chip is { chipType: "SimpleChip" } piece)
                piece.id = (slot.coord.x + 2 * slot.coord.y) % 5;
        Session.StartRoutine(Session.Shuffle(force: false));
        WaitUntil(() => Page == PageType.TapeReshuffle, "the board is mixed", 2);
        WaitUntil(() => Bot.CanAct, "it can be played again");
    }

    /// <summary>His page was still on its way, and came without him.</summary>
    [Fact]
    public void TheCatThatWasJustBoughtGoesBackToo()
    {
        Own(21, count: 0);
        StartLevel();
        Tap("FieldBoosters/Cheshire");
        WaitForPage(PageType.BuyItemM3);
        Decide("Buy");
        // Called straight after the purchase, without waiting for the cat, so the mixing meets him
        // on his way in. The three that were bought must all remain.
        RunOutOfMatches();
        Frames(30);
        Assert.Equal((PageType.Field, 3), (Page, Profile["cheshire"]));
    }

    [Fact]
    public void WhoHasNoneBuysSomeAndUsesThemAtOnce()
    {
        Own(21, count: 0);
        StartLevel();
        Tap("FieldBoosters/Cheshire");
        WaitForPage(PageType.BuyItemM3);
        Decide("Buy");
        // The purchase itself calls him, without a second tap on the button. The wait also covers
        // the movement of the panels, so that the later touch goes to the board.
        WaitUntil(() => IBoosterLogic.current != null && CPanel.uiAnimation == 0, "the cat comes");
        Assert.Equal((3, 5000 - 900), (Profile["cheshire"], Profile["gold"]));
        Frames(10);
        Touch(Find(true, false));
        WaitUntil(() => Profile["cheshire"] == 2, "he hits", 3);
    }

    [Fact]
    public void TheShakerMixesTheBoardOnce()
    {
        Own(21);
        StartLevel();
        var before = Slot.all.Values.Select(static slot => slot.chip).ToList();
        Tap("FieldBoosters/Shaker");
        // The second tap falls while the first is still at work and must not cost another one: the
        // stock goes from 3 to 2 only.
        Tap("FieldBoosters/Shaker");
        Frames(15);
        TakePicture("boosters-shaker");
        WaitUntil(() => !BoosterShake.busy && Bot.CanAct, "the board is mixed");
        Assert.Equal(2, Profile["shaker"]);
        Assert.NotEqual(before, Slot.all.Values.Select(static slot => slot.chip).ToList());
        Tap("FieldBoosters/Shaker");
        // Quitting breaks off the last shake unpaid. The busy flag is static, so it has to be
        // cleared here or it would still be set in the next level.
        Session.Quit();
        WaitForMap(60);
        Assert.Equal((2, false), (Profile["shaker"], BoosterShake.busy));
    }

    /// <summary>Where there is never anything to clear, nor a win.</summary>
    [Fact]
    public void TheShakerMixesAnEndlessLevel()
    {
        Own(21);
        LevelProfileUtils.SetCustomCurrent(LevelFile.Read("""
            { "levelID": "test", "targets": "Endless", "limit": 20, "fields": [ { "colorCount": 5, "plan": [ "vvvvvv", "......", "......" ] } ] }
            """, "test"));
        FieldAssistant.main.StartLevel();
        WaitUntil(() => Bot.CanAct, "the board can be played");
        Tap("FieldBoosters/Shaker");
        WaitUntil(() => Profile["shaker"] == 2, "the board is mixed", 3);
    }

    /// <summary>It waits for the board to rest, and the player doesn't.</summary>
    [Fact]
    public void TheShakerIsKeptAfterTheLastMove()
    {
        Own(21);
        StartLevel();
        Session.MovesCount = 1;
        // Pressed before the last move is made, so the shake has to wait for the board to rest. By
        // then no moves are left, and it is dropped unpaid.
        Tap("FieldBoosters/Shaker");
        Session.MoveByPlayer(Session.GetBestMove()!, onlyForMatching: false, byAI: false);
        WaitForPage(PageType.NoMoreMoves);
        Assert.Equal((3, false), (Profile["shaker"], BoosterShake.busy));
    }

    /// <summary>It tipped over the question, and was spent on a level that the player then left.</summary>
    [Theory]
    [InlineData("Stay", 2)]
    [InlineData("Leave", 3)]
    public void TheShakerWaitsWhileThePlayerThinksOfGivingUp(string answer, int left)
    {
        Own(21);
        StartLevel();
        Session.CurrentMoveNumber = 1;
        Tap("FieldBoosters/Shaker");
        Session.StartGiveUp(noMoreMoves: false);
        WaitForPage(PageType.GiveUp);
        Frames(60);
        Assert.Equal(3, Profile["shaker"]);
        Tap($"GiveUp/Frame/{answer}");
        // After leaving, the level is started again, and the shake from before must not reach the
        // new board: the stock stays at 3. After staying, the shake goes ahead and 2 are left.
        if (answer == "Leave")
        {
            WaitForPage(PageType.YouLose);
            Play();
        }
        Frames(60);
        WaitUntil(() => !BoosterShake.busy && Bot.CanAct, "play goes on");
        Assert.Equal(left, Profile["shaker"]);
    }

    /// <summary>Pressed while the last jelly in view still bursts. It would mix a board that travels, and that nobody has seen yet.</summary>
    [Fact]
    public void TheShakerIsKeptWhenTheViewOfALargeBoardMovesOn()
    {
        Own(21);
        StartLevel(14);
        var view = GameCamera.main.OriginCoord;
        // Up to three rounds of hits, each hit a solution of its own so that it counts, clear the
        // targets in view, and that sends the camera on. The slots are copied to a list first,
        // because a crush changes what the filter reads.
        for (var hit = 0; hit < 3; hit++, Frames(1))
            foreach (var slot in Slot.all.Values.Where(static slot => slot.visible && Targets.main.DoesSlotHaveAnyTargets(slot)).ToList())
                slot.Crush(Solution.NextId(), "", "");
        Tap("FieldBoosters/Shaker");
        WaitUntil(() => GameCamera.main.OriginCoord != view && Bot.CanAct, "the view has moved on");
        Assert.Equal((3, false), (Profile["shaker"], BoosterShake.busy));
    }

    /// <summary>Where a river flows while the camera flies to the next board, nothing rests before it is there.</summary>
    [Fact]
    public void TheShakerIsKeptWhenTheNextBoardComes()
    {
        Own(21);
        StartLevel(214);
        Tap("FieldBoosters/Shaker");
        // Pretends that something is still in the air, so the board can't come to rest and the
        // shake stays pending during the journey. It is taken back below, and the frames after
        // that give a leftover shake time to show itself.
        Session.objectFlyingCount++;
        FieldAssistant.main.NextField();
        WaitUntil(() => Session.interaction, "the next board is there");
        Session.objectFlyingCount--;
        Frames(10);
        Assert.Equal((3, false), (Profile["shaker"], BoosterShake.busy));
    }

    /// <summary>Pressed while night lifts from the last lantern: the level is won a moment after the board has come to rest.</summary>
    [Fact]
    public void TheShakerIsKeptWhenTheLevelIsWon()
    {
        Own(21);
        // Four rounds, pressing 0, 3, 6 and 9 frames later, shift the press against the board's
        // own timing. The stock is not refilled in between, so 3 must hold through all of them.
        for (var moment = 0; moment < 10; moment += 3)
        {
            StartLevel(136);
            Frames(moment);
            var night = FieldAssistant.main.FindMechanic<NightLantern>()!;
            while (night.FindCurrentTarget() is { } lantern)
            {
                night.PreHit();
                night.Hit(lantern);
            }
            Tap("FieldBoosters/Shaker");
            WaitUntil(() => Session.reachedTheTarget, "the level is won");
            Frames(20);
            Assert.Equal((3, false), (Profile["shaker"], BoosterShake.busy));
        }
    }

    /// <summary>
    /// The player has come just as far as the level he opens. The bomb is closed at 8 and open at
    /// 9; a tap on a closed tile must leave the bag empty.
    /// </summary>
    [Theory]
    [InlineData(8, "SUBoosterBomb", false)]
    [InlineData(9, "SUBoosterBomb", true)]
    [InlineData(12, "SUBoosterColorBomb", false)]
    [InlineData(17, "SUBoosterDoublebird", true)]
    public void EachBoosterOpensWithItsLevel(int level, string tile, bool isOpen)
    {
        Own(level);
        OpenStartWindow(level);
        Tap(tile);
        Frames(15);
        TakePicture($"boosters-locked-{level}");
        Assert.Equal(isOpen ? 1 : 0, SUBoosterBase.bag.Count);
    }

    [Theory]
    [InlineData(720, 1280, 12)]
    [InlineData(1280, 720, 30)]                                 // where the clock counts
    public void MovesGivenForALevelAreSeenInItsWindowOnly(int width, int height, int current)
    {
        Screen.Set(width, height);
        Own(current);
        RewardUtils.ApplySilent(Reward.FromKeyValue("bonus_moves", 3), null, null);
        foreach (var level in new[] { current, 11 })
        {
            OpenStartWindow(level);
            TakePicture($"moves-for-{level}");
            var seen = UIAssistant.main.GetPanel(PageType.LevelStartPopup)!.GetBelow<BonusMovesCounter>();
            // The three moves belong to the player's current level. The window of level 11, which
            // is neither 12 nor 30, must have no counter at all, and then the whole chain gives
            // null.
            Assert.Equal(level == current ? "+ 3" : null, seen?.Get<Label>()!.Text);
            Injected.Key(Key.Escape);
            WaitForMap();
        }
    }

    [Fact]
    public void WhatIsBoughtInTheWindowComesAlong()
    {
        Own(count: 0);
        OpenStartWindow();
        Tap("SUBoosterBomb");
        WaitForPage(PageType.BuyItem);
        Injected.Key(Key.Escape);
        WaitForPage(PageType.LevelStartPopup);
        Assert.Empty(SUBoosterBase.bag);
        Frames(10);
        Tap("SUBoosterBomb");
        WaitForPage(PageType.BuyItem);
        Decide("Buy");
        WaitForPage(PageType.LevelStartPopup);
        Frames(10);
        // One purchase brings three for 450, and the bomb that was tapped for goes into the bag
        // without another tap. The next tap takes it out again.
        Assert.Equal((3, 4550), (Profile["bomb"], Profile["gold"]));
        Assert.Equal(["bomb"], SUBoosterBase.bag);
        Tap("SUBoosterBomb");
        Assert.Empty(SUBoosterBase.bag);
    }

    [Fact]
    public void AFreeBoosterComesAlongByItself()
    {
        Own();
        // Holds the time left in ticks, one hour here. While some is left, a bomb comes along and
        // the stock of 3 is not touched.
        Profile["unlimited_bomb"] = TimeSpan.TicksPerHour;
        OpenStartWindow();
        TakePicture("boosters-free");
        Tap("FreeBomb");
        Play();
        Frames(30);
        Assert.True(Count("SimpleBomb") > 0);
        Assert.Equal(3, Profile["bomb"]);
        Assert.True(Profile["unlimited_bomb"] > 0);
    }

    [Theory]
    [InlineData("start")]
    [InlineData("map")]
    [InlineData("again")]
    public void MoreTimeIsOfferedWhenItHasRunOut(string where)
    {
        Own();
        Profile["unlimited_bomb"] = TimeSpan.TicksPerHour;
        if (where == "again")
        {
            StartLevel();
            // Setting the time to 0 stands for the hour running out. Here it happens during play,
            // so the offer comes only when the player wants to try again.
            Profile["unlimited_bomb"] = 0;
            Lose();
            WaitForPage(PageType.YouLose);
            TakePicture("boosters-lost");
            Tap("Play");
        }
        else
        {
            if (where == "start")
                OpenStartWindow();
            Profile["unlimited_bomb"] = 0;
        }
        WaitUntil(() => Page == PageType.BoosterTimeoutPopup && CPanel.uiAnimation == 0, "more time is offered", 60);
        TakePicture($"boosters-timeout");
        Decide("Buy");
        Frames(10);
        Assert.Equal(4500, Profile["gold"]);
        // Half an hour is what 500 gold buys; the minute on either side leaves room for the clock,
        // which runs on.
        Assert.InRange(Profile["unlimited_bomb"], TimeSpan.TicksPerMinute * 29, TimeSpan.TicksPerMinute * 31);
        if (where == "again")
        {
            WaitUntil(() => Bot.CanAct, "the board can be played", 60);
            Frames(30);
            Assert.True(Count("SimpleBomb") > 0);
        }
    }

    [Fact]
    public void AfterTheLastLevelNoMoreTimeIsOffered()
    {
        Own();
        // One past the last level: two places with 10 and 15 levels would give 26.
        Profile.CurrentLevel = LocationsAssistant.main.locations.Sum(static place => place.LevelCount) + 1;
        Profile["unlimited_bomb"] = TimeSpan.TicksPerHour;
        Profile["unlimited_bomb"] = 0;
        Frames(90);
        WaitForMap();
        Assert.False(MechanicsAssistant.main.boostersTimeout.IsBusy);
    }

    [Theory]
    [InlineData("Take", 1, 720, 1280)]
    [InlineData("Leave", 0, 1280, 720)]
    public void AfterTwoLossesTheCatRemindsOfABomb(string answer, int taken, int width, int height)
    {
        Screen.Set(width, height);
        Own();
        StartLevel(20);
        // One loss is written in beforehand, so that the one played next is the second, which
        // brings the reminder.
        Profile.GetLevel(LevelProfileUtils.Current!.levelID).loses = 1;
        Lose();
        WaitForPage(PageType.UseBoostersPopup);
        Frames(40);
        TakePicture("boosters-prompt");
        Tap(answer);
        WaitForPage(PageType.YouLose);
        Frames(10);
        Assert.Equal(taken, SUBoosterBase.bag.Count);
        TakePicture("boosters-again");
        Play();
        Frames(30);
        Assert.Equal(3 - taken, Profile["bomb"]);
    }

    /// <summary>An early level that is played again keeps the bomb locked.</summary>
    [Fact]
    public void TheCatRemindsOfNothingThatStaysLocked()
    {
        Own();
        // The player has come to 20, but level 5 lies before 9, where the bomb opens. So even the
        // second loss must lead straight to the page of the loss.
        StartLevel(5);
        Profile.GetLevel(LevelProfileUtils.Current!.levelID).loses = 1;
        Lose();
        WaitForPage(PageType.YouLose);
    }

    /// <summary>No error is written down when the game closes there.</summary>
    [Fact]
    public void TheGameCanBeClosedWhereTheRemindedBombIsTakenAlong()
    {
        Own();
        MechanicsAssistant.main.useBoosterPrompt.OnPromptAccepted(true);
        OpenStartWindow();
        StartAnew();
    }

    /// <summary>Whatever a restless player presses in between, the level goes on and nothing is taken without having worked.</summary>
    [Theory]
    [MemberData(nameof(Seeds), 4)]
    public void ARestlessPlayerGetsWhatHePaysFor(int seed)
    {
        Own(21, count: 50);
        StartLevel();
        Session.MovesCount = 500;
        // The seed fixes the actions and pauses, so a failing run can be repeated. The story
        // collects the actions as digits, such as 0135, for the message.
        var random = new Random(seed);
        var story = new List<string>();
        for (var i = 0; i < 60 && Session.isPlaying && !Session.reachedTheTarget; i++)
        {
            var slots = Slot.all.Values.Where(static slot => slot.visible).ToList();
            // Of the six numbers, 0 shakes, 1 and 2 call the cat, 3 and 4 touch a random slot, and
            // 5 presses Escape.
            var action = random.Next(6);
            story.Add($"{action}");
            if (action == 0)
                Tap("FieldBoosters/Shaker");
            else if (action < 3)
                Tap("FieldBoosters/Cheshire");
            else if (action < 5)
                Touch(slots[random.Next(slots.Count)]);
            else
                Injected.Key(Key.Escape);
            // About one time in three the pause is 0 to 59 frames, otherwise a single one, so that
            // many presses come in the middle of something.
            Frames(random.Next(3) == 0 ? random.Next(60) : 1);
            if (Page == PageType.GiveUp)
                Tap("GiveUp/Frame/Stay");
        }
        for (var i = 0; i < 2 && IBoosterLogic.current != null && Cat.State == MUButtonState.Active; i++)
            Tap("FieldBoosters/Cheshire");                      // whoever presses in the moment of his hit has called him again
        if (!Session.isPlaying || Session.reachedTheTarget)
            return;
        WaitUntil(() => Bot.CanAct && IBoosterLogic.current == null && !BoosterShake.busy, $"the board rests after {string.Join("", story)}");
        Assert.Equal((PageType.Field, true), (Page, ControlAssistant.main.Enabled));
        var (bot, moves) = (new Bot(), Session.CurrentMoveNumber);
        for (var i = 0; i < 600 && Session.CurrentMoveNumber == moves; i++)
        {
            bot.Act();
            Frames(1);
        }
        Assert.True(Session.CurrentMoveNumber > moves);
    }

    [Fact]
    public void TheCatsLessonEndsWithHisHit()
    {
        Own(7);
        LevelProfileUtils.SetCurrent(7);
        FieldAssistant.main.StartLevel();
        WaitUntil(() => Session.State == SessionAssistant.SessionState.Starting, "the level begins");
        // The lesson is started by hand between the beginning of the level and the opening of the
        // board, so that it is already in place when play begins.
        MechanicsAssistant.main.tutorial.StartTutorial("Test", new Game.TutorialItem.Level0007());
        WaitUntil(() => Session.State == SessionAssistant.SessionState.Interaction, "the board opens", 60);
        Frames(60);
        TakePicture("boosters-lesson-1");
        Tap("FieldBoosters/Cheshire");
        Frames(60);
        TakePicture("boosters-lesson-2");
        // A touch on another slot than the lesson asks for must not end it. Only (4, 4) does, and
        // the cat is then paid with his hit as usual.
        Touch(Slot.GetSlot(new int2(3, 3))!);
        Frames(30);
        Assert.True(Game.Tutorial.IsActive());
        Touch(Slot.GetSlot(new int2(4, 4))!);
        WaitUntil(() => !Game.Tutorial.IsActive() && Bot.CanAct, "the lesson is over", 10);
        WaitUntil(() => Profile["cheshire"] == 2, "he hits", 3);
    }

    [Fact]
    public void TheFirstBombIsTakenAlongByLesson()
    {
        Own(9);
        OpenStartWindow(9);
        MechanicsAssistant.main.tutorial.StartTutorial("Test", new Game.TutorialItem.UseBomb());
        Frames(60);
        TakePicture("boosters-lesson-3");
        // The lesson keeps Play closed until the bomb is chosen, so this tap must leave the window
        // open. Once the bomb is in the bag, the lesson is over and the same button works.
        Tap("Play");
        Assert.Equal(PageType.LevelStartPopup, Page);
        Tap("SUBoosterBomb");
        Frames(30);
        Assert.False(Game.Tutorial.IsActive());
        Assert.Equal(["bomb"], SUBoosterBase.bag);
        Play();
        Frames(30);
        Assert.Equal(2, Profile["bomb"]);
    }

    /// <summary>Neither it nor the map behind it could be touched any more.</summary>
    [Fact]
    public void AGiftOverALessonCanBeTaken()
    {
        Own(9);
        OpenStartWindow(9);
        MechanicsAssistant.main.tutorial.StartTutorial("Test", new Game.TutorialItem.UseBomb());
        RewardPopup.Show(RewardPopup.Title.Purchase, [new("gold", 5)], advAvailable: false, closeDelegate: null);
        WaitForPage(PageType.RewardPopup);
        Tap("RewardPopup/Collect");
        // After the gift the window is gone and the map is on top. Its own Play button must open
        // the window again, which shows that the lesson no longer blocks the taps.
        WaitForPage(PageType.LevelList);
        WaitForMap();
        Tap("LevelListUI/Safe/Way/Play");
        WaitForPage(PageType.LevelStartPopup);
    }
}
