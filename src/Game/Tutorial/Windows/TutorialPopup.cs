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

    /// <summary>What the page shows when it opens next.</summary>
    public static TutorialDialog? DialogSettings { get; set; }

    TutorialDialog? shown;

    protected override void OnEnable()
    {
        UIAssistant.onScreenResize += OnScreenResize;
        Say();
    }

    /// <summary>The next sentence may come while the last one still fades.</summary>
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

    void OnScreenResize()
    {
        if (shown != null)
            AlignLayout();
    }

    void AlignLayout()
    {
        var dialog = DialogSettings!;
        var at = FieldArea.main.OrNone()?.Position ?? Vector2.Zero;
        var free = (Get<Box>()!.Size.Y - dialogBar.Size.Y) / 2;
        if (dialog.align == TutorialDialog.Align.Top)
            at.Y = free - Screen.SafeArea.Y;
        else if (dialog.align == TutorialDialog.Align.Bottom)
            at.Y = -free;
        at += dialog.offset * (dialog.offsetBySlots ? SlotSize() : Vector2.One);
        // Places are those of high screens; a wide one has less room.
        at.Y = MathF.Min(MathF.Max(at.Y, -free + (dialog.hasButton ? footroom : 0)), MathF.Max(0, free - headroom));
        dialogBar.AnchoredPosition = at;
    }

    /// <summary>In pixels of the screen.</summary>
    static Vector2 SlotSize()
    {
        if (GameCamera.main.OrNone()?.Get<Camera>() is not { } camera)
            return Vector2.One;
        var height = 2 * camera.Size;
        return ProjectParameters.main.slot_offset * new Vector2(Screen.Width / (height * camera.Aspect), Screen.Height / height);
    }

    public void OnButtonOk()
    {
        UIAssistant.main.HidePage(PageType.TutorialPopup);
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.DialogClosed);
    }
}
