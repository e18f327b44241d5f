using System.Globalization;

namespace Lirra.Game;

public enum ShowUIBehaviour
{
    /// <summary>The panel opens, the elements go aside; it closes, they come back.</summary>
    Forward = 0,

    /// <summary>The elements come with the panel and leave with it.</summary>
    Backward = 1,
}

/// <summary>Sits on a panel and sends moving elements aside, or brings them in, while the panel is open.</summary>
public sealed class DynamicGroupUI : Component
{
    /// <summary>Groups whose panel is open, over the whole game.</summary>
    static int s_activeControllersCount;

    public List<DynamicElementParams> dynamicElements = [];
    public ShowUIBehaviour showBehaviour;

    /// <summary>Pages that take over the elements: closing for one of them leaves these where they are.</summary>
    public List<PageType> ignorePages = [];

    bool _quitting, isOpen;

    /// <summary>One element, with the condition under which it takes part.</summary>
    public sealed class DynamicElementParams
    {
        public enum ComparisonOperator
        {
            Less = 0,
            Greater = 1,
            Equal = 2,
            EqualLess = 3,
            EqualGreater = 4,
            NotEqual = 5,
        }

        public DynamicElementUI? dynamicElement;

        /// <summary>The live text that is compared; None for no condition.</summary>
        public UIWords.Keys conditionKey;
        public string conditionValue = "";
        public ComparisonOperator comparator = ComparisonOperator.Equal;

        public bool overrideObjectDelta;
        public Vector3 customDelta;
        public bool overridesControllerBehaviour;
        public ShowUIBehaviour ownBehaviour;
        public bool overrideSafeAreaMultiplier;
        public float safeAreaMultiplier = 1;

        /// <summary>Closing while the element still moves puts it in its place without another move.</summary>
        public bool resetOnMix;

        [NotAuthored] public bool IsLastCondition;

        /// <summary>Asks the live text now; the answer also counts for the closing that follows.</summary>
        public bool IsCondition => IsLastCondition = conditionKey == UIWords.Keys.None || Compare(UIWords.main.Get(conditionKey));

        bool Compare(string value) => comparator switch
        {
            ComparisonOperator.Equal => value == conditionValue,
            ComparisonOperator.NotEqual => value != conditionValue,
            _ => TryParse(value, out var left) && TryParse(conditionValue, out var right) && comparator switch
            {
                ComparisonOperator.Less => left < right,
                ComparisonOperator.Greater => left > right,
                ComparisonOperator.EqualLess => left <= right,
                ComparisonOperator.EqualGreater => left >= right,
                _ => false,
            },
        };

        static bool TryParse(string text, out float number) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);

        internal ShowUIBehaviour Behaviour(ShowUIBehaviour ofGroup) => overridesControllerBehaviour ? ownBehaviour : ofGroup;
        internal Vector3? Delta => overrideObjectDelta ? customDelta : null;
        internal float? Factor => overrideSafeAreaMultiplier ? safeAreaMultiplier : null;
    }

    /// <summary>The panel has opened (true) or starts to close.</summary>
    public void PlayAnimation(bool visible)
    {
        if (visible)
            Open();
        else
            Close();
    }

    void Open()
    {
        Count(open: true);
        foreach (var holder in Holders())
            holder.Object.MoveToFront();
        foreach (var entry in dynamicElements)
            if (entry.IsCondition && entry.dynamicElement.Exists())
                entry.dynamicElement.PlayAnimation(entry.Behaviour(showBehaviour) == ShowUIBehaviour.Backward, entry.Delta, entry.Factor);
    }

    void Close()
    {
        Count(open: false);
        if (UIAssistant.main.Exists() && ignorePages.Contains(UIAssistant.main.GetCurrentPage()) || PlayableActivator.IsAnyActive)
            return;
        foreach (var entry in dynamicElements)
            if (entry.IsLastCondition && entry.dynamicElement.Exists())
            {
                var element = entry.dynamicElement;
                var back = entry.Behaviour(showBehaviour) == ShowUIBehaviour.Forward;
                if (entry.resetOnMix && element.IsAnimating)
                    element.ResetAnimation(reverse: back, entry.Factor);
                else
                    element.PlayAnimation(back, entry.Delta, entry.Factor);
            }
    }

    void Count(bool open)
    {
        if (isOpen == open)
            return;
        isOpen = open;
        s_activeControllersCount += open ? 1 : -1;
    }

    IEnumerable<CPanel> Holders()
    {
        foreach (var entry in dynamicElements)
            entry.dynamicElement.OrNone()?.Initialize();
        return dynamicElements.Select(entry => entry.dynamicElement.OrNone()?.Holder).OfType<CPanel>().Distinct().ToArray();
    }

    protected override void OnDisable()
    {
        Count(open: false);     // a panel that was switched off from outside never says that it closes
        if (_quitting || s_activeControllersCount != 0)
            return;
        foreach (var holder in Holders())
            if (holder.Exists())
                holder.Object.SiblingIndex = holder.OriginalSiblingIndex;
    }

    protected override void OnQuit() => _quitting = true;
}
