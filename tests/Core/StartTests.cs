/*
 * Checks that the game comes up whole and that one failing part does not silence the others.
 * Loading the scene "Init" must fill the static `main` of each manager listed; the tests of events
 * and features then build a single manager on a fresh object and put a listener or feature that
 * throws ahead of those that record their calls. One test starts the real program as a process of
 * its own and reads its error output and its log. WorldTest supplies the frames, folders and
 * scenes that the tests work on.
 */
using System.Diagnostics;

namespace Lirra.Tests.Core;

public class StartTests : WorldTest
{
    [Fact]
    public void TheStartUpSceneBringsUpEveryManagerOfTheGame()
    {
        Assets.LoadScene("Init");
        Frames(2);
        Assert.Equal(60, Clock.TargetRate);
        // The scene keeps no roots of its own after two frames, so the managers checked below must
        // not depend on it staying loaded.
        Assert.Empty(Scenes.Find("Init")!.Roots);
        Component?[] managers =
        [
            AiAssistant.main, AnimationAssistant.main, AudioAssistant.main, Content.main, ControlAssistant.main, EventsAssistant.main,
            FieldAssistant.main, LocalizationAssistant.main, LocationsAssistant.main, MechanicsAssistant.main, NotificationsAssistant.main,
            ProfileAssistant.main, ProjectParameters.main, ServiceAssistant.main, SessionAssistant.main, UIAssistant.main,
        ];
        Assert.DoesNotContain(null, managers);
    }

    [Fact]
    public void OneWhoFailsKeepsNobodyFromTheNews()
    {
        var events = new GameObject("Events").Add<EventsAssistant>().Event;
        var heard = new List<string>();
        // In all three events the listener that throws is added first. The second one is heard
        // only if Invoke goes on after the exception.
        events.LevelUnlocked.Add(static () => throw new InvalidOperationException("broken"));
        events.LevelUnlocked.Add(() => heard.Add("level"));
        events.Attention.Add(static _ => throw new InvalidOperationException("broken"));
        events.Attention.Add(heard.Add);
        events.InventoryChanged.Add(static (_, _) => throw new InvalidOperationException("broken"));
        events.InventoryChanged.Add((item, _) => heard.Add(item));
        using var errors = new ExpectedErrors();
        events.LevelUnlocked.Invoke();
        events.Attention.Invoke("trouble");
        events.InventoryChanged.Invoke("gold", 1);
        // Three broken listeners give three error lines, one for each Invoke. The words stand in
        // the order of the calls, so a listener called twice would show here too.
        Assert.Equal(("level trouble gold", 3), (string.Join(' ', heard), errors.Lines.Count));
    }

    /// <summary>Who has started it by a click sees no terminal, and not every desktop shows the window that says so.</summary>
    [Fact]
    public void WhyTheGameCannotStartStandsInItsLog()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "elsewhere nobody can choose its folder");
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Lirra"))
        {
            Environment = { ["XDG_DATA_HOME"] = Folders.Data, ["SDL_VIDEO_DRIVER"] = "none", ["DISPLAY"] = null, ["WAYLAND_DISPLAY"] = null },
            RedirectStandardError = true,
        };
        using var game = Process.Start(start)!;
        // ReadToEnd returns when the program closes its error output, so it comes before
        // WaitForExit: a process that fills the pipe while nobody reads would never end.
        Assert.Contains("There is no screen", game.StandardError.ReadToEnd());
        game.WaitForExit();
        Assert.Contains("There is no screen", File.ReadAllText(Path.Combine(Folders.Data, "Lirra", "log.txt")));
    }

    sealed class Feature(string name, List<string> calls) : IMechanic
    {
        public override void Awake() => calls.Add($"{name} awake");
        public override void Start() => calls.Add($"{name} start");
        public override void OnApplicationFocus(bool focus) => calls.Add($"{name} focus {focus}");
        public override void Reload() => calls.Add($"{name} reload");
    }

    /// <summary>
    /// It throws in two calls, Awake and Reload, and leaves the others as they are inherited. That
    /// is where the two expected error lines come from.
    /// </summary>
    sealed class Broken : IMechanic
    {
        public override void Awake() => throw new InvalidOperationException("broken");
        public override void Reload() => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void FeaturesGetTheirCallsInOneOrderWhateverAnotherDoes()
    {
        using var errors = new ExpectedErrors();
        var calls = new List<string>();
        var host = new GameObject("Host").Add<MechanicsAssistant>();
        // The broken one stands first, so "a awake" and "b awake" appear only if its exception is
        // caught for it alone.
        host.AwakeMechanics([new Broken(), new Feature("a", calls), new Feature("b", calls)]);
        Frames(1);
        Frame.IsFocused = false;
        Frame.IsFocused = true;
        host.Reload();
        // The order goes by call and then by place in the list: both features are awake before
        // either starts, and a comes before b each time.
        Assert.Equal(["a awake", "b awake", "a start", "b start", "a focus False", "b focus False", "a focus True", "b focus True", "a reload", "b reload"], calls);
        Assert.Equal(2, errors.Lines.Count);
    }

    /// <summary>A template is made once to be looked at; the manager that runs stays the one.</summary>
    [Fact]
    public void AManagerOutlivesALookAtItsTemplate()
    {
        Assets.LoadScene("Init");
        var session = SessionAssistant.main;
        // Making the template must not let its copy of the component take over
        // `SessionAssistant.main`, or the running session would be lost to its callers.
        _ = Assets.Template("Session");
        Assert.Same(session, SessionAssistant.main);
    }

    [Fact]
    public void AnItemsOwnListenersHearOfItFirstAndMayJoinMeanwhile()
    {
        var bus = new GameObject("Events").Add<EventsAssistant>();
        var heard = new List<string>();
        // The general listener is added before the item's own, yet is expected after it. The order
        // comes from the kind of listener, not from the time of joining.
        bus.Event.InventoryChanged.Add((item, count) => heard.Add($"all {item} {count}"));
        bus.AddInventoryListener("gold", Listen);
        // Adding the same listener twice counts twice: two added and one removed leave one, so
        // "own gold 5" is heard exactly once.
        bus.AddInventoryListener("gold", Listen);
        bus.RemoveInventoryListener("gold", Listen);
        bus.OnInventoryChanged("gold", 5);
        bus.OnInventoryChanged("life", 1);
        Assert.Equal(["own gold 5", "all gold 5", "all life 1"], heard);

        void Listen(string item, long count)
        {
            heard.Add($"own {item} {count}");
            // It joins while the bus is calling listeners. A collection that is changed while it
            // is being walked would throw here.
            bus.AddInventoryListener("silver", Listen);
        }
    }
}
