namespace Lirra.Tests.Journeys;

public class SocialTests : GameTest
{
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void ConnectingAnAccountIsThankedForOnce(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        var gold = Profile["gold"];
        TakePicture("connect-widget");
        Tap("FbConnectSign");
        WaitForPage(PageType.FbConnectPopup);
        Frames(70);
        TakePicture("connect");
        Tap("FbConnectPopup/Frame/Connect");
        WaitUntil(() => CPanel.uiAnimation == 0, "the network asks");
        Frames(10);
        TakePicture("practice-network");
        Tap("PracticeNetworkPopup/Frame/Fail");
        Frames(30);
        Assert.Equal((PageType.FbConnectPopup, false), (Page, Profile.ConnectedFbAccount));

        Tap("FbConnectPopup/Frame/Connect");
        WaitUntil(() => CPanel.uiAnimation == 0, "the network asks");
        Tap("PracticeNetworkPopup/Frame/Rose");
        WaitForPage(PageType.RewardPopup);
        Tap("RewardPopup/Frame/Collect");
        WaitForMap();
        Assert.Equal((gold + 200, "practice-rose"), (Profile["gold"], MechanicsAssistant.main.analytics.FacebookUserId));
        Assert.Null(SceneUtils.FindObject("FbConnectSign", includeInactive: true));

        MechanicsAssistant.main.analytics.FacebookLogout();
        Assert.Equal("", MechanicsAssistant.main.analytics.FacebookUserId);
        MechanicsAssistant.main.analytics.FacebookLogin();
        WaitUntil(() => CPanel.uiAnimation == 0, "the network asks");
        Tap("PracticeNetworkPopup/Frame/Lily");
        Frames(60);
        Assert.Equal((gold + 200, PageType.LevelList), (Profile["gold"], Page));
    }
}
