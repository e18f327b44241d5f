namespace Lirra.Game;

/// <summary>Tirelle says a sentence of a lesson.</summary>
public sealed class TutorialPopup : Component
{
    public Label message = null!;

    /// <summary>With her and the sentence.</summary>
    public Box dialogBar = null!;

    /// <summary>Holds the button.</summary>
    public Box buttonContainer = null!;

    /// <summary>What stands out above the bar, and below it with the button.</summary>
    public float headroom, footroom;

    /// <summary>What the button that skips the lesson takes of the screen's lower edge.</summary>
    public float skipRoom;

    /// <summary>Stands out above the bar, placed from its upper left corner.</summary>
    public Box speaker = null!;

    /// <summary>The bar's size beside the board, where it goes when it would hide there what it explains.</summary>
    public Vector2 slimSize;

    /// <summary>What the page shows when it opens next.</summary>
    public static TutorialDialog? DialogSettings { get; set; }

    TutorialDialog? shown;
    Vector2 broadSize;

    protected override void OnCreate() => broadSize = dialogBar.SizeDelta;

    protected override void OnEnable()
    {
        UIAssistant.onScreenResize += OnScreenResize;
        shown = null;
    }

    /// <summary>Once all of it has its place. The next sentence may come while the last one still fades.</summary>
    protected override void Step()
    {
        if (DialogSettings != shown)
            Say();
    }

    void Say()
    {
        if ((shown = DialogSettings) is not { } dialog)
            return;
        message.Text = LocalizationAssistant.main[dialog.text];
        if (Get<Image>() is { } shade)
            shade.Enabled = dialog.hasButton;
        buttonContainer.Object.IsActive = dialog.hasButton;
        dialogBar.AnchoredPosition = Vector2.Zero;
        AlignLayout();
        AudioAssistant.main.Shot("BubbleAppearing");
    }

    protected override void OnDisable()
    {
        UIAssistant.onScreenResize -= OnScreenResize;
        dialogBar.AnchoredPosition = Vector2.Zero;
    }

    void OnScreenResize() => StartRoutine(AlignAnew());

    /// <summary>The board finds its new place only at the end of the frame.</summary>
    IEnumerator AlignAnew()
    {
        yield return Wait.EndOfFrame;
        if (shown != null)
            AlignLayout();
    }

    void AlignLayout()
    {
        var dialog = DialogSettings!;
        dialogBar.SizeDelta = broadSize;
        var at = FieldArea.main.OrNone()?.Position ?? Vector2.Zero;
        var free = (Get<Box>()!.Size.Y - dialogBar.Size.Y) / 2;
        if (dialog.align == TutorialDialog.Align.Top)
            at.Y = free - Screen.SafeArea.Y;
        else if (dialog.align == TutorialDialog.Align.Bottom)
            at.Y = -free;
        at += dialog.offset * (dialog.offsetBySlots ? SlotSize() : Vector2.One);
        // Places are those of high screens; a wide one has less room.
        var foot = UIAssistant.main.IsPanelVisible(PageType.SkipTutor) ? skipRoom : dialog.hasButton ? footroom : 0;
        var (low, high) = (-free + foot, MathF.Max(0, free - headroom));
        at.Y = MathF.Min(MathF.Max(at.Y, low), high);
        dialogBar.AnchoredPosition = FindClearPlace(at, low, high);
    }

    /// <summary>The height nearest to the wanted one at which the least of the lit slots is hidden, or else a place beside the board.</summary>
    Vector2 FindClearPlace(Vector2 wanted, float low, float high)
    {
        const float Step = 10, Hardly = .05f;
        if (ITutorial.LitSlots.Count == 0 || ControlAssistant.main.OrNone()?.controlCamera is not { } camera)
            return wanted;
        var lit = ITutorial.LitSlots.Select(Slot.GetSlot).OfType<Slot>().Select(slot => PlaceOf(slot.Object.Position)).ToList();
        var slotSize = Vector2.Abs(PlaceOf(new(ProjectParameters.main.slot_offset)) - PlaceOf(default));
        var (best, least) = (wanted.Y, Hidden(wanted.Y));
        for (var away = Step; least > Hardly && away < high - low; away += Step)
            foreach (var height in (ReadOnlySpan<float>)[wanted.Y - away, wanted.Y + away])
                if (height >= low && height <= high && Hidden(height) is var hidden && hidden < least - Hardly)
                    (best, least) = (height, hidden);
        if (least > Hardly)
        {
            var (edge, end) = (Slot.all.Values.Max(slot => PlaceOf(slot.Object.Position).X) + slotSize.X / 2, Get<Box>()!.Size.X / 2);
            if (end - edge >= slimSize.X)
            {
                dialogBar.SizeDelta = slimSize;
                return new(edge + slimSize.X / 2, 0);
            }
        }
        return wanted with { Y = best };

        Vector2 PlaceOf(Vector3 onBoard)
        {
            var place = Object.ToLocal(Camera.Main!.ToWorld(camera.ToScreen(onBoard)));
            return new(place.X, place.Y);
        }

        // In slots. The picture of who speaks has air at both sides.
        float Hidden(float height)
        {
            var bar = wanted with { Y = height };
            var head = bar + dialogBar.Size * new Vector2(-.5f, .5f) + speaker.AnchoredPosition;
            return lit.Sum(slot => MathF.Max(Covered(bar, dialogBar.Size, slot), MathF.Max(Covered(head, speaker.Size * new Vector2(.6f, 1), slot),
                buttonContainer.Object.IsActive ? Covered(bar + new Vector2(0, -dialogBar.Size.Y / 2), buttonContainer.Size, slot) : 0)));
        }

        float Covered(Vector2 middle, Vector2 size, Vector2 slot)
        {
            var common = Vector2.Clamp((size + slotSize) / 2 - Vector2.Abs(slot - middle), Vector2.Zero, slotSize) / slotSize;
            return common.X * common.Y;
        }
    }

    /// <summary>In units of the interface.</summary>
    Vector2 SlotSize()
    {
        if (GameCamera.main.OrNone()?.Get<Camera>() is not { } camera)
            return Vector2.One;
        var height = 2 * camera.Size;
        return ProjectParameters.main.slot_offset * Get<Box>()!.Size / new Vector2(height * camera.Aspect, height);
    }

    public void OnButtonOk()
    {
        UIAssistant.main.HidePage(PageType.TutorialPopup);
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.DialogClosed);
    }
}
