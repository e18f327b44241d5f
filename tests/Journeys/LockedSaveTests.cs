namespace Lirra.Tests.Journeys;

public class LockedSaveTests : GameTest
{
    [Fact]
    public void AGameThatCantBeOpenedAtTheStartIsThereAsSoonAsItCan()
    {
        StartOnMap();
        Profile.CurrentLevel = 12;
        Profile["gold"] = 777;
        StartAnew();

        using var errors = new ExpectedErrors();
        using (new FileStream(Path.Combine(Folders.Data, "data.0"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Start();
            WaitForPage(PageType.WarningPopup);
            TakePicture("save-unread");
            Assert.Equal(1, Profile.CurrentLevel);
            Tap("WarningPopup/Button");
            WaitForMap();
        }
        WaitUntil(() => Profile.CurrentLevel == 12, "the saved game is there");
        WaitForMap();
        StartAnew();
        Start();
        Assert.Equal((12, 777), (Profile.CurrentLevel, Profile["gold"]));
    }

    [Fact]
    public void ASaveThatFailsIsToldOnce()
    {
        StartOnMap();
        using var errors = new ExpectedErrors();
        var hindrance = Directory.CreateDirectory(Path.Combine(Folders.Data, "data.new"));
        ProfileAssistant.main.Save();
        WaitForPage(PageType.WarningPopup);
        TakePicture("not-saved");
        Tap("WarningPopup/Button");
        WaitForMap();
        ProfileAssistant.main.Save();
        Frames(90);
        Assert.Equal(PageType.LevelList, Page);
        hindrance.Delete();
    }
}
