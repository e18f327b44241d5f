using System.Globalization;

namespace Lirra.Game;

/// <summary>The races beside the map: opens the list of the one that runs, or tells when the next begins.</summary>
public sealed class EpisodeRaceSidebarElement : SidebarElement
{
    public GameObject defaultView = null!;

    /// <summary>{0} is the level with which the next race begins.</summary>
    public LocalizedString raceInactiveText;

    GameObject? _customView;

    public void SetCustomView(GameObject template)
    {
        SetDefaultView();
        defaultView.IsActive = false;
        _customView = template.Copy(Object);
    }

    public void SetDefaultView()
    {
        _customView.OrNone()?.Destroy();
        _customView = null;
        defaultView.IsActive = true;
    }

    public void OnClick()
    {
        var races = MechanicsAssistant.main.episodeRaces;
        if (races.IsAnyActive())
            SwitchRaceWindow();
        else if (races.FindNextRace() is { } next)
            ShowUiHint(next.settings.startLevel);
    }

    public void SwitchRaceWindow()
    {
        if (RacePopup.SidebarWindow is not { } window)
            return;
        if (window.IsOpen)
            window.Close();
        else
            window.Open();
    }

    public void ShowUiHint(int startLevel)
        => HintUI.ShowHint(new(Object, raceInactiveText.Format(startLevel.ToString(CultureInfo.InvariantCulture)), HintUI.Side.Auto));
}
