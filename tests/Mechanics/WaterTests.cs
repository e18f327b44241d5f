using Lirra.Tests.Play;

namespace Lirra.Tests.Mechanics;

public class WaterTests : LevelTest
{
    /// <summary>It stayed a quarter of a row too high when a bomb burst the drop, and more than a row beside its place when the window changed at the very end.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheWaterRisesToItsRow(bool isShaken)
    {
        Start(LevelFile.Load(LevelTrial.FilesOf("245").First()));
        Until(() => Bot.CanAct);
        var water = FieldAssistant.main.FindMechanic<WaterField>()!;
        var height = 0f;
        water.onWaterProgressUpdated += progress => height = progress;
        if (isShaken)
            AnimationAssistant.main.FieldQuake();
        water.AddWaterLevel(1);
        Frames(28);
        if (!isShaken)
            Screen.Set(1280, 720);
        Frames(30);
        Assert.Equal(water.GetWaterProgress(), height, 1e-4f);
    }

    /// <summary>Roots hold it, too.</summary>
    [Fact]
    public void ADropUnderRootsLiesStill()
    {
        Start(LevelFile.Read("""
            { "levelID": "test", "targets": "WaterDrop", "targetsCount": [ { "name": "WaterDrop", "count": 1 } ], "limit": 9, "liquidType": "Tears", "fields": [ {
              "colorCount": 5, "plan": [ "......", "..d...", "......" ],
              "legend": { "d": { "chipData": { "type": "SimpleChip", "color": -1, "overlayType": "WaterDrop" }, "holder": { "contents": [ { "name": "Branch" } ] } } } } ] }
            """, "test"));
        Until(() => Bot.CanAct);
        var slot = Slot.GetSlot(2, 1)!;
        var figure = slot.chip!.Object.GetBelow<SkeletonView>()!;
        Assert.Null(figure.State.Current(0));
        slot.holder.GetContent<Branch>()!.Object.Destroy();
        Frames(2);
        Assert.NotNull(figure.State.Current(0));
    }
}
