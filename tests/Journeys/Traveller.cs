using Lirra.Tests.Play;

namespace Lirra.Tests.Journeys;

/// <summary>
/// A player who wants to see it all: plays whatever level comes next, follows lessons, watches the story, and answers each window by the
/// first button that leads on.
/// </summary>
public sealed class Traveller
{
    /// <summary>Frames that it looks at a window before it answers.</summary>
    const int LookTime = 12;

    static readonly List<string> done = [];

    readonly Random random = new(5);
    readonly Pupil pupil = new(3);
    Bot bot = new();
    PageType seen;
    int looking;

    static SessionAssistant Session => SessionAssistant.main;
    static UserProfile Profile => ProfileAssistant.main.local_profile;

    public static bool IsOnMap => UIAssistant.main.GetCurrentPage() == PageType.LevelList && CPanel.uiAnimation == 0
        && !ServiceAssistant.main.IsServiceBusy() && Location.main is { InputEnabled: true } && !PlayableActivator.IsAnyActive;

    /// <summary>What it pressed last.</summary>
    public string Story => string.Join(", ", done.TakeLast(12));

    /// <summary>Levels begun, lost ones too.</summary>
    public int Tries { get; private set; }

    /// <summary>Does its part of one frame.</summary>
    public void Act()
    {
        var page = UIAssistant.main.GetCurrentPage();
        if (page != seen)
            (seen, looking) = (page, 0);
        looking++;
        // A lesson about the map may itself wait until a window has gone.
        if (Game.Tutorial.IsActive() && page != PageType.Field && (page == PageType.LevelList || looking < LookTime * 40))
            pupil.Act();
        else if (Session.isPlaying && page == PageType.Field)
            Assert.True(bot.Act(), $"nothing to do in level {Profile.CurrentLevel}");
        else if (looking % LookTime == 0 && CPanel.uiAnimation == 0 && !PlayableActivator.IsAnyActive)
            GoOn(page);
    }

    void GoOn(PageType page)
    {
        if (page == PageType.LevelStartPopup)
        {
            Tries++;
            bot = new();
            Press("Play");
        }
        else if (page == PageType.LevelList && IsOnMap)
        {
            if (RacePopup.SidebarWindow is { IsOpen: true })
                Injected.Key(Key.Escape);
            else
                Press(GameObject.Find("LevelListUI/Safe/Way/Play")?.Get<Button>());
        }
        else if (page == PageType.GiveUp)
            Press("Leave");
        else if (page != PageType.Loading || !GameLoader.IsTermsOfUseAccepted)
            Answer(page);
    }

    /// <summary>Any button of the window in front. Nothing is bought: who runs out of gold can't be stopped by a shop.</summary>
    void Answer(PageType page)
    {
        if (looking > LookTime * 20)
            Injected.Key(Key.Escape);
        var window = page == PageType.WaitingFrame ? GameObject.Find("PracticeStorePopup") : UIAssistant.main.GetPanel(page)?.Object;
        var buttons = window?.GetAllBelow<Button>().FindAll(static button => button is { IsActiveAndEnabled: true, IsInteractable: true }) ?? [];
        if (buttons.Find(static button => button.Object.Name is "CloseButton" or "Close" or "Take" or "Accept") is { } leading && looking < LookTime * 6)
            Press(leading);
        else if (buttons.Count > 0)
            Press(buttons[random.Next(buttons.Count)]);
    }

    static void Press(string name) => Press(UIAssistant.main.GetPanel(UIAssistant.main.GetCurrentPage())!.Object.GetAllBelow<Button>().Find(button => button.Object.Name == name));

    static void Press(Button? button)
    {
        if (button == null)
            return;
        done.Add($"{UIAssistant.main.GetCurrentPage()}: {button.Object.Name}");
        Canvas.UpdateAll();
        Span<Vector3> corners = stackalloc Vector3[4];
        button.Object.Box!.WorldCorners(corners);
        Injected.Click(Camera.Main!.ToScreen((corners[0] + corners[2]) / 2));
    }
}
