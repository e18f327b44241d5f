namespace Lirra.Game;

/// <summary>Shows what it carries once a scene was watched, or until then.</summary>
public sealed class PlayableMask : Component
{
    public string playableId = "";
    public bool activateIfDone;

    protected override void OnStart() => Object.ShowChildren(PlayableActivator.IsWatched(playableId) == activateIfDone);
}

/// <summary>Shows what it carries from one scene to another.</summary>
public sealed class PlayableMaskBetween : Component
{
    public string playableIdOne = "", playableIdTwo = "";

    protected override void OnCreate() => Object.ShowChildren(PlayableActivator.IsWatched(playableIdOne) && !PlayableActivator.IsWatched(playableIdTwo));
}

public enum PlayableMaskType
{
    /// <summary>The scene plays, or was watched.</summary>
    Start = 0,
    Finish = 1,
}

public enum PlayableMaskAction { ShowChildren = 0, HideChildren = 1, NavLine = 2, EnableBehaviour = 3, DisableBehaviour = 4 }

/// <summary>What a scene changes on the map for good.</summary>
public sealed class PlayableMaskElement
{
    public string playableId = "";
    public PlayableMaskType maskType;
    public PlayableMaskAction maskAction;

    /// <summary>A waypoint.</summary>
    public float fValue;

    public Component? behaviour;

    internal bool Holds(string? playing) => maskType == PlayableMaskType.Start && playing == playableId || PlayableActivator.IsWatched(playableId);

    internal void Apply(GameObject at)
    {
        switch (maskAction)
        {
            case PlayableMaskAction.ShowChildren or PlayableMaskAction.HideChildren:
                at.ShowChildren(maskAction == PlayableMaskAction.ShowChildren);
                break;
            case PlayableMaskAction.NavLine when at.Get<NavLineAgent>() is { } agent:
                agent.waypoint = fValue;
                break;
            case PlayableMaskAction.EnableBehaviour or PlayableMaskAction.DisableBehaviour when behaviour.Exists():
                behaviour.Enabled = maskAction == PlayableMaskAction.EnableBehaviour;
                break;
        }
    }
}

/// <summary>Lets several scenes change an object, one after the other: the last that holds counts.</summary>
public sealed class PlayableMaskComplex : Component
{
    public List<PlayableMaskElement> maskElements = [];

    protected override void OnCreate()
    {
        EventsAssistant.main.Event.CutsceneStart.Add(Refresh);
        EventsAssistant.main.Event.CutsceneFinish.Add(Refresh);
    }

    protected override void OnDestroy()
    {
        EventsAssistant.main?.Event.CutsceneStart.Remove(Refresh);
        EventsAssistant.main?.Event.CutsceneFinish.Remove(Refresh);
    }

    protected override void OnStart() => Refresh();

    /// <param name="playing">the scene of which the news tells: as it begins, nobody else knows yet that it plays</param>
    public void Refresh(string? playing = null)
    {
        playing ??= PlayableActivator.GetActivePlayable()?.playableId;
        foreach (var element in maskElements)
            if (element.Holds(playing))
                element.Apply(Object);
    }
}

/// <summary>Gives all figures that it carries another material once a scene was watched, or until then. There is no way back.</summary>
public sealed class PlayableMaskSkinnedMaterial : Component
{
    public string playableId = "";
    public bool changeIfDone;
    public Material? changeMaterial;

    /// <summary>Set by a scene, the change comes at once.</summary>
    public bool switchMaterial;

    bool _lastSwitchMaterial;

    protected override void OnCreate()
    {
        _lastSwitchMaterial = switchMaterial;
        EventsAssistant.main.Event.CutsceneFinish.Add(OnCutsceneFinish);
    }

    protected override void OnDestroy() => EventsAssistant.main?.Event.CutsceneFinish.Remove(OnCutsceneFinish);

    protected override void OnStart()
    {
        if (PlayableActivator.IsWatched(playableId) == changeIfDone)
            ChangeMaterial();
    }

    void OnCutsceneFinish(string id)
    {
        if (id == playableId && changeIfDone)
            ChangeMaterial();
    }

    protected override void LateStep()
    {
        if (switchMaterial && !_lastSwitchMaterial)
            ChangeMaterial();
        _lastSwitchMaterial = switchMaterial;
    }

    void ChangeMaterial()
    {
        foreach (var figure in Object.GetAllBelow<SkeletonView>(inactive: true))
            figure.GivenMaterial = changeMaterial;
    }
}

static class MaskedChildren
{
    public static void ShowChildren(this GameObject at, bool visible)
    {
        foreach (var child in at.Children.ToArray())
            child.IsActive = visible;
    }
}
