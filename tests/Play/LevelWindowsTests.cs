/*
 * Opens the windows around a level straight from the map and reads what their labels and icons
 * say. The tests for a win fill the session's reward by hand and show the page, so no level is
 * played. Coins are then watched, or cut short by a change of page, until the counter of gold must
 * hold the full sum. The last test does the same with the list of targets of a level written in
 * place.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Play;

/// <summary>What the windows before and after a level show.</summary>
public class LevelWindowsTests : GameTest
{
    /// <summary>
    /// Finds only a list that is active at the moment, and gives its texts from top to bottom of
    /// the tree.
    /// </summary>
    static string[] TextsOf(string list) => [.. SceneUtils.FindObject(list, includeInactive: false)!.GetAllBelow<Label>().Select(static label => label.Text)];

    /// <summary>
    /// 100 gold in 8 coins is 12 each in whole numbers: seven of them lead down to 16, and the last
    /// takes all 16. With 5 gold there are just five coins of 1.
    /// </summary>
    [Theory]
    [InlineData(100, "100 88 76 64 52 40 28 16 -")]     // 8 coins, the last brings the rest
    [InlineData(5, "5 4 3 2 1 -")]
    public void CoinsOfAWonLevelFlyOneByOneIntoTheCounter(int gold, string expected)
    {
        StartOnMap();
        var before = Profile["gold"];
        SessionAssistant.main.CurrentReward.Reset();
        SessionAssistant.main.CurrentReward.AddInventory("gold", gold);
        UIAssistant.main.ShowPage(PageType.WinPopup);
        Frames(2);
        var counter = SceneUtils.FindObject("WinPopup/Safe/Gold", includeInactive: false)!.GetBelow<InventoryItemCounter>()!;
        // The reward is not in the counter before the first coin lands.
        Assert.Equal(before, counter.GetModifiedCount());

        var seen = new List<string>();
        // The label is read in every frame but noted only when it changes, so the list holds each
        // amount once, in order. An empty list of labels is passed over.
        for (var i = 0; i < 250; i++, Frames(1))
            if (TextsOf("WinPopup/Rewards") is [var text, ..] && (seen.Count == 0 || seen[^1] != text))
                seen.Add(text);
        // An empty text at the end stands as "-", so that it can be seen in the expected string.
        Assert.Equal(expected, string.Join(' ', seen.Select(static text => text == "" ? "-" : text)));
        Assert.Equal(before + gold, counter.GetModifiedCount());
    }

    [Fact]
    public void SkippedCoinsAreInTheCounterToo()
    {
        StartOnMap();
        var before = Profile["gold"];
        SessionAssistant.main.CurrentReward.Reset();
        SessionAssistant.main.CurrentReward.AddInventory("gold", 100);
        UIAssistant.main.ShowPage(PageType.WinPopup);
        // Leaves the window while coins may still be flying; the counter on the map must have the
        // whole 100 all the same.
        Frames(75);
        UIAssistant.main.ShowPage(PageType.LevelList);
        Frames(30);
        Assert.Equal(before + 100, SceneUtils.FindObject("LevelListUI/Safe/Gold", includeInactive: false)!.GetBelow<InventoryItemCounter>()!.GetModifiedCount());
    }

    [Fact]
    public void BeforeALevelItsTargetsAreListed()
    {
        StartOnMap();
        var level = LevelFile.Read("""
            { "levelID": "test", "limit": 9, "targets": "Chip, Jelly, Block",
              "targetsCount": [ { "name": "SimpleChipRed", "count": 30 }, { "name": "SimpleChipBlue", "count": 7 } ],
              "fields": [ { "colorCount": 5, "plan": [ "j.jb" ], "legend": {
                "b": { "holder": { "contents": [ { "name": "Block", "level": 2 } ] } },
                "j": { "holder": { "contents": [ { "name": "Jelly" } ] }, "chipData": { "type": "SimpleChip", "color": -1 } } } } ] }
            """, "test");
        LevelProfileUtils.SetCustomCurrent(level);
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);
        WaitForPage(PageType.LevelStartPopup);
        // The plan "j.jb" has 2 jellies and 1 block, counted from the board, while 30 and 7 come
        // from targetsCount. Sorted as text, "30" stands before "7".
        Assert.Equal(["1", "2", "30", "7"], TextsOf("LevelStartPopup/Frame/Targets").Order());
        // Blockers look as they do on the board.
        var list = SceneUtils.FindObject("LevelStartPopup/Frame/Targets", includeInactive: false)!;
        Assert.Contains("blockers/block-crate-3", list.GetAllBelow<TargetItemView>().Select(static view => view.targetIcon.Sprite!.Name));
    }
}
