namespace Lirra.Game;

static class ViewSurface
{
    /// <summary>What outlives the window that a component stands in: its canvas, or its topmost object in the world.</summary>
    public static GameObject Surface(this Component component) => component.GetAbove<Canvas>()?.Root.Object ?? component.Object.Root;
}
