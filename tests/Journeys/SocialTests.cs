/*
 * Checks whose account the game keeps, that connecting is rewarded once, and that a late reward
 * can be closed in a level. Analytics.Social is the network the game asks: one test puts Forgetful
 * there, another uses the practice network, whose window offers a failure and two accounts. The
 * last test calls the handler for a finished login itself.
 */
using Lirra.Tests.Play;

namespace Lirra.Tests.Journeys;

public class SocialTests : GameTest
{
    /// <summary>Knows the first player, and nobody after that.</summary>
    sealed class Forgetful : SocialNetwork
    {
        int asked;

        public override bool IsLoggedIn => true;
        public override void Login(string[] permissions, Action<Answer> answered) => answered(new(false));
        /// <summary>
        /// Compares before it counts: the first call sees 0 and gets the id "first", later calls
        /// see 1 and more and get a profile without an id.
        /// </summary>
        public override void AskProfile(Action<Profile?> answered) => answered(new(asked++ == 0 ? "first" : null, "Guest", null));
        public override void Logout() { }
    }

    [Fact]
    public void NobodyGetsTheAccountOfWhoWasHereBefore()
    {
        var usual = Analytics.Social;
        Analytics.Social = new Forgetful();
        try
        {
            StartOnMap();
            var analytics = MechanicsAssistant.main.analytics;
            analytics.FacebookLogin();
            Assert.Equal("first", analytics.FacebookUserId);
            analytics.FacebookLogin();
            // A profile without an id has to clear the one from before, not leave "first" in
            // place.
            Assert.Equal("", analytics.FacebookUserId);
        }
        finally
        {
            Analytics.Social = usual;
        }
    }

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
        // A failed login leaves the window open and nothing connected, so the same button can be
        // tapped again.
        Assert.Equal((PageType.FbConnectPopup, false), (Page, Profile.ConnectedFbAccount));

        Tap("FbConnectPopup/Frame/Connect");
        WaitUntil(() => CPanel.uiAnimation == 0, "the network asks");
        Tap("PracticeNetworkPopup/Frame/Rose");
        WaitForPage(PageType.RewardPopup);
        Tap("RewardPopup/Frame/Collect");
        WaitForMap();
        Assert.Equal((gold + 200, "practice-rose"), (Profile["gold"], MechanicsAssistant.main.analytics.FacebookUserId));
        // Inactive objects are searched too: the sign has to be gone, not just hidden.
        Assert.Null(SceneUtils.FindObject("FbConnectSign", includeInactive: true));

        MechanicsAssistant.main.analytics.FacebookLogout();
        Assert.Equal("", MechanicsAssistant.main.analytics.FacebookUserId);
        MechanicsAssistant.main.analytics.FacebookLogin();
        WaitUntil(() => CPanel.uiAnimation == 0, "the network asks");
        Tap("PracticeNetworkPopup/Frame/Lily");
        Frames(60);
        // The second account is another one, yet the gold stays at 200 above the start, not 400,
        // and no reward window lies over the map.
        Assert.Equal((gold + 200, PageType.LevelList), (Profile["gold"], Page));
    }

    /// <summary>A network that answers slowly finds the player in a level, or on the way into one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ThanksThatComeLateCanBeLeft(bool isPlaying)
    {
        StartOnMap();
        LocationsAssistant.main.LoadLevel(1);
        // With true the board can already be played. With false the level is still showing its
        // targets.
        WaitUntil(() => isPlaying ? Bot.CanAct : Page == PageType.TapeLevelTargets, "the player is off");
        // Stands for the network's answer, which arrives now, whatever page the player has
        // reached.
        MechanicsAssistant.main.fbConnect.OnFacebookLoggedIn();
        Frames(90);
        Tap("RewardPopup/Frame/Collect");
        // In both cases closing the reward has to lead to a board that can be played.
        WaitUntil(() => Page == PageType.Field && Bot.CanAct, "the board can be played");
    }
}
