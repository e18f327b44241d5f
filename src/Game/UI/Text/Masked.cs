namespace Lirra.Game;

static class Masked
{
    /// <summary>Switches an object's children, or one list on and the other off.</summary>
    public static void SetVisible(GameObject owner, bool visible, bool children, List<GameObject> shown, List<GameObject> otherwise)
    {
        foreach (var item in children ? owner.Children : shown)
            if (item.Exists())
                item.IsActive = visible;
        if (!children)
            foreach (var item in otherwise)
                if (item.Exists())
                    item.IsActive = !visible;
    }
}
