/*
 * Edits one string through a caret and an anchor, and mirrors it into a label, a hint, a caret
 * mark and a selection box. Begin asks the input module for the selection, and OnSelected alone
 * switches writing on or off. While writing, typed text and strokes go through Write and Remove to
 * Replace, whereas pointer and arrow keys go through Go. Show then brings the visible parts in
 * line with that state.
 */
namespace Lirra.Runtime;

/// <summary>A line of text that the player writes.</summary>
public sealed class InputField : Selectable, IPointerClick, ISelected, IKeys, ISubmit, IDrag
{
    string text = "";
    /// <summary>
    /// The selection lies between the two, in either order, and is empty when they are equal. Both
    /// are indices into the text from 0 to its length, so whatever changes the text must set them
    /// too.
    /// </summary>
    int caret, anchor;
    double blinkStart;

    /// <summary>Shows what is written.</summary>
    [Authored] public Label? Writing { get; set; }

    /// <summary>Shown while nothing is written.</summary>
    [Authored] public GameObject? Hint { get; set; }

    /// <summary>The line that marks the place of the next letter; it is moved within the writing's rectangle.</summary>
    [Authored] public Box? Caret { get; set; }

    /// <summary>Lies behind the selected letters.</summary>
    [Authored] public Box? Selection { get; set; }

    /// <summary>Most characters; 0 for any number.</summary>
    [Authored] public int Limit { get; set; }

    [Authored]
    public string Text
    {
        get => text;
        set
        {
            // Null becomes empty and the limit is applied before the comparison, so a value that
            // only differs beyond the limit raises no event and leaves the caret alone.
            value = Trim(value ?? "");
            if (text == value)
                return;
            text = value;
            caret = anchor = text.Length;
            Show();
            Changed?.Invoke(text);
        }
    }

    public bool IsWriting { get; private set; }

    public event Action<string>? Changed;

    /// <summary>Enter was struck, or the player went elsewhere.</summary>
    public event Action<string>? Ended;

    public void Begin()
    {
        if (IsActiveAndEnabled && IsInteractable)
            InputModule.Current.Selected = Object;
    }

    public void OnPointerClick(PointerEvent pointer) => Begin();

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Begin();
        if (IsWriting)
            Go(At(pointer), select: Keyboard.IsDown(Key.Shift));
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsWriting)
            Go(At(pointer), select: true);
    }

    void ISelected.OnSelected(bool selected)
    {
        // A repeated notice is ignored, so Ended is raised once for each time that writing stops.
        if (IsWriting == selected)
            return;
        IsWriting = selected;
        Keyboard.WantsText = selected;
        blinkStart = Clock.UnscaledNow;
        if (selected)
            caret = anchor = text.Length;
        Show();
        if (!selected)
            Ended?.Invoke(text);
    }

    void ISubmit.OnSubmit()
    {
        Keyboard.Take(Key.Enter);
        InputModule.Current.Selected = null;
    }

    /// <summary>The letter nearest to the pointer.</summary>
    int At(PointerEvent pointer)
    {
        if (!Writing.Exists() || Writing.Object.Box is not { } box)
            return text.Length;
        var x = pointer.In(box).X;
        var letters = Writing.Letters;
        // The left half of a letter gives the place before it, the right half the next: a letter
        // at 40 with advance 20 is split at 50.
        for (var i = 0; i < letters.Length; i++)
            if (x < letters[i].Position.X + letters[i].Advance / 2)
                return i;
        return text.Length;
    }

    // The mark blinks.
    protected override void Step()
    {
        if (IsWriting)
            Show();
    }

    void IKeys.OnKeys()
    {
        if (Keyboard.Typed.Length > 0)
            Write(Keyboard.Typed);
        // Escape can end the writing midway, and the strokes after it are then dropped. Replace
        // does not refresh the label, so Show follows once at the end.
        for (var i = 0; i < Keyboard.Strokes.Count && IsWriting; i++)
            Obey(Keyboard.Strokes[i]);
        Show();
    }

    void Obey(Key key)
    {
        var select = Keyboard.IsDown(Key.Shift);
        var command = Keyboard.IsDown(Key.Control) || Keyboard.IsDown(Key.Command);
        switch (key)
        {
            case Key.Backspace or Key.Delete:
                Remove(back: key == Key.Backspace);
                break;
            case Key.Left:
                // With a selection and no Shift, an arrow only collapses it: for anchor 2 and
                // caret 5, Left goes to 2 and Right to 5.
                Go(caret == anchor || select ? caret - 1 : Math.Min(caret, anchor), select);
                break;
            case Key.Right:
                Go(caret == anchor || select ? caret + 1 : Math.Max(caret, anchor), select);
                break;
            case Key.Home:
                Go(0, select);
                break;
            case Key.End:
                Go(text.Length, select);
                break;
            case Key.Escape:
                Keyboard.Take(Key.Escape);
                InputModule.Current.Selected = null;
                break;
            case Key.A when command:
                (anchor, caret) = (0, text.Length);
                break;
            case Key.V when command:
                Write(Clipboard.Text);
                break;
            case Key.C or Key.X when command && caret != anchor:
                Clipboard.Text = text[Math.Min(caret, anchor)..Math.Max(caret, anchor)];
                if (key == Key.X)
                    Write("");
                break;
        }
    }

    void Write(string typed)
    {
        // Control characters are dropped, so a pasted line break cannot split the line.
        typed = new([.. typed.Where(character => !char.IsControl(character))]);
        var (low, high) = (Math.Min(caret, anchor), Math.Max(caret, anchor));
        // The selected letters make room, as they are replaced: with limit 10, 8 letters and 3 of
        // them selected, 5 more fit. The lower bound of 0 covers a text already longer than the
        // limit.
        var room = Limit > 0 ? Math.Max(0, Limit - (text.Length - (high - low))) : typed.Length;
        Replace(low, high, typed.Length > room ? typed[..room] : typed);
    }

    void Remove(bool back)
    {
        var (low, high) = (Math.Min(caret, anchor), Math.Max(caret, anchor));
        // Without a selection one neighbouring character is taken; at either end of the text the
        // range stays empty and Replace raises no event.
        if (low == high)
            (low, high) = back ? (Math.Max(0, low - 1), high) : (low, Math.Min(text.Length, high + 1));
        Replace(low, high, "");
    }

    void Replace(int low, int high, string with)
    {
        var before = text;
        text = text[..low] + with + text[high..];
        caret = anchor = low + with.Length;
        blinkStart = Clock.UnscaledNow;
        if (text != before)
            Changed?.Invoke(text);
    }

    void Go(int to, bool select)
    {
        caret = Math.Clamp(to, 0, text.Length);
        if (!select)
            anchor = caret;
        // Restarting the blink keeps the mark lit while it moves, since it shows for the first
        // 0.55 of each second.
        blinkStart = Clock.UnscaledNow;
        Show();
    }

    string Trim(string value) => Limit > 0 && value.Length > Limit ? value[..Limit] : value;

    void Show()
    {
        if (!Writing.Exists())
            return;
        // Typed tags must appear as plain letters, or letter indices would no longer match those
        // of the text. The text is set before PlaceOf reads the letters. Equal values mark no
        // layout, so calling this in every step is cheap.
        Writing.IsRich = false;
        Writing.Text = text;
        if (Hint.Exists())
            Hint.IsActive = text.Length == 0 && !IsWriting;
        if (Caret.Exists())
        {
            Caret.Object.IsActive = IsWriting && (Clock.UnscaledNow - blinkStart) % 1 < 0.55;
            Caret.SetInset(0, PlaceOf(caret) - Caret.Size.X / 2, Caret.Size.X);
        }
        if (Selection.Exists())
        {
            Selection.Object.IsActive = IsWriting && caret != anchor;
            var (low, high) = (PlaceOf(Math.Min(caret, anchor)), PlaceOf(Math.Max(caret, anchor)));
            Selection.SetInset(0, low, high - low);
        }
    }

    /// <summary>Units from the writing's left edge to the left side of a letter.</summary>
    float PlaceOf(int index)
    {
        var letters = Writing!.Letters;
        var rect = Writing.Rect;
        // With no letter to measure, the mark stands where the alignment would put the text, such
        // as 100 in a width of 200 when centred.
        if (letters.Length == 0)
            return rect.Width * Writing.Alignment.On(0);
        // The place after the last letter is its right edge. Subtracting the rectangle's left edge
        // turns a position into an inset: −60 in a rectangle that starts at −100 gives 40.
        return (index < letters.Length ? letters[index].Position.X : letters[^1].Position.X + letters[^1].Advance) - rect.X;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    protected override void OnDisable()
    {
        // Giving up the selection ends the writing, so the keyboard is not left waiting for text.
        if (IsWriting)
            InputModule.Current.Selected = null;
        base.OnDisable();
    }
}
