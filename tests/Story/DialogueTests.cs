using Lirra.Tests.Journeys;

namespace Lirra.Tests.Story;

public class DialogueTests : GameTest
{
    static Dialogues Talk => MechanicsAssistant.main.dialogues;
    static ITalkingCharacter Who(string id) => Talk.GetSubscriber(id)!;

    static string Speakers => string.Join(" ", new[] { "lirra", "brindo", "tirelle", "ulla" }.Where(id => Who(id).IsTalkingQuote()));

    static void Begin(string id) => Talk.BeginDialogue(Talk.allDialogues.Find(one => one.Guid == id)!, Dialogues.DialogueEvent.Other);

    static void StartQuietly()
    {
        StartOnMap();
        Frames(2);
        (Talk.cooldownMin, Talk.cooldownMax) = (1000, 1000);
        foreach (var id in new[] { "lirra", "brindo", "tirelle", "ulla" })
            Who(id).ResetIdleState();
    }

    [Fact]
    public void TwoTakeTurnsAndATapOnOneGetsAnAnswer()
    {
        StartQuietly();
        Begin("garden_3");
        var heard = new List<string>();
        for (var i = 0; i < 700 && Who("ulla").IsInTheProcessOfDialogue(); i++)
        {
            Frames(1);
            if (Speakers != "" && heard.LastOrDefault() != Speakers)
                heard.Add(Speakers);
        }
        Assert.Equal(["ulla", "brindo", "ulla"], heard);
        Assert.False(Who("brindo").IsInTheProcessOfDialogue());

        Begin("garden_3");
        Frames(30);
        TapOnMap(GameObject.Find("Brindo")!.Child("Figure")!);
        Frames(20);
        Assert.Equal("brindo", Speakers);
        Assert.False(Who("ulla").IsInTheProcessOfDialogue());
        Assert.Contains("idle", GameObject.Find("Ulla")!.GetBelow<SkeletonView>()!.State.Current(0)!.Name);
    }

    [Fact]
    public void NoBubbleCoversHalfOfAnother()
    {
        StartQuietly();
        var bubbles = ServiceAssistant.main.uiBackgroundCanvas.Object.GetAllBelow<QuoteBubble>(inactive: true);
        QuoteBubble[] neighbours = [.. new[] { "Tirelle", "Ulla", "Brindo" }.Select(name => bubbles.Single(bubble => bubble.Object.Name == $"{name} Bubble"))];
        foreach (var bubble in neighbours)
            bubble.ShowMessage("Good evening! What a long sentence that is, my dear.");
        Frames(30);
        Assert.Equal([false, true, true], neighbours.Select(static bubble => bubble.Object.IsActive));
    }

    [Fact]
    public void NobodyTalksWithPeopleWhoAreOutOfSight()
    {
        StartQuietly();
        Location.main!.Get<ParallaxController>()!.scrollHorizontal = 1;
        Frames(2);
        Begin("garden_2");
        Frames(30);
        Assert.Equal(("", false), (Speakers, Who("lirra").IsInTheProcessOfDialogue()));
    }

    [Fact]
    public void AWindowLetsTheLineEndAndThenTheDialogue()
    {
        StartQuietly();
        Begin("garden_3");
        Frames(30);
        UIAssistant.main.ShowPage(PageType.SettingsPopup);
        Frames(60);
        Assert.Equal("ulla", Speakers);
        Frames(150);
        Assert.Equal(("", false), (Speakers, Who("ulla").IsInTheProcessOfDialogue()));
    }

    [Fact]
    public void WhoStandsAboutBeginsToTalkOfWhatFits()
    {
        StartQuietly();
        (Talk.cooldownMin, Talk.cooldownMax) = (1, 1);
        Who("tirelle").ResetIdleState();
        Frames(60);
        Assert.Contains("tirelle", new[] { "lirra", "brindo", "tirelle", "ulla" }.Where(id => Who(id).IsInTheProcessOfDialogue()));
    }

    [Fact]
    public void AScriptShowsLineByLine()
    {
        StartQuietly();
        Talk.ForceShowDialogue("garden_2");
        Frames(400);
        Assert.Equal("tirelle", Speakers);
        foreach (var next in new[] { "lirra", "tirelle", "" })
        {
            Talk.AdvanceDialogue("garden_2");
            Frames(30);
            Assert.Equal(next, Speakers);
        }
        Assert.False(Who("lirra").IsInTheProcessOfDialogue());
    }

    [Theory]
    [InlineData("LevelComplete", 11, 10, false, false, false)]
    [InlineData("LevelComplete", 12, 10, false, false, true)]
    [InlineData("LevelComplete", 11, 10, true, false, true)]
    [InlineData("LevelComplete", 11, 10, false, true, true)]
    [InlineData("LevelComplete", 12, 10, false, true, false)]
    [InlineData("LevelSpan", 11, 10, false, false, false)]
    [InlineData("None", 11, 10, false, false, true)]
    public void ConditionsOfLevels(string condition, int current, int level, bool notComplete, bool strict, bool holds)
    {
        StartQuietly();
        Profile.CurrentLevel = current;
        Assert.Equal(holds, Talk.SatisfiesConditions(new Dialogues.DialogueConditions
        {
            conditions = Enum.Parse<Dialogues.DialogueCondition>(condition), levelNumber = level, notComplete = notComplete, strictMatch = strict,
        }));
    }

    [Fact]
    public void StreaksMeanAtMost()
    {
        StartQuietly();
        var conditions = new Dialogues.DialogueConditions { conditions = Dialogues.DialogueCondition.WinStreak | Dialogues.DialogueCondition.LoseStreak, winStreak = 1 };
        Assert.True(Talk.SatisfiesConditions(conditions));
        Talk.OnLevelWon();
        Assert.True(Talk.SatisfiesConditions(conditions));
        Talk.OnLevelWon();
        Assert.False(Talk.SatisfiesConditions(conditions));
        Talk.OnLevelLost();
        Assert.False(Talk.SatisfiesConditions(conditions));
        conditions.loseStreak = 1;
        Assert.True(Talk.SatisfiesConditions(conditions));
    }
}
