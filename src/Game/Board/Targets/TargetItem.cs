namespace Lirra.Game;

/// <summary>A kind that a level asks for by name, and how many.</summary>
public sealed class TargetItem
{
    public string name = "";
    public int count;

    public TargetItem() { }

    public TargetItem(string key, int count) => (name, this.count) = (key, count);

    public TargetItem GetClone() => new(name, count);
}
