namespace Lirra.Game;

static class Masked
{
    /// <summary>Switches an object's children, or one list on and the other off.</summary>
    public static void SetVisible(GameObject owner, bool visible, bool children, List<GameObject> shown, List<GameObject> otherwise)
    {
        Switch(children ? owner.Children : shown, visible);
        if (!children)
            Switch(otherwise, !visible);
    }

    public static void Switch(IReadOnlyList<GameObject> objects, bool active)
    {
        foreach (var item in objects)
            if (item.Exists())
                item.IsActive = active;
    }
}
