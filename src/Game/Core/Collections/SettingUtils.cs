namespace Lirra.Game;

public static class SettingUtils
{
    /// <summary>Named shares of a common whole, for tools that edit them.</summary>
    public sealed class PortionItems(float comonMaxValue)
    {
        readonly Dictionary<string, float> _items = [];

        /// <summary>A key that is there keeps its value.</summary>
        public void AddItem(string key, float value) => _items.TryAdd(key, value);

        /// <summary>By how much all together exceed the whole; 0 for an unknown key.</summary>
        public float GetCorrectionFromOtherItems(string changeableItemKey)
            => _items.ContainsKey(changeableItemKey) ? MathF.Max(0, _items.Values.Sum() - comonMaxValue) : 0;
    }
}
