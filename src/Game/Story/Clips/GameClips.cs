namespace Lirra.Game;

public enum GameControlType { None = 0, EnterLevel = 1, EnterLocation = 2, EnterSecret = 3 }

/// <summary>Leads from the scene to a level, a location or a secret.</summary>
public sealed class GameControl : OnceClip
{
    public GameControlType type;
    public int number;
    public string strValue = "";

    protected override void Act()
    {
        if (SceneTrial.IsRunning)
        {
            // Who looks at a scene stays with it.
            Log.Info(type == GameControlType.EnterLevel ? $"Starting level {number}" : $"{type}: {strValue}");
            return;
        }
        switch (type)
        {
            case GameControlType.EnterLevel:
                BubblePopup.Hide(true);
                LocationsAssistant.main.LoadLevel(number);
                break;
            case GameControlType.EnterLocation when LocationsAssistant.main.GetLocationInfo(strValue) is { enabled: true }:
                LocationsAssistant.main.LoadLocation(strValue);
                SessionAssistant.Reset();
                break;
            case GameControlType.EnterLocation:
                LocationsAssistant.main.LoadLastScene(true);
                break;
            case GameControlType.EnterSecret:
                MechanicsAssistant.main.secrets.GetSecretEntity(strValue)?.EnterSecret();
                break;
        }
    }
}

public enum UIControlType { None = 0, ShowPage = 1, HidePage = 2 }

public sealed class UIControl : OnceClip
{
    public UIControlType type;
    public PageType pageType;
    public bool immediate;

    protected override void Act()
    {
        if (type == UIControlType.ShowPage)
            UIAssistant.main.ShowPage(pageType, immediate);
        else if (type == UIControlType.HidePage && UIAssistant.main.IsPageVisible(pageType))
            UIAssistant.main.HidePage(pageType, immediate);
    }
}

/// <summary>From here on the map is as the scene leaves it for good.</summary>
public sealed class MapAfterwards : OnceClip
{
    protected override void Act() => PlayableActivator.GetActivePlayable()?.ShowAsWatched();
}

/// <summary>Something for the player in the middle of a scene.</summary>
public sealed class RewardControl : OnceClip
{
    public RewardPopup.Title title;

    /// <summary>The window alone.</summary>
    public bool showOnly;

    /// <summary>The reward alone.</summary>
    public bool noWindow;

    public List<Reward.RewardElement> reward = [];

    protected override void Act()
    {
        if (!showOnly)
            foreach (var element in reward)
                ProfileAssistant.main.local_profile[element.itemId] += element.count;
        if (!noWindow)
            RewardPopup.Show(title, reward, advAvailable: false, closeDelegate: null);
    }
}

/// <summary>Moves an object for the length of the whole scene.</summary>
public sealed class TransformControl : TimelineClip
{
    /// <summary>Local; degrees about x, y and z.</summary>
    public Vector3 position, rotation, scale = Vector3.One;

    Vector3 _defPosition, _defScale;
    Quaternion _defRotation;

    protected override void Open()
    {
        var target = Target!;
        (_defPosition, _defRotation, _defScale) = (target.LocalPosition, target.LocalRotation, target.LocalScale);
        (target.LocalPosition, target.LocalEuler, target.LocalScale) = (position, rotation, scale);
    }

    protected override void Close()
    {
        if (Target is { } target)
            (target.LocalPosition, target.LocalRotation, target.LocalScale) = (_defPosition, _defRotation, _defScale);
    }
}

/// <summary>Draws an object before or behind others.</summary>
public sealed class SortOrderControl : TimelineClip
{
    public string sortingLayerName = "";
    public int sortingOrder;

    /// <summary>It stays so after the scene.</summary>
    public bool holdState;

    (DrawLayer Layer, int Order) before;

    protected override void Begin()
    {
        if (Get<Renderer>() is not { } renderer)
            return;
        before = (renderer.SortingLayer, renderer.Order);
        (renderer.SortingLayer, renderer.Order) = (new(sortingLayerName), sortingOrder);
    }

    protected override void End(bool cut)
    {
        if (!holdState && Get<Renderer>() is { } renderer)
            (renderer.SortingLayer, renderer.Order) = before;
    }
}
