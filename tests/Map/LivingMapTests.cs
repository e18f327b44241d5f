using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

public class LivingMapTests : GameTest
{
    static GameObject Find(string name) => SceneUtils.FindObject(name, includeInactive: true)!;

    /// <summary>What is out of sight sleeps, and weak devices do without all of it.</summary>
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void TheGardenLivesWhereItIsSeen(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        TakeStrip("map-lives", 6, Screen.IsPortrait ? 150 : 25);
        TakePicture("map-lives");

        Assert.Equal("AirTeaGarden", Find("TeaGarden/Air").Get<Speaker>()!.Clip!.Name);
        Assert.True(Find("Ground/West/Firefly1").IsActive);
        Assert.Equal(Screen.IsLandscape, Find("Ground/East/Firefly1").IsActive);
        var cloud = Find("Clouds/2").Position.X;
        Frames(30);
        Assert.True(Find("Clouds/2").Position.X > cloud);
        ProfileAssistant.main.IsHighQuality = false;
        Assert.False(Find("Ground/West").IsActive || Find("Ground/River").IsActive);
        ProfileAssistant.main.IsHighQuality = true;
    }
}
