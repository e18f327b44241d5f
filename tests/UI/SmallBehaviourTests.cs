/*
 * Tries out small UI components one at a time. Add prepares a component on an inactive object and
 * then switches it on, so its settings are in place when it wakes. A test then calls the component
 * directly or lets frames pass, and reads its state. Delays are given in seconds but waits in
 * frames; the numbers here fit a frame of about 1/30 s.
 */
namespace Lirra.Tests.UI;

public class SmallBehaviourTests : WorldTest
{
    static T Add<T>(string name, Action<T>? prepare = null) where T : Component, new()
    {
        var item = new GameObject(name) { IsActive = false };
        item.Add<Box>();
        var component = item.Add<T>();
        prepare?.Invoke(component);
        item.IsActive = true;
        return component;
    }

    [Fact]
    public void RingsOfForwardedClicksEnd()
    {
        var buttons = new[] { "A", "B", "C" }.Select(name => Add<TouchMultiplexor>(name)).ToArray();
        // Each button forwards to all three, itself included, and only B also reaches the ear. One
        // click must therefore be heard just once, and two frames later a click on C must get
        // through again.
        foreach (var one in buttons)
            one.transforms = [.. buttons.Select(other => other.Object)];
        var heard = Add<Ear>("Ear");
        buttons[1].transforms = [.. buttons[1].transforms, heard.Object];
        buttons[0].OnClick();
        Assert.Equal(1, heard.clicks);
        Frames(2);
        buttons[2].OnClick();
        Assert.Equal(2, heard.clicks);
    }

    sealed class Ear : Component
    {
        public int clicks;

        public void OnClick() => clicks++;
    }

    [Fact]
    public void ATwoFacedButtonTellsOnlyChanges()
    {
        var told = new List<ToggleButton.State>();
        var toggle = Add<ToggleButton>("Toggle", one => (one.normal, one.pressed, one.disabled) = (Add<Button>("Normal"), Add<Button>("Pressed"), new("Off")));
        toggle.onStateChanged += told.Add;
        Assert.Equal((true, false, false), (toggle.normal.Object.IsActive, toggle.pressed.Object.IsActive, toggle.disabled!.IsActive));
        // Already Normal, so nothing is told. The click makes it Pressed, SetDisabled makes it
        // Disabled, and Toggle changes nothing while disabled: two entries from four calls.
        toggle.SetState(ToggleButton.State.Normal);
        toggle.normal.Click();
        toggle.SetDisabled(true);
        toggle.Toggle();
        Assert.Equal([ToggleButton.State.Pressed, ToggleButton.State.Disabled], told);
        Assert.Equal((false, false, true), (toggle.normal.Object.IsActive, toggle.pressed.Object.IsActive, toggle.disabled.IsActive));
    }

    [Fact]
    public void PartsOfAWindowComeInAfterTheirOwnDelays()
    {
        FadeAnimationUI Part(float delay) => Add<FadeAnimationUI>("Part", part => (part.delay, part.fadeDuration, part.canvasGroup) = (delay, 0.1f, part.Object.Add<FadeGroup>()));
        // The delays add up: the first part fades from 0.5 to 0.6 s, the second from 0.75 to 0.85
        // s. After 20 frames (about 0.67 s) only the first is full, after 28 (about 0.93 s) both
        // are.
        var window = Add<DelayedAnimationController>("Window", one => (one.delay, one.playOnEnable, one.pieces) = (0.5f, true, [Part(0), Part(0.25f)]));
        float[] Alphas() => [.. window.pieces.Select(part => part.canvasGroup!.Alpha)];
        Assert.Equal([0, 0], Alphas());
        Frames(20);
        Assert.Equal([1, 0], Alphas());
        Frames(8);
        Assert.Equal([1, 1], Alphas());
        window.Object.IsActive = false;
        window.Object.IsActive = true;
        Assert.Equal([0, 0], Alphas());
    }

    [Fact]
    public void ARandomPagePrefersThoseOfThePlayersLevel()
    {
        var profile = (new GameObject("Profile") { IsActive = false }.Add<ProfileAssistant>().local_profile = new());
        var random = Add<RandomPage>("Random", page =>
        {
            for (var i = 0; i < 4; i++)
                _ = new GameObject($"{i}", page.Object);
            page.customPages = [new() { page = page.Object.Child("2"), levelNumber = 9 }];
        });
        HashSet<string> Seen()
        {
            var seen = new HashSet<string>();
            // If the four pages are equally likely, 60 draws miss one of them about once in eight
            // million runs, so the count of four is steady.
            for (var i = 0; i < 60; i++)
            {
                random.Object.IsActive = false;
                random.Object.IsActive = true;
                seen.Add(Assert.Single(random.Object.Children, child => child.IsActive).Name);
            }
            return seen;
        }
        Assert.Equal(4, Seen().Count);
        profile.CurrentLevel = 9;
        Assert.Equal(["2"], Seen());
    }

    [Fact]
    public void AToastLivesAsLongAsItsClip()
    {
        var toast = Add<Toast>("Toast", one =>
        {
            one.toastAnimation = one.Object.Add<ClipPlayer>();
            one.toastAnimation.AddClip(MotionClip.Find("WindowHide"));
        });
        Frames(3);
        Assert.True(toast.Exists());
        // The toast is there after 3 frames and gone after 9, so the length of WindowHide has to
        // lie between; a longer clip needs more frames here.
        Frames(6);
        Assert.False(toast.Exists());
    }

    [Fact]
    public void AnInvitationPulsesOnlyOnItsPageAndForNewPlayers()
    {
        var profile = (new GameObject("Profile") { IsActive = false }.Add<ProfileAssistant>().local_profile = new());
        profile.CurrentLevel = 10;
        var pages = new GameObject("Pages").Add<UIAssistant>();
        pages.pages.AddRange([new() { type = PageType.Store }, new() { type = PageType.LevelList }]);
        TouchMe Invite(int maxLevel) => Add<TouchMe>("Invite", one => (one.activePageType, one.maxLevel, one.delay) = (PageType.Store, maxLevel, 0.2f));
        // The player's level is 10, so a maxLevel of 10 still lets the pulse run and 9 does not.
        // The delay of 0.2 s is about 6 frames from the page's opening: 5 frames show no change,
        // 15 do.
        var (invited, known) = (Invite(10), Invite(9));
        Frames(20);
        Assert.Equal(1, invited.Object.LocalScale.X);
        pages.ShowPage(PageType.Store);
        Frames(5);
        Assert.Equal(1, invited.Object.LocalScale.X);
        Frames(10);
        Assert.NotEqual(1, invited.Object.LocalScale.X);
        Assert.Equal(1, known.Object.LocalScale.X);
        pages.ShowPage(PageType.LevelList);
        // Two frames let the pulse stop; the scale then has to stay where it is, which need not be
        // 1.
        Frames(2);
        var still = invited.Object.LocalScale.X;
        Frames(5);
        Assert.Equal(still, invited.Object.LocalScale.X);
    }

    [Fact]
    public void APumpingButtonHoldsStillWhileItIsPressed()
    {
        var button = Add<PumpButton>("Pump", one => one.Object.Add<KelvoButton>());
        Frames(30);
        Assert.InRange(button.Object.LocalScale.X, 1.01f, 1.1f);
        button.Get<KelvoButton>()!.OnButtonPressed.Invoke();
        // The press is not released. Forty frames let the button come to its hold, and the next
        // thirty must not change its scale.
        Frames(40);
        var held = button.Object.LocalScale.X;
        Frames(30);
        Assert.Equal(held, button.Object.LocalScale.X);
    }

    [Fact]
    public void ABlinkGoesOnWhileTheGameStandsStill()
    {
        // With π as frequency the wave makes half a turn per second: 0.5 at the start, 1 after 15
        // frames more, 0 after another 30. It must run on although Clock.Scale is 0.
        var blink = Add<BlinkUI>("Blink", one => (one.graphic, one.frequency) = (one.Object.Add<Image>(), MathF.PI));
        Clock.Scale = 0;
        Frames(1);
        Assert.Equal(0.5f, blink.graphic!.Color.A);
        Frames(15);
        Assert.Equal(1, blink.graphic.Color.A, 0.01f);
        Frames(30);
        Assert.Equal(0, blink.graphic.Color.A, 0.01f);
    }

    [Fact]
    public void APriceThatIsGreyedStaysSo()
    {
        var button = Add<KelvoButton>("Buy");
        button.Interactable = false;
        // Added after the button is greyed; the 40 frames give it time to act, and it must not
        // light the button again.
        button.Object.Add<CostlyButton>();
        Frames(40);
        Assert.Equal(ControlState.Disabled, button.State);
    }
}
