using System.Globalization;

namespace Lirra.Game;

/// <summary>
/// A lesson: a routine whose steps lock input, light up what matters, say a sentence and wait for what the player does. The
/// class's name is saved with those who have finished it.
/// </summary>
public abstract partial class ITutorial
{
    const string BasicsKey = "ShowBasics";

    TutorialEvents _lastTutorialEvent;
    string _lastParameter = "", _savedParameter = "";
    Button? _button;
    int _step;

    public string Name => GetType().Name;

    /// <summary>Set by a lesson that has to come again.</summary>
    public bool IsAbort { get; protected set; }

    /// <summary>False for players who have skipped the very first lesson.</summary>
    public static bool CanShowBasics
    {
        get => Preferences.GetInt(BasicsKey, 1) != 0;
        set
        {
            Preferences.SetInt(BasicsKey, value ? 1 : 0);
            Preferences.Save();
        }
    }

    public abstract bool IsMatchEvent(TutorialEvents tutorialEvent, string parameter);
    public abstract IEnumerator Tutorial();

    /// <summary>What the lesson is about is gone. Asked every frame.</summary>
    public virtual bool Interrupted() => false;

    internal void Start() => IsAbort = false;

    internal void OnEvent(TutorialEvents tutorialEvent, string parameter) => (_lastTutorialEvent, _lastParameter) = (tutorialEvent, parameter);

    internal void OnBasicsSkipped() => CanShowBasics = false;

    /// <summary>Takes everything away that the lesson has put up, and gives the player all input back.</summary>
    internal void HideAllAndPlay()
    {
        HideFieldMask();
        HideDialog();
        HideSmoothHole();
        HideArrow();
        HideHand();
        HideSkipButton();
        IsFieldInput = true;
        IsUIInput = true;
        IsLocationInput = true;
        // A wait that was broken off must not be met by what happened in it.
        StopListening();
        OnEvent(TutorialEvents.None, "");
    }

    // Waiting

    protected IEnumerator WaitEvent(TutorialEvents tutorialEvent, int parameter) => WaitEvent(tutorialEvent, parameter.ToString(CultureInfo.InvariantCulture));

    /// <summary>Until the event has come since the last wait; without a parameter any will do.</summary>
    protected IEnumerator WaitEvent(TutorialEvents tutorialEvent, string parameter = "")
    {
        if (tutorialEvent == TutorialEvents.ButtonClicked)
            ListenTo(parameter);
        while (_lastTutorialEvent != tutorialEvent || parameter != "" && _lastParameter != parameter)
        {
            CheckInputState();
            yield return null;
        }
        CountStep();
        OnEvent(TutorialEvents.None, "");
    }

    void ListenTo(string name)
    {
        StopListening();
        _savedParameter = name;
        _button = FindButton(name);
        _button?.onClick.Add(OnButtonClicked);
    }

    void StopListening()
    {
        _button.OrNone()?.onClick.Remove(OnButtonClicked);
        _button = null;
    }

    void OnButtonClicked()
    {
        StopListening();
        OnEvent(TutorialEvents.ButtonClicked, _savedParameter);
    }

    /// <summary>Says a sentence and waits until the player has read it.</summary>
    /// <param name="offsetBySlots">the offset counts slots of the board</param>
    protected IEnumerator WaitDialog(string key, float offsetX, float offsetY, TutorialDialog.Align align = TutorialDialog.Align.Center, bool offsetBySlots = false)
    {
        Show(new(key, align, new(offsetX, offsetY), offsetBySlots, hasButton: true));
        while (Windows.IsOpen(PageType.TutorialPopup))
        {
            CheckInputState();
            yield return null;
        }
        CountStep();
    }

    void CountStep() => MechanicsAssistant.main.analytics.SendDesignEvent("tutorial_" + Name, (long)++_step);

    // Saying

    /// <summary>Says a sentence that stays until it is hidden.</summary>
    protected static void ShowDialog(string key, float offsetX, float offsetY, TutorialDialog.Align align = TutorialDialog.Align.Center)
        => Show(new(key, align, new(offsetX, offsetY), offsetBySlots: false, hasButton: false));

    static void Show(TutorialDialog dialog)
    {
        TutorialPopup.DialogSettings = dialog;
        UIAssistant.main.ShowPage(PageType.TutorialPopup);
    }

    protected static void HideDialog() => UIAssistant.main.HidePage(PageType.TutorialPopup);

    protected static void ShowSkipButton(Side side, float offsetX, float offsetY) => SkipTutor.Show(side, offsetX, offsetY);
    protected static void HideSkipButton() => SkipTutor.Hide();
}
