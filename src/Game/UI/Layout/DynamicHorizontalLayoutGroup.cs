namespace Lirra.Game;

/// <summary>
/// A row with four sets of settings: for landscape and portrait, and for children that fit or do not. Where they do not fit,
/// it can space them so that the next one peeks in at the edge.
/// </summary>
public sealed class DynamicHorizontalLayoutGroup : LineLayout
{
    public sealed class LayoutGroupVariables
    {
        public bool enable = true;
        public Padding padding;
        public Alignment childAlignment;
        public bool spacingAdjustment;
        public float spacing, minSpacing;

        /// <summary>How much of the peeking child's width shows, in percent.</summary>
        public int lastItemSize = 100;

        public bool childControlWidth, childControlHeight, childForceExpandWidth, childForceExpandHeight;
    }

    /// <summary>Landscape and fitting, landscape and overflowing, the same for portrait.</summary>
    public List<LayoutGroupVariables> variables = [];

    public void InitializeVariables() => variables = [new(), new(), new(), new()];

    public override void Calculate(int axis)
    {
        if (axis == 0 && variables.Count > 0)
            Choose();
        base.Calculate(axis);
    }

    void Choose()
    {
        var first = Screen.IsLandscape ? 0 : 2;
        var (fitting, overflowing) = (variables[first], variables[first + 1]);
        var width = Box.Parent?.Size.X ?? 0;
        List<float> widths = [.. Object.Children.Where(child => child.IsActive && child.Box != null).Select(child => child.Box!.Size.X)];
        var (count, sum) = (widths.Count, widths.Sum());
        var edges = fitting.padding.Along(0);
        var gaps = count < 2 ? 0 : (fitting.spacingAdjustment ? fitting.minSpacing : fitting.spacing) * (count - 1);
        if (sum + gaps + edges < width)
            Apply(fitting, fitting.spacingAdjustment ? count < 2 ? 0 : (width - sum - edges) / (count - 1) : fitting.spacing);
        else if (overflowing.enable)
            Apply(overflowing, count < 2 || !overflowing.spacingAdjustment ? overflowing.spacing : Overflowing(overflowing, widths, sum, width));
        else
            Apply(fitting, fitting.spacingAdjustment ? fitting.minSpacing : fitting.spacing);
    }

    /// <summary>The spacing of children that do not fit: spread as they are, or with the last seen one cut by the edge.</summary>
    static float Overflowing(LayoutGroupVariables set, List<float> widths, float sum, float width)
    {
        var edges = set.padding.Along(0);
        var spacing = (width - sum - edges) / (widths.Count - 1);
        if (spacing >= set.minSpacing)
            return spacing;
        var (fits, total, gaps) = (0, 0f, 0f);
        for (; fits < widths.Count; fits++)
        {
            if (fits > 0)
                gaps += set.minSpacing;
            if (gaps + total + widths[fits] + edges >= width)
                break;
            total += widths[fits];
        }
        if (fits == widths.Count)
            return set.minSpacing;
        var share = set.lastItemSize / 100f;
        if (fits >= 1 && gaps + total + edges + widths[fits] * share < width)
            return (width - total - set.padding.Left - widths[fits] * share) / fits;
        if (fits < 2)
            return set.minSpacing;
        var last = widths[fits - 1];
        return (width - (total - last) - set.padding.Left - last * share) / (fits - 1);
    }

    void Apply(LayoutGroupVariables set, float spacing)
    {
        Padding = set.padding;
        ChildAlignment = set.childAlignment;
        Spacing = spacing;
        (ControlWidth, ControlHeight) = (set.childControlWidth, set.childControlHeight);
        (ExpandWidth, ExpandHeight) = (set.childForceExpandWidth, set.childForceExpandHeight);
        Box.Pivot = new(set.childAlignment.On(0), 1 - set.childAlignment.On(1));
    }
}
