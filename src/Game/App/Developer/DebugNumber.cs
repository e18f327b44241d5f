namespace Lirra.Game;

/// <summary>
/// A whole number that the game keeps up to date until a developer writes another one: that stays, in red, until both are equal.
/// </summary>
public abstract class DebugNumber : Component
{
    static readonly Color Edited = new(0.9f, 0.15f, 0.2f);

    public InputField inputValue = null!;

    readonly ProtectedInt _defCount = new();
    Color _defTextColor;
    bool _editing;

    public bool IsEditing
    {
        get => _editing;
        set
        {
            if (_editing == value)
                return;
            _editing = value;
            inputValue.Writing?.Color = value ? Color.White : _defTextColor;
            inputValue.Get<Image>()?.Color = value ? Edited : Color.White;
        }
    }

    protected override void OnCreate()
    {
        _defTextColor = inputValue.Writing?.Color ?? Color.Black;
        inputValue.Changed += text => Compare(text, isWriting: true);
        inputValue.Ended += text => Compare(text, isWriting: false);
    }

    void Compare(string text, bool isWriting)
    {
        if (text == "")
            IsEditing = isWriting;              // what is emptied waits for another number
        else if (int.TryParse(text, out var count))
            IsEditing = count != _defCount.Value;
    }

    public void AddValue() => Change(1);
    public void SubValue() => Change(-1);

    void Change(int by)
    {
        if (int.TryParse(inputValue.Text, out var count))
            inputValue.Text = $"{count + by}";
    }

    public void SetDefaultCount(int count)
    {
        if (IsEditing)
            return;
        _defCount.Value = count;
        inputValue.Text = $"{count}";
    }
}

public sealed class DebugButtonInput : DebugNumber
{
    public string GetText() => inputValue.Text;
}

public sealed class DebugButtonSpin : DebugNumber
{
    /// <summary>0 for what is no whole number.</summary>
    public int GetCount() => int.TryParse(inputValue.Text, out var count) ? count : 0;
}
