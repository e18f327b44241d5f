namespace Lirra.Game;

/// <summary>The row of boosters in the window before a level, made anew each time it opens.</summary>
public sealed class SingleUseBoosters : Component
{
    public sealed class SingleUseBoosterItem
    {
        public SUBoosterButton simpleBooster = null!;

        /// <summary>Takes its place as long as the booster is free.</summary>
        public SUBoosterButton? unlimitedBooster;
    }

    public List<SingleUseBoosterItem> items = [];

    /// <summary>One for each item.</summary>
    public GameObject[] slots = [];

    protected override void OnEnable()
    {
        ClearSlots();
        Refresh();
    }

    protected override void OnDisable() => ClearSlots();

    public void ClearSlots()
    {
        foreach (var slot in slots)
            slot.DestroyChilds();
    }

    public void Refresh()
    {
        for (var i = 0; i < items.Count; i++)
        {
            var (simple, free) = (items[i].simpleBooster, items[i].unlimitedBooster);
            var look = free.Exists() && ProfileAssistant.main.local_profile[free.booster.itemId] > 0 ? free : simple;
            var copy = look.Object.Copy(slots[i]);
            copy.Name = look.Object.Name;
            copy.Get<SUBoosterButton>()!.RefreshBag();
        }
    }
}
