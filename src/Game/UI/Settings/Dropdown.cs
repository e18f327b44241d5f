namespace Lirra.Game;

/// <summary>Shows the chosen one of several texts. A click opens the list of all, a click beside it closes that again.</summary>
public sealed class Dropdown : Component
{
    public Button button = null!;
    public Label caption = null!;

    /// <summary>Comes while the player chooses; the entries go here.</summary>
    public GameObject list = null!;

    /// <summary>Template of an entry: a button with a text on it.</summary>
    public GameObject entryPrefab = null!;

    List<string> options = [];
    int value;

    /// <summary>The player chose another: its index.</summary>
    public event Action<int>? onValueChanged;

    public int Value
    {
        get => value;
        set
        {
            this.value = value;
            caption.Text = value >= 0 && value < options.Count ? options[value] : "";
        }
    }

    public void SetOptions(List<string> texts, int chosen)
    {
        options = texts;
        Value = chosen;
    }

    protected override void OnCreate()
    {
        list.IsActive = false;
        button.onClick.Add(Toggle);
    }

    /// <summary>Opens or closes the list.</summary>
    public void Toggle()
    {
        list.DestroyChilds();
        list.IsActive = !list.IsActive;
        if (!list.IsActive)
            return;
        for (var i = 0; i < options.Count; i++)
        {
            var index = i;
            var entry = Assets.Copy(entryPrefab.Name, list);
            entry.GetBelow<Label>()!.Text = options[i];
            entry.Get<Button>()!.onClick.Add(() => Choose(index));
        }
    }

    public void OnMissclick()
    {
        if (list.IsActive)
            Toggle();
    }

    void Choose(int index)
    {
        Toggle();
        if (index == value)
            return;
        Value = index;
        onValueChanged?.Invoke(index);
    }
}
