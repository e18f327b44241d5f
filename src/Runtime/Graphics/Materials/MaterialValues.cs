/*
 * Stores a material's values as a short list of items, found by number through a linear search.
 * Names become numbers in one table shared by all instances, so a number fits any of them. The
 * setters here end in the private Set, the getters in the virtual Find, which Material overrides
 * to fall back on its shader's defaults. Readers can compare Version to notice a change without
 * looking at the items.
 */
namespace Lirra.Runtime;

/// <summary>Values that a shader knows by name. A name's number (<see cref="Id"/>) saves the look-up in code that runs each frame.</summary>
public class MaterialValues
{
    static readonly Dictionary<string, int> ids = [];
    static readonly List<string> names = [];

    /// <summary>
    /// Number, texture and matrix share one item, so setting an id as another kind replaces the
    /// whole item and resets the other parts.
    /// </summary>
    internal readonly record struct Item(int Id, Vector4 Number, Texture? Texture = null, Matrix4x4 Matrix = default);

    Item[] items = [];

    internal int Count { get; private set; }

    /// <summary>Rises with every change.</summary>
    internal int Version { get; private protected set; }

    internal ReadOnlySpan<Item> Items => items.AsSpan(0, Count);

    public static int Id(string name)
    {
        // The lock covers both tables, which must grow together: a name's number is its index in
        // the list, so the first name gets 0.
        lock (ids)
        {
            if (!ids.TryGetValue(name, out var id))
            {
                ids[name] = id = names.Count;
                names.Add(name);
            }
            return id;
        }
    }

    internal static string NameOf(int id)
    {
        lock (ids)
            return names[id];
    }

    public void SetFloat(string name, float value) => SetFloat(Id(name), value);
    public void SetVector(string name, Vector4 value) => SetVector(Id(name), value);
    public void SetColor(string name, Color value) => SetColor(Id(name), value);
    public void SetMatrix(string name, in Matrix4x4 value) => SetMatrix(Id(name), value);
    public void SetTexture(string name, Texture? value) => SetTexture(Id(name), value);
    public bool Has(string name) => Has(Id(name));

    public virtual void SetFloat(int id, float value) => Set(new(id, new(value, 0, 0, 0)));
    public void SetVector(int id, Vector4 value) => Set(new(id, value));
    public void SetColor(int id, Color value) => Set(new(id, new(value.R, value.G, value.B, value.A)));
    public void SetMatrix(int id, in Matrix4x4 value) => Set(new(id, default, null, value));
    public void SetTexture(int id, Texture? value) => Set(new(id, default, value));

    public virtual float GetFloat(int id) => Find(id).Number.X;
    public Vector4 GetVector(int id) => Find(id).Number;
    public Color GetColor(int id) => Find(id).Number is var n ? new(n.X, n.Y, n.Z, n.W) : default;
    public Texture? GetTexture(int id) => Find(id).Texture;
    public virtual bool Has(int id) => IndexOf(id) >= 0;

    public void Clear()
    {
        // The array keeps its size for reuse, but is emptied so that it no longer holds on to
        // textures.
        Array.Clear(items);
        Count = 0;
        Version++;
    }

    public void CopyFrom(MaterialValues other)
    {
        // A copy of its own, so later changes on either side stay apart. Version counts on from
        // this object's value instead of taking the other's.
        items = other.Items.ToArray();
        Count = items.Length;
        Version++;
    }

    /// <summary>
    /// A missing id gives zeros, no texture and an all-zero matrix, not the identity.
    /// </summary>
    internal virtual Item Find(int id) => IndexOf(id) is var at and >= 0 ? items[at] : default;

    int IndexOf(int id)
    {
        for (var i = 0; i < Count; i++)
            if (items[i].Id == id)
                return i;
        return -1;
    }

    void Set(Item item)
    {
        var at = IndexOf(item.Id);
        // Setting an equal value leaves Version alone, so repeating it each frame doesn't look
        // like a change.
        if (at >= 0 && items[at] == item)
            return;
        Version++;
        if (at < 0)
        {
            // Room grows from 0 to 4, 8, 16; after copying three items, the next new id makes it
            // 6.
            if (Count == items.Length)
                Array.Resize(ref items, Math.Max(4, Count * 2));
            at = Count++;
        }
        items[at] = item;
    }

    /// <summary>
    /// Order doesn't count. Set keeps each id once, so between two plain sets of values equal
    /// counts make a check in one direction enough.
    /// </summary>
    internal bool SameAs(MaterialValues other)
    {
        if (Count != other.Count)
            return false;
        foreach (var item in Items)
            if (!other.Has(item.Id) || other.Find(item.Id) != item)
                return false;
        return true;
    }
}
