/*
 * Keeps one booster's place in SUBoosterBase.bag in step with the choice made on its button.
 * _equipped is the choice and _enabledState says whether it counts; a change to either ends in
 * Show for the look and RefreshBag for the bag. A click toggles the choice or, with none held,
 * opens the purchase window and notes the item in the static _userBuy. The inventory listener, or
 * a button created later, picks up that note and equips the booster.
 */
namespace Lirra.Game;

/// <summary>Takes a booster along into the next level, or leaves it.</summary>
public sealed class SUBoosterButton : Component
{
    /// <summary>The item that the player went to buy; the window was closed meanwhile.</summary>
    static string? _userBuy;

    public SUBoosterBase booster = null!;
    public GameObject? selected, unselected, locked;
    public Image? icon;
    public Sprite? selectedSprite;

    /// <summary>Says from which level on it can be taken along.</summary>
    public LocalizedString hintLockText;

    /// <summary>Of a purchase from here, for the statistics.</summary>
    public string resourceSourceType = "";

    Button button = null!;
    Image? _bgImage;
    Sprite? _originalSprite;
    bool _enabledState = true, _equipped;

    static List<string> Bag => SUBoosterBase.bag;
    string Id => booster.itemId;
    long Held => ProfileAssistant.main.local_profile[Id];

    public bool equipped
    {
        get => _equipped;
        set
        {
            if (_equipped == value)
                return;
            _equipped = value;
            Show();
            RefreshBag();
        }
    }

    /// <summary>Under the cover of a later level there is nothing to see.</summary>
    internal void Show()
    {
        // SUBoosterLocker sets Interactable and calls Show again afterwards. While this is false,
        // both marks are hidden.
        var isOpen = _enabledState && button.Interactable;
        selected.OrNone()?.IsActive = isOpen && _equipped;
        unselected.OrNone()?.IsActive = isOpen && !_equipped;
        locked.OrNone()?.IsActive = !_enabledState;
        _bgImage?.Sprite = _equipped && selectedSprite != null ? selectedSprite : _originalSprite;
    }

    public void RefreshBag()
    {
        // Compared with the bag before anything is written, so the id is not added twice and
        // LevelStartPopup hears only of real changes. Taken and already in the bag: nothing
        // happens. No longer taken but still in the bag: it is removed.
        var isTaken = _enabledState && _equipped && Object.IsActive;
        if (isTaken == Bag.Contains(Id))
            return;
        if (isTaken)
        {
            Bag.Add(Id);
            LevelStartPopup.EquipItem(Id);
        }
        else
        {
            Bag.Remove(Id);
            LevelStartPopup.UnequipItem(Id);
        }
    }

    /// <summary>
    /// A reason to take it is not enough, one must also be held. In the bag with Held at 0 gives
    /// false, and RefreshBag in OnCreate then drops it from the bag.
    /// </summary>
    public bool ShouldEquip() => (_userBuy == Id || booster.unlimited || Bag.Contains(Id)) && Held > 0;

    protected override void OnCreate()
    {
        _bgImage = Get<Image>();
        _originalSprite = _bgImage?.Sprite;
        button = Get<Button>()!;
        icon.OrNone()?.Sprite = booster.icon;
        // Sets the field and not the property, whose setter returns early on false and would leave
        // the bag unchecked. The button must be known by now, because Show reads it.
        _equipped = ShouldEquip();
        // Cleared only after ShouldEquip has read it.
        if (_userBuy == Id)
            _userBuy = null;
        Show();
        RefreshBag();
        EventsAssistant.main.AddInventoryListener(Id, OnInventoryChanged);
        SessionAssistant.OnLevelFailedEvent += SetDisabledState;
        button.onClick.Add(OnClick);
    }

    protected override void OnEnable()
    {
        var prompt = MechanicsAssistant.main.useBoosterPrompt;
        if (prompt.GetPromptBoosterId() != Id)
            return;
        equipped = true;
        prompt.ApplyPromptBooster();
    }

    protected override void OnDestroy()
    {
        // Without these two removals, the listeners would go on calling a destroyed button.
        EventsAssistant.main?.RemoveInventoryListener(Id, OnInventoryChanged);
        SessionAssistant.OnLevelFailedEvent -= SetDisabledState;
        if (booster.unlimited && ProfileAssistant.main.Exists() && Held == 0)
            Bag.Remove(Id);
    }

    public void OnClick()
    {
        // An unlimited booster can't be left behind by hand: a click on it gets the same refusal
        // as one on a disabled button.
        if (!_enabledState || booster.unlimited)
        {
            AudioAssistant.main.Shot("UnavailableButtonClick");
            if (!hintLockText.IsEmpty)
                HintUI.ShowHint(new(Object, hintLockText.Format(booster.minLevelNumber), HintUI.Side.Bottom));
        }
        else if (Held != 0)
        {
            equipped = !equipped;
            AudioAssistant.main.Shot(equipped ? "ButtonClick" : "UnselectButton");
        }
        else
        {
            ItemBuyPopup.resourceSourceType = resourceSourceType;
            ItemBuyPopup.resourceSourceData = LevelProfileUtils.Current?.name ?? "";
            _userBuy = Id;
            ItemBuyPopup.Show(booster, null);
        }
    }

    /// <summary>What was bought from here comes along.</summary>
    void OnInventoryChanged(string itemId, long count)
    {
        // Only a purchase noted by this button's item equips it; other gains change nothing.
        if (count <= 0 || _userBuy != Id)
            return;
        _userBuy = null;
        equipped = true;
    }

    /// <summary>After a watched video.</summary>
    public void OnVideoShowed() => equipped = true;

    /// <summary>
    /// Reads the bag anew. SetDisabledState has taken the id out, so after a loss only an unlimited
    /// booster, or one put back into the bag since, comes up equipped.
    /// </summary>
    public void SetEnabledState() => SetState(true, (booster.unlimited || Bag.Contains(Id)) && Held > 0);

    /// <summary>The level is lost: nothing can be taken along until the next try.</summary>
    public void SetDisabledState() => SetState(false, false);

    /// <summary>
    /// Sets both fields in one step. The setter of equipped would return early when only the
    /// enabled state differs.
    /// </summary>
    void SetState(bool enabled, bool equip)
    {
        (_enabledState, _equipped) = (enabled, equip);
        var color = Color.White with { A = enabled ? 1 : .5f };
        icon.OrNone()?.Color = color;
        _bgImage?.Color = color;
        Show();
        RefreshBag();
    }
}
