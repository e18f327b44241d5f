namespace Lirra.Game;

/// <summary>The board manager: it starts levels, builds and removes their fields, and lets gravity act on the current one.</summary>
public sealed partial class FieldAssistant : AssistantSingleton<FieldAssistant>
{
    readonly List<IFieldMechanic> _fieldMechanics = [];

    /// <summary>Lives taken for a level that hasn't begun yet.</summary>
    int price;

    /// <summary>The field being built, later the one being played. It stays set when the board has gone.</summary>
    public Field? currentField { get; private set; }

    /// <summary>The whole level is built and its first field chosen.</summary>
    public bool isFieldsCreated { get; private set; }

    /// <summary>In the order in which they are played.</summary>
    public List<Field> fields { get; } = [];

    /// <summary>Another field has become current.</summary>
    public event Action OnFieldSwitched = static () => { };

    /// <summary>The level camera is on its way to another field.</summary>
    public bool switching { get; set; }

    /// <summary>For questions asked every frame.</summary>
    internal List<IFieldMechanic> Mechanics => _fieldMechanics;

    /// <summary>All mechanics of the class that work on whole fields, in the order in which they were made.</summary>
    public List<T> FindMechanics<T>() => [.. _fieldMechanics.Where(mechanic => mechanic.Exists()).OfType<T>()];

    public T? FindMechanic<T>() where T : class
    {
        foreach (var mechanic in _fieldMechanics)
            if (mechanic is T found && mechanic.Exists())
                return found;
        return null;
    }

    public void StartLevel()
    {
        LevelProfileUtils.Current!.InitializeDifficulty();
        // "Try again" is pressed while the lost level is still on its way out.
        SessionAssistant.main.BreakOff();
        StartRoutine(StartLevelRoutine());
    }

    static UserProfile Player => ProfileAssistant.main.local_profile;

    IEnumerator StartLevelRoutine()
    {
        var session = SessionAssistant.main;
        session.unlimitedLifes = Player["unlimited_lifes"] > 0;
        CallOffQuestion();
        GameLoader.ShowLoader(GameLoader.LoaderType.Match3);
        while (CPanel.uiAnimation >= 1)
            yield return null;
        CallOffQuestion();
        GameCamera.main.OrNone()?.Halt();
        RemoveField();

        // The life is taken behind the loading screen, where the player doesn't see the counter.
        var profile = LevelProfileUtils.Current!;
        price = profile.LevelType == LevelProfile.Type.Regular && !session.unlimitedLifes ? 1 : 0;
        Player["life"] -= price;
        session.Enabled = false;
        SessionAssistant.Reset();
        yield return CreateField();
        session.Enabled = true;
        if (!isFieldsCreated)
        {
            GiveBackPrice();
            yield return ReturnRoutine();
            yield break;
        }
        session.EventCounter();
        session.StartSession(profile.targets, profile.limitation);
        price = 0;
    }

    /// <summary>A second finger may have asked for a level on the map: whoever said yes over the loading page would pay another life.</summary>
    static void CallOffQuestion()
    {
        if (UIAssistant.main.IsPageWaiting(PageType.LevelStartPopup))
            UIAssistant.main.HidePage(PageType.LevelStartPopup);
    }

    void GiveBackPrice()
    {
        if (price > 0)
            Player["life"] += price;
        price = 0;
    }

    /// <summary>The level can't be played: back to the map, with a word about it.</summary>
    IEnumerator ReturnRoutine()
    {
        RemoveField();
        GameLoader.ShowLoader(GameLoader.LoaderType.Clear);
        while (CPanel.uiAnimation > 0)
            yield return null;
        Location.main?.OnLevelFinished(false);
        while (CPanel.uiAnimation > 0)
            yield return null;
        WarningPopup.Show(WarningPopup.Message.LevelBroken, null);
    }

    /// <summary>Gravity works on the current field only, slot by slot in the level's order.</summary>
    protected override void Step()
    {
        if (!isFieldsCreated || currentField is not { } field)
            return;
        if (field.active)
            foreach (var slot in field.slots.Values)
                if (slot.Exists())
                    slot.slotGravity.Update();
        field.Update();
    }

    /// <summary>Whether there is an active slot at the coordinate, or on one of its sides.</summary>
    public bool IsSlotExists(int2 coord, Side side)
        => Slot.all.TryGetValue(coord + side, out var slot) && slot.Exists() && slot.HasProperty(Slot.Property.Active);

    /// <summary>Keeps the mask of a panorama from cutting the renderer.</summary>
    public void IgnoreMasking(Renderer renderer)
    {
        if (!(currentField?.mask).Exists())
            return;
        renderer.Material = Material.Find("Sprites/Default").Copy();
        renderer.Object.Add<SkipMasking>();
    }
}
