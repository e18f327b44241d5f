using System.Globalization;

namespace Lirra.Game;

/// <summary>
/// Runs the game's lessons: the first unfinished one that accepts what happens in the game starts, and nothing else until it is
/// over. What a lesson is about may go away while it runs; then it is broken off and comes again.
/// </summary>
public sealed class Tutorial : IMechanic
{
    /// <summary>Arrows point at things from here.</summary>
    public Canvas? targetCanvas;

    readonly OrderedDictionary<string, ITutorial> _tutorials = [];
    ITutorial? _currentTutorial;
    Routine? _tutorialRoutine, _watchdogRoutine;
    bool _active;

    public Canvas? TargetCanvas => targetCanvas.OrNone();

    public static bool IsActive() => MechanicsAssistant.main.OrNone()?.tutorial._active == true;

    public override void Awake() => Reload();

    public override void Reload()
    {
        _tutorials.Clear();
        foreach (var lesson in Lessons.All())
            Register(lesson);
    }

    void Register(ITutorial tutorial)
    {
        if (!IsDone(tutorial.Name))
            _tutorials.Add(tutorial.Name, tutorial);
    }

    static bool IsDone(string name) => ProfileAssistant.main.OrNone()?.local_profile.IsTutorialDone(name) == true;

    public void SendEvent(TutorialEvents tutorialEvent, int parameter) => SendEvent(tutorialEvent, parameter.ToString(CultureInfo.InvariantCulture));

    /// <summary>For the running lesson; when none runs, the first that waits for the event starts.</summary>
    public void SendEvent(TutorialEvents tutorialEvent, string parameter = "")
    {
        if (_active)
        {
            _currentTutorial?.OnEvent(tutorialEvent, parameter);
            return;
        }
        foreach (var (name, tutorial) in _tutorials)
            if (tutorial.IsMatchEvent(tutorialEvent, parameter) && !IsDone(name))
            {
                StartTutorial(name, tutorial);
                return;
            }
    }

    public void StartTutorial(string name, ITutorial tutorial)
    {
        _tutorialRoutine = StartCoroutine(TutorialRoutine(name, tutorial));
        _watchdogRoutine = StartCoroutine(WatchdogRoutine(tutorial));
    }

    IEnumerator TutorialRoutine(string name, ITutorial tutorial)
    {
        (_active, _currentTutorial) = (true, tutorial);
        yield return null;
        tutorial.Start();
        yield return tutorial.Tutorial();
        if (!tutorial.IsAbort)
            ProfileAssistant.main.local_profile.SetTutorialDone(name);
        End();
        StopAllCoroutines();
    }

    IEnumerator WatchdogRoutine(ITutorial tutorial)
    {
        while (!tutorial.Interrupted())
            yield return null;
        _watchdogRoutine = null;
        AbortTutorial();
    }

    void End() => (_active, _currentTutorial) = (false, null);

    /// <summary>It stays unfinished and begins anew with the next event that it waits for.</summary>
    public void AbortTutorial()
    {
        if (_currentTutorial is not { } tutorial)
            return;
        StopAllCoroutines();
        tutorial.HideAllAndPlay();
        End();
    }

    /// <summary>The player knows how to swap.</summary>
    public void DisableBasicsTutorial()
    {
        if (_currentTutorial is not { } tutorial)
            return;
        tutorial.OnBasicsSkipped();
        AbortTutorial();
        MechanicsAssistant.main.analytics.SendDesignEvent("tutorial_skip", (long)ProfileAssistant.main.local_profile.CurrentLevel);
    }

    void StopAllCoroutines()
    {
        var (lesson, watchdog) = (_tutorialRoutine, _watchdogRoutine);
        _tutorialRoutine = _watchdogRoutine = null;
        StopCoroutine(lesson);
        StopCoroutine(watchdog);
    }
}
