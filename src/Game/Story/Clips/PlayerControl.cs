/*
 * Applies one kind of direction to the player, chosen by type. Begin does what happens once, Step
 * moves her along a NavLinePath for WaypointSnap, and End takes back a message, worn item or
 * changed parent. Walk, Spawn and WaypointSnap have no such undoing, so she stays where they
 * brought her.
 */
namespace Lirra.Game;

public enum PlayerControlType { None = 0, Walk = 1, Spawn = 2, Message = 3, WaypointSnap = 4, Reorder = 5, Wardrobe = 6 }

/// <summary>Directs the heroine who stands on the map.</summary>
public sealed class PlayerControl : TimelineClip
{
    public PlayerControlType type;
    public float waypoint, nextWaypoint;
    public LocalizedString messageAnchor;

    /// <summary>Which axes follow a path: 1 x, 2 y, 4 z.</summary>
    public long flags;

    protected override bool IsAboutNobody => at == "";

    protected override void Begin()
    {
        if (PlayerController.main is not { } player)
            return;
        switch (type)
        {
            case PlayerControlType.Walk or PlayerControlType.Spawn:
                // Only Walk is animated; neither type scrolls the camera.
                player.MoveToWaypoint(waypoint, animate: type == PlayerControlType.Walk, scrollCamera: false);
                break;
            case PlayerControlType.Message:
                BubblePopup.ShowMessage(messageAnchor.GetLocalizedString());
                break;
            case PlayerControlType.Reorder when Target != null:
                // Her local position is kept, so she moves along with the new parent's space.
                player.Object.SetParent(Target, keepWorld: false);
                break;
            case PlayerControlType.Wardrobe when Get<WardrobeItem>() is { } item:
                player.Get<WardrobeController>()?.WearItem(item.itemId, updateProfile: false);
                break;
        }
    }

    protected override void Step()
    {
        if (type != PlayerControlType.WaypointSnap || PlayerController.main is not { } player || Get<NavLinePath>() is not { } path)
            return;
        // Goes evenly from waypoint to nextWaypoint: from 2 to 4, a Share of 0.25 gives 2.5. Axes
        // without their flag keep her present value, so flags 5 leaves y alone.
        var (place, now) = (path.EvaluatePosition(waypoint + (nextWaypoint - waypoint) * Share), player.Object.Position);
        player.Object.Position = new((flags & 1) != 0 ? place.X : now.X, (flags & 2) != 0 ? place.Y : now.Y, (flags & 4) != 0 ? place.Z : now.Z);
    }

    protected override void End(bool cut)
    {
        if (type == PlayerControlType.Message)
            BubblePopup.Hide(immediate: cut);
        if (type == PlayerControlType.Wardrobe)
            PlayerController.main?.Get<WardrobeController>()?.Restore();
        // A cut keeps her place in the world; otherwise her local position is carried over to the
        // holder, which is found even when inactive.
        if (type == PlayerControlType.Reorder && PlayerController.main is { } player && Location.main?.GetBelow<PlayerHolder>(inactive: true) is { } home)
            player.Object.SetParent(home.Object, keepWorld: cut);
    }
}
