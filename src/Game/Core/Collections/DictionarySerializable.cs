namespace Lirra.Game;

/// <summary>A dictionary that files hold as two lists, one of keys and one of values.</summary>
public class DictionarySerializable<TKey, TValue> : Dictionary<TKey, TValue> where TKey : notnull
{
    public List<TKey> keys = [];
    public List<TValue> values = [];

    public void OnBeforeSerialize()
    {
        keys.Clear();
        values.Clear();
        foreach (var (key, value) in this)
        {
            keys.Add(key);
            values.Add(value);
        }
    }

    public void OnAfterDeserialize()
    {
        for (var i = 0; i < Math.Min(keys.Count, values.Count); i++)
            this[keys[i]] = values[i];
    }
}
