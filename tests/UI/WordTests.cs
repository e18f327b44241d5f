/*
 * Checks the live words of the interface: what UIWords answers for a key, how it tells its
 * listeners, and how labels and masks follow it. The words are drawn from shared state, namely the
 * current level, the session, the profile and the last error, so a test first builds the objects
 * it needs and then reads words or fires events. Components that show words are configured on an
 * inactive object and start working when it is activated. Dispose takes the static level away
 * again before the world is closed.
 */
namespace Lirra.Tests.UI;

public class WordTests : WorldTest
{
    static UIWords Words => UIWords.main;

    readonly List<string> heard = [];

    void Hear(string value) => heard.Add(value);

    static SessionAssistant Play(LevelProfile level)
    {
        LevelProfileUtils.Current = level;
        // The object stays inactive; the words have to find the session all the same.
        return new GameObject("Session") { IsActive = false }.Add<SessionAssistant>();
    }

    public override void Dispose()
    {
        // The level is static and would otherwise still be there for the next test.
        LevelProfileUtils.Current = null;
        base.Dispose();
    }

    [Fact]
    public void EveryWordAnswersBeforeAnythingElseExists()
    {
        // Runs over the whole enum, so a key added without an answer for the empty world fails
        // here.
        foreach (var key in Enum.GetValues<UIWords.Keys>())
            Assert.NotNull(Words.Get(key));
        Assert.Equal(("", "n/a", "0", "00:00"),
            (Words.Get(UIWords.Keys.CurrentLevel), Words.Get(UIWords.Keys.ChipRedCount), Words.Get(UIWords.Keys.GoldCount), Words.Get(UIWords.Keys.CurrentTime)));
        // Firing a key that nobody listens to has to pass without an exception, with and without a
        // value.
        Words.FireEvent(UIWords.Keys.None);
        Words.FireEvent(UIWords.Keys.__Unused2, "x");
    }

    [Fact]
    public void ListenersHearTheValueInOrderAndMayLeaveMeanwhile()
    {
        const UIWords.Keys key = UIWords.Keys.CurrentMoves;
        // Detaches itself and one of the two Hear entries in the middle of a firing. That firing
        // still reaches both, hence "7" twice; the next one reaches only the Hear that is left,
        // hence a single "8".
        void Leave(string value)
        {
            heard.Add("leaves");
            Words.DetachListener(key, Leave);
            Words.DetachListener(key, Hear);
        }
        Words.AttachListener(key, Leave);
        Words.AttachListener(key, Hear);
        Words.AttachListener(key, Hear);
        Words.FireEvent(key, 7);
        Words.FireEvent(key, "8");
        // Without a value the listener gets the current word, which is "0" as there is no session.
        Words.FireEvent(key);
        // Delegates are equal when object and method are, so this takes away the last listener and
        // the 9 is not heard.
        Words.DetachListener(key, new UIWordsDelegates.EventDelegate(Hear));    // a new one of the same object and method
        Words.FireEvent(key, 9);
        Assert.Equal(["leaves", "7", "7", "8", "0"], heard);
    }

    [Fact]
    public void CountsAreTheLevelsBeforePlayAndWhatIsLeftDuringIt()
    {
        // Before play the words come from these goals. Blue chips have none and read n/a, while
        // blocks read 0.
        var level = new LevelProfile { levelNumber = 12, duelWinJamsCount = 20 };
        level.targetsCount.Add(new("SimpleChipRed", 30));
        level.complexTargets.AddRange([new() { type = ComplexTargetType.Boosters, count = 3 }, new() { type = ComplexTargetType.Hats, count = 3 }]);
        var session = Play(level);
        string Counts() => string.Join(" ", new[]
        {
            UIWords.Keys.ChipRedCount, UIWords.Keys.ChipBlueCount, UIWords.Keys.BlockCount, UIWords.Keys.AllBoostersCount, UIWords.Keys.ChipSurpriseHatCount,
            UIWords.Keys.JamACount, UIWords.Keys.DrinkCoffeeComplete, UIWords.Keys.CurrentLevel,
        }.Select(Words.Get));
        Assert.Equal("30 n/a 0 3 3 20 True 12", Counts());

        session.isPlaying = true;
        session.countOfEachTargetCount["SimpleChipRed"] = new(4);
        (session.blockCountTotal, session.blockCountDone.Value) = (9, 2);
        // Both goals are 3 and both are overshot by 2: the boosters stop at 0, the hats go on to
        // -2.
        session.customBoostersActivated.Value = session.surpriseHatCountDone.Value = 5;
        // A target that is still unreached turns its Complete word from True to False.
        session.unreachedSessionTargets = FieldTarget.DrinkCoffee;
        Assert.Equal("4 n/a 7 0 -2 20 False 12", Counts());
    }

    [Fact]
    public void TheNextLifeCountsDownInMinutesAndSeconds()
    {
        new GameObject("Content").Add<Content>();
        var profile = (new GameObject("Profile") { IsActive = false }.Add<ProfileAssistant>().local_profile = new());
        Assert.Equal("00:00", Words.Get(UIWords.Keys.NextLifeTimer));
        // 1:05:03.9 from now reads 05:03: the hour is left out and the fraction is cut off, not
        // rounded up.
        profile.NextLifeTime = profile.SyncTime + new TimeSpan(1, 5, 3) + TimeSpan.FromMilliseconds(900);
        Assert.Equal("05:03", Words.Get(UIWords.Keys.NextLifeTimer));
        // A full stock of lives wins over the time that is still running.
        profile["life"] = InventoryObject.Find("life")!.maxCapacity;
        Assert.Equal("full", Words.Get(UIWords.Keys.NextLifeTimer));
    }

    [Fact]
    public void ALabelWritesLiveWordsIntoItsTextAndFollowsThem()
    {
        var words = new GameObject("Words").Add<LocalizationAssistant>();
        words["level"] = "Level {lvl}, {gold}!";
        var session = Play(new() { levelNumber = 3 });
        // Inactive until key, masks and conversion are set, because activation is what writes the
        // first text.
        var item = new GameObject("Label") { IsActive = false };
        item.Add<Box>();
        var label = item.Add<Label>();
        var dina = item.Add<DinaLabel>();
        dina.key = "level";
        // A mask with the key None puts nothing in place of {gold}, so the comma and the
        // exclamation mark remain alone.
        dina.masks.AddRange([new() { key = "lvl", value = UIWords.Keys.CurrentLevel }, new() { key = "gold", value = UIWords.Keys.None }]);
        dina.conversion = DinaLabel.Conversion.Uppercase;
        item.IsActive = true;
        Assert.Equal("LEVEL 3, !", label.Text);

        LevelProfileUtils.Current!.levelNumber = 4;
        // The level number is a plain change of data; the event makes the label read the word
        // again.
        Words.FireEvent(UIWords.Keys.CurrentLevel);
        Assert.Equal("LEVEL 4, !", label.Text);

        (dina.localized, dina.text, dina.update, dina.masks[0].value) = (false, "{lvl}", true, UIWords.Keys.CurrentMoves);
        session.MovesCount = 17;
        // Eight frames are about 0.27 s at 30 a second. With update set the label has to refresh
        // in that time although the scaled clock does not move.
        Clock.Scale = 0;
        Frames(8);      // also while the game's time stands still
        Assert.Equal("17", label.Text);
    }

    /// <summary>
    /// Strings are compared as text and for equality even when the operator says Less, so "4"
    /// matches "4" but not "04". Bools ignore the operator in the same way. Decimals obey it, and a
    /// word that is no number or no bool shows the else list.
    /// </summary>
    [Theory]
    [InlineData(WordMask.ValueType.String, "4", WordMask.ComparisonOperator.Less, "4", true)]
    [InlineData(WordMask.ValueType.String, "4", WordMask.ComparisonOperator.Equal, "04", false)]
    [InlineData(WordMask.ValueType.Decimal, "4", WordMask.ComparisonOperator.EqualGreater, "4", true)]
    [InlineData(WordMask.ValueType.Decimal, "4", WordMask.ComparisonOperator.Greater, "4", false)]
    [InlineData(WordMask.ValueType.Decimal, "n/a", WordMask.ComparisonOperator.Less, "4", false)]
    [InlineData(WordMask.ValueType.Bool, "true", WordMask.ComparisonOperator.Less, "", true)]
    [InlineData(WordMask.ValueType.Bool, "n/a", WordMask.ComparisonOperator.Less, "", false)]
    public void AMaskShowsOneListOrTheOther(WordMask.ValueType type, string word, WordMask.ComparisonOperator mustBe, string than, bool isShown)
    {
        Words.LastError = word;
        var mask = new GameObject("Mask") { IsActive = false }.Add<WordMask>();
        (mask.UIkeyID, mask.valueType, mask.mustBe, mask.stringValue, mask.boolValue) = (UIWords.Keys.LastError, type, mustBe, than, true);
        // A text that is no number leaves 0 here, which the Bool rows do not look at.
        _ = float.TryParse(than, out mask.floatValue);
        mask.trackingList.Add(new("Shown"));
        mask.elseList.Add(new("Else"));
        mask.Object.IsActive = true;
        Assert.Equal((isShown, !isShown), (mask.trackingList[0].IsActive, mask.elseList[0].IsActive));

        // The event still carries the old word while the property is already null. The mask must
        // go by the property and hide its list.
        Words.LastError = null;
        Words.FireEvent(UIWords.Keys.LastError, word);      // what counts is what the word is now
        Assert.False(mask.trackingList[0].IsActive);
    }

    [Fact]
    public void APageMaskFollowsThePageInFront()
    {
        var pages = new GameObject("Pages").Add<UIAssistant>();
        pages.pages.AddRange([new() { type = PageType.Store }, new() { type = PageType.LevelList }]);
        var mask = new GameObject("Mask") { IsActive = false }.Add<UIMask>();
        // None is in the list, yet it does not match while no page has been shown: the else list
        // is on until Store comes to the front.
        mask.pageTypes = [PageType.None, PageType.Store];
        (mask.trackingList, mask.elseList) = ([new("Shown")], [new("Else")]);
        mask.Object.IsActive = true;
        bool[] Shown() => [mask.trackingList[0].IsActive, mask.elseList[0].IsActive];
        Assert.Equal([false, true], Shown());
        pages.ShowPage(PageType.Store);
        Assert.Equal([true, false], Shown());
        pages.ShowPage(PageType.LevelList);
        Assert.Equal([false, true], Shown());
    }
}
