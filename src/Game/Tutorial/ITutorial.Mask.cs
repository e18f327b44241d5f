namespace Lirra.Game;

// The board in the dark, but for the slots that the lesson is about.
public abstract partial class ITutorial
{
    const string MaskName = "TutorialMask";

    /// <summary>Slots beyond the board that are dark too: the widest screens show nearly as many.</summary>
    const int Margin = 18;

    /// <summary>Seconds.</summary>
    const float FadeTime = .5f;

    static MaskSlicerRenderer? s_tutorialMask;
    static Routine? s_hiding;

    /// <summary>The slots that the player shall see now.</summary>
    internal static IReadOnlyList<int2> LitSlots { get; private protected set; } = [];

    /// <summary>
    /// Leads the player to one move: it is hinted at and nothing else can be done. Lit are the two slots, the pieces that match,
    /// and whatever else is named. The same slot twice stands for a tap.
    /// </summary>
    protected void ShowFieldMask(int2 first, int2 second, params int2[] extra)
    {
        if (FindMove(first, second) is not { from: { } from } move)
        {
            Log.Error("ShowFieldMask: Target move not found!");
            return;
        }
        SessionAssistant.main.ShowCustomHint(move);
        int2[] places = move.to is { } to && to != from ? [from, to] : [from];
        ControlAssistant.main.AddFilter(places.Select(static place => Slot.GetSlot(place)!));
        if (places.Length > 1)
            ControlAssistant.main.SetSwapOnly(true);

        FinishHiding();
        s_tutorialMask.OrNone()?.Clear();
        Light([.. move.solution?.chips.Where(static chip => chip.Exists() && chip.slot.Exists()).Select(static chip => chip.slot!.coord) ?? [], .. places, .. extra]);
    }

    protected void ShowFieldMask(IEnumerable<int2> cells)
    {
        FinishHiding();
        Light(cells);
    }

    /// <summary>Lights the slots that hold a component of the class.</summary>
    protected void ShowFieldMask<T>() where T : class
        => ShowFieldMask(Slot.all.Values.Where(static slot => slot.Object.GetBelow<T>() != null).Select(static slot => slot.coord));

    protected static Move? FindMove(int2 first, int2 second)
    {
        Move? found = null;
        foreach (var move in MatchAnalizator.FindMoves(onlyFirst: false, allChipsStates: true))
            if (!move.InSinglePlace)
            {
                if (move.from == first && move.to == second || move.from == second && move.to == first)
                    found = move;
            }
            else if (first == second)
            {
                if (move.from == first)
                    return move;
            }
            else if (move.from == first || move.from == second)
                found = SwapOf(move, first, second);
        return found;
    }

    /// <summary>A special piece can be swapped as well as tapped.</summary>
    static Move SwapOf(Move tap, int2 first, int2 second)
    {
        var solution = tap.solution?.GetClone();
        if (solution != null)
        {
            var chips = solution.chips.ToList();
            var one = Slot.GetSlot(first)?.chip;
            if ((chips.Count > 0 && chips[0] == one ? Slot.GetSlot(second)?.chip : one) is { } partner)
                chips.Add(partner);
            solution.chips = chips;
        }
        return new() { from = first, to = second, solution = solution, potencial = tap.potencial };
    }

    static void Light(IEnumerable<int2> cells)
    {
        var field = FieldAssistant.main.currentField;
        if (field?.GetOrCreateMaskForField(MaskName) is not { } mask)
            return;
        s_tutorialMask = mask;
        mask.maskSlicer.fieldSize = new(field.width + 2 * Margin, field.height + 2 * Margin);
        // Also when none is lit, or the darkness would not be drawn.
        mask.maskSlicer.SetDirty();
        LitSlots = [.. cells];
        foreach (var cell in LitSlots)
        {
            LightUp(cell);
            if (Slot.GetSlot(cell) is { generator: HatSlotGenerator { hatView: var hat } } slot)
            {
                // A hat stands beyond the edge of its slot.
                var way = Vector3.Normalize(hat.hatIcon.Object.Position - slot.Object.Position);
                LightUp(cell + new int2((int)MathF.Round(way.X), (int)MathF.Round(way.Y)));
            }
        }
        StartCoroutine(Fade(mask, appears: true));

        void LightUp(int2 cell) => mask.SetMask(cell.x + Margin, cell.y + Margin, true);
    }

    protected static void HideFieldMask()
    {
        LitSlots = [];
        ControlAssistant.main.ResetFilter();
        ControlAssistant.main.SetSwapOnly(false);
        if (s_tutorialMask.Exists())
            s_hiding ??= StartCoroutine(HideRoutine(s_tutorialMask));
    }

    static IEnumerator HideRoutine(MaskSlicerRenderer mask)
    {
        yield return Fade(mask, appears: false);
        Forget();
    }

    /// <summary>A new mask comes before the last one has gone.</summary>
    static void FinishHiding()
    {
        if (s_hiding == null)
            return;
        MechanicsAssistant.main.StopRoutine(s_hiding);
        Forget();
    }

    static void Forget()
    {
        s_hiding = null;
        s_tutorialMask = null;
        FieldAssistant.main.OrNone()?.currentField?.RemoveMaskFromField(MaskName);
    }

    static IEnumerator Fade(MaskSlicerRenderer mask, bool appears)
    {
        var clear = mask.tintColor.WithAlpha(0);
        var (start, end) = appears ? (clear, mask.tintColor) : (mask.meshRenderer.Color, clear);
        for (var t = 0f; t < 1 && mask.Exists();)
        {
            t = MathF.Min(1, t + Clock.Delta / FadeTime);
            mask.meshRenderer.Color = Color.Lerp(start, end, t);
            yield return null;
        }
    }

    protected static Routine StartCoroutine(IEnumerator routine) => MechanicsAssistant.main.StartRoutine(routine);
}
