namespace Lirra.Game;

// What a piece wears.
public sealed partial class Chip
{
    readonly List<IChipWear> _wear = [];

    /// <summary>Puts on a copy of the template; null when there is no such template.</summary>
    public IChipWear? AddNewWear(string wearName)
    {
        if (Content.GetItem(wearName) is not { } item || item.Get<IChipWear>() is not { } wear)
            return null;
        item.Name = wearName;
        item.SetParent(gfx, keepWorld: false);
        wear.chip = this;
        RemoveWear(wear.wearType);
        _wear.Add(wear);
        return wear;
    }

    public IChipWear? FindWear(ChipWearType type)
    {
        foreach (var wear in _wear)
            if (wear.wearType == type && (wear as Component).Exists())
                return wear;
        return null;
    }

    public bool HasWear(ChipWearType type) => FindWear(type) != null;
    public bool HasAnyWear() => _wear.Count > 0;

    public void CrushAllWear()
    {
        if (_wear.Count == 0)
            return;
        foreach (var wear in _wear.ToArray())
            wear.Crush();
        _wear.Clear();
    }

    /// <summary>Forgets the wear; its object stays as it is.</summary>
    public void RemoveWear(ChipWearType type) => _wear.RemoveAll(wear => wear.wearType == type);
}
