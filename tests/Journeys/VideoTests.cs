namespace Lirra.Tests.Journeys;

/// <summary>Videos that pay, with the practice ones.</summary>
public class VideoTests : GameTest
{
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void AVideoIsShownAndThankedFor(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        AudioAssistant.main.MuteMusic(true);
        var earned = new List<bool>();
        var analytics = MechanicsAssistant.main.analytics;
        Assert.True(analytics.ShowRewardedVideo(earned.Add));
        Assert.False(analytics.ShowRewardedVideo(earned.Add));
        Assert.True(AudioAssistant.main.IsSoundMuted());
        Frames(110);
        TakePicture("practice-video");
        WaitUntil(() => earned.Count > 0, "the video is over");
        Assert.Equal([true], earned);
        Assert.Equal((true, false), (AudioAssistant.main.IsMusicMuted(), AudioAssistant.main.IsSoundMuted()));

        ProfileAssistant.main.local_profile["gold"] += 250;
        VideoWatchedThanksPopup.Show("gold", 250);
        WaitForPage(PageType.VideoWatchedThanksPopup);
        Frames(60);
        TakePicture("video-thanks");
        Tap("VideoWatchedThanksPopup/Frame/Take");
        WaitForMap();
    }

    [Fact]
    public void WhoClosesItEarlyEarnsNothingAndHearsTheGameAgain()
    {
        StartOnMap();
        var earned = new List<bool>();
        MechanicsAssistant.main.analytics.ShowRewardedVideo(earned.Add);
        Frames(60);
        Tap("PracticeVideo/CloseButton");
        Frames(5);
        Assert.Equal([false], earned);
        Assert.Equal((false, false), (AudioAssistant.main.IsMusicMuted(), AudioAssistant.main.IsSoundMuted()));
    }
}
