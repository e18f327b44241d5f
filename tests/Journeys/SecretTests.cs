/*
 * Follows a secret on the map from the first tap to the won level, and checks gifts and secrets
 * that wait for something else. The door carries a SecretEntry, and the state behind it is asked
 * from MechanicsAssistant.main.secrets by Id. Door is looked up anew at each use and among active
 * objects only, so a map has to be loaded before it is read.
 */
using Lirra.Tests.Play;

namespace Lirra.Tests.Journeys;

public class SecretTests : GameTest
{
    const string Id = "secret_garden";

    static GameObject Door => SceneUtils.FindObject("Ground/Secret", includeInactive: false)!;

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void ATableUnderTheMushrooms(int width, int height)
    {
        Screen.Set(width, height);
        Dice.Seed(7);
        StartOnMap();
        Look();
        TakePicture("secret-1-hidden");
        TapOnMap(Door);
        WaitForPage(PageType.SecretFoundPopup);
        Frames(20);
        // Comes 20 frames after the popup and must not close it. The same tap 60 frames later
        // does.
        Tap(new Vector2(Screen.Width / 2f, 40));
        Assert.Equal(PageType.SecretFoundPopup, Page);           // nobody misses it
        Frames(20);
        TakePicture("secret-2-found");
        Frames(40);
        Tap(new Vector2(Screen.Width / 2f, 40));
        WaitForMap();
        // The secret is found but the player's level is too low: the page stays the map. With
        // level 20, set below, a tap on the pin opens the start window.
        TapOnMap(Door);
        Frames(20);
        TakePicture("secret-3-locked");
        Assert.Equal(PageType.LevelList, Page);

        Profile.CurrentLevel = 20;
        Tap(new Vector2(Screen.Width / 2f, 40));
        Frames(20);
        TakePicture("secret-3b");
        var pin = Door.GetBelow<SecretPin>()!.question.Bounds;
        // Aims at the middle of the pin, 0.1 below its upper edge, and turns that point of the
        // world into one on the screen.
        Tap(Location.main!.mainCamera.ToScreen(pin.Center with { Y = pin.Max.Y - 0.1f }));
        WaitForPage(PageType.LevelStartPopup);
        Frames(30);
        TakePicture("secret-4-start");
        Assert.True(SceneUtils.FindObject("SUBoosterDoublebird", includeInactive: false)!.Get<Button>()!.Interactable);
        Tap("Ribbon/Secret/Info");
        WaitForPage(PageType.SecretInfoPopup);
        TakePicture("secret-5-info");
        Tap("SecretInfoPopup/Frame/Button");
        WaitForPage(PageType.LevelStartPopup);

        var (lifes, bombs) = (Profile["life"], Profile["bomb"]);
        // Set while the start window is open and before Play, so that the level is played with a
        // limit of 30.
        LevelProfileUtils.Current!.limit = 30;
        Tap("LevelStartPopup/Play");
        WaitUntil(() => Bot.CanAct, "the level can be played");
        TakePicture("secret-6-level");
        // One act each frame until the session ends. An act that finds nothing to do fails the
        // test at once, so the loop can't turn idly.
        for (var bot = new Bot(); SessionAssistant.main.isPlaying; Frames(1))
            Assert.True(bot.Act(), $"nothing to do in the level, page {Page}");
        WaitUntil(() => Page != PageType.Field && CPanel.uiAnimation == 0, "the map is back");
        Frames(40);
        TakePicture("secret-7-won");
        // Winning costs no life, brings three bombs and leaves the player at level 20.
        Assert.Equal((lifes, bombs + 3, 20), (Profile["life"], Profile["bomb"], Profile.CurrentLevel));
        Assert.True(MechanicsAssistant.main.secrets.GetSecretEntity(Id)!.IsDone);
    }

    [Fact]
    public void AGiftIsGivenOnce()
    {
        StartOnMap();
        var gift = new SecretGift(new() { secretId = "gift", gift = new() { reward = Reward.FromKeyValue("gold", 50) } });
        var gold = Profile["gold"];
        Assert.True(gift is { IsValid: true, IsDone: false, IsOpened: true });
        gift.EnterSecret();
        // Entered a second time before any frame has passed: the gold may rise by 50, not by 100.
        gift.EnterSecret();
        Frames(60);
        Assert.Equal(gold + 50, Profile["gold"]);
        Assert.True(gift.IsDone);
        Assert.False(new SecretGift(new()).IsValid);
    }

    /// <summary>One that waits for something else on the map can't be found before.</summary>
    [Fact]
    public void ASecretMayWaitForAnother()
    {
        StartOnMap();
        var (entry, figure) = (Door.Get<SecretEntry>()!, Location.main!.Object.GetBelow<TalkingCharacter>()!.GetBelow<SkeletonView>()!);
        // Switched off while the condition and the animations are exchanged, so that the entry is
        // enabled with the new ones in place.
        entry.Enabled = false;
        entry.appearCondition = new()
        {
            actionType = SecretEntry.ActionCondition.ActionType.Object2DEvent,
            object2DInteraction = Location.main.Object.GetBelow<Object2DInteraction>(),
        };
        (entry.skeletonAnimation, entry.appearAnimation, entry.idleAnimation) = (figure, "startle", "look");
        entry.Enabled = true;
        // A click before the condition is met must change nothing: the secret stays unfound and
        // the figure is not startled.
        entry.OnClick();
        Assert.False(MechanicsAssistant.main.secrets.GetSecretEntity(Id)!.IsFound);
        Assert.NotEqual("startle", figure.State.Current(0)?.Name);

        // This is the event the condition names. Within two frames the figure is startled, and the
        // same click as before now finds the secret.
        entry.appearCondition.object2DInteraction!.Play();
        Frames(2);
        Assert.Equal("startle", figure.State.Current(0)?.Name);
        entry.OnClick();
        Assert.True(MechanicsAssistant.main.secrets.GetSecretEntity(Id)!.IsFound);
    }

    static void Look()
    {
        Location.main!.Get<IWorldController>()!.ShowTarget(Door, 0, Vector3.Zero);
        Frames(5);
    }
}
