using System.Globalization;

namespace Lirra.Game;

// Scenes that the player doesn't want to see to their end.
public sealed partial class PlayableActivator
{
    /// <summary>Brings about what the scene would have.</summary>
    public sealed class SkipAction
    {
        public enum Type { None = 0, PlayerWaypoint = 1, SceneEnter = 2, LevelEnter = 3, ShowObject = 4, MoveObject = 5, Reorder = 6 }

        public Type type;

        /// <summary>A waypoint, a location, a level's number or a sorting order.</summary>
        public string value = "";

        public GameObject? sceneObject;
        public Vector3 position;

        /// <summary>Only for a skip within so many seconds of the scene; 0 for all.</summary>
        public float validToTime;

        int Number => int.Parse(value, CultureInfo.InvariantCulture);

        internal void Apply()
        {
            switch (type)
            {
                case Type.PlayerWaypoint:
                    PlayerController.main?.MoveToWaypoint(Number, animate: false, scrollCamera: true);
                    break;
                case Type.SceneEnter:
                    LocationsAssistant.main.LoadLocation(value);
                    SessionAssistant.Reset();
                    break;
                case Type.LevelEnter:
                    LocationsAssistant.main.LoadLevel(Number);
                    break;
                case Type.ShowObject when sceneObject.Exists():
                    sceneObject.IsActive = true;
                    if (sceneObject.Get<Graphic>() is { } graphic)
                        graphic.Color = graphic.Color.WithAlpha(1);
                    if (sceneObject.Get<SpriteView>() is { } picture)
                        picture.Color = picture.Color.WithAlpha(1);
                    break;
                case Type.MoveObject when sceneObject.Exists():
                    sceneObject.LocalPosition = position;
                    break;
                case Type.Reorder when sceneObject.OrNone()?.Get<Renderer>() is { } renderer:
                    renderer.Order = Number;
                    break;
            }
        }
    }

    /// <summary>The scene was left before its end.</summary>
    bool _isCut;

    /// <summary>Ends the scene behind a dark screen.</summary>
    public void SkipPlayableWithFade()
    {
        if (!_isSkipping)
            LocationsAssistant.main.StartRoutine(SkipRoutine());
    }

    IEnumerator SkipRoutine()
    {
        _isSkipping = true;
        UIAssistant.main.ShowPage(PageType.GlobalFader);
        while (CPanel.uiAnimation > 0)
            yield return null;
        if (this.Exists())
            SkipPlayable();
        while (CPanel.uiAnimation > 0)
            yield return null;
        UIAssistant.main.HidePage(PageType.GlobalFader);
        _isSkipping = false;
    }

    public void SkipPlayable()
    {
        if (_director is not { IsPlaying: true } director)
            return;
        var stopTime = director.Time;
        _isCut = true;
        director.Stop();
        _isCut = false;
        foreach (var action in skipActions)
            if (action.validToTime <= 0 || stopTime <= action.validToTime)
                action.Apply();
        if (_isQuitting)
            return;
        if (showLevelList && !UIAssistant.main.IsPanelVisible(PageType.LevelListUI))
            UIAssistant.main.ShowPage(PageType.LevelList);
        if (PlayerController.main is { } player)
        {
            player.worldController?.ReferenceZoom = 1;
            player.ScrollCameraToPlayer();
        }
        MechanicsAssistant.main.analytics.SendDesignEvent("cutscene_skipped", playableId);
    }
}
