namespace Lirra.Game;

/// <summary>Shows one item of a reward in a window, and flies it to its counter when the player takes it.</summary>
public sealed class InventoryItemView : Component
{
    /// <summary>What an item without an id is.</summary>
    const string Moves = "moves";

    /// <summary>With the item's id, when the player takes something outside a level.</summary>
    public static event Action<string> OnInventoryItemReceivedEvent = static _ => { };

    /// <summary>Looks for the different kinds of items; the first that fits is taken.</summary>
    public RewardItem[] rewardPrefabs = [];

    RewardItem? _currentFX;
    DropAnimation? _dropAnimation;

    /// <summary>What the player had of the item when the view was made.</summary>
    long _timeValue;

    /// <summary>The count is a time.</summary>
    public bool isUnlimited { get; private set; }
    public string itemId { get; private set; } = "";

    /// <summary>As the reward states it: minutes for a time.</summary>
    public long count { get; set; }

    protected override void OnCreate() => _dropAnimation = Get<DropAnimation>();

    public void Initialize(Reward.RewardElement element) => Initialize(element.itemId, element.count);

    public void Initialize(string? itemId, long count)
    {
        Object.DestroyChilds();
        this.count = count;
        if (string.IsNullOrEmpty(itemId))
            itemId = Moves;
        else
            isUnlimited = InventoryObject.Find(itemId)?.unlimited ?? false;
        this.itemId = itemId;
        _timeValue = ProfileAssistant.main.local_profile[itemId];
        var look = Array.Find(rewardPrefabs, prefab => prefab.IsViewFor(itemId));
        _currentFX = look?.Object.Copy(Object).Get<RewardItem>();
        _currentFX?.SetProperties(itemId, count);
    }

    /// <summary>Sets blanks between groups of the count's digits.</summary>
    public void SplitCountText(int pieceSize) => _currentFX.OrNone()?.BreakCountBy(pieceSize);

    public void StopEffects() => _currentFX.OrNone()?.StopEffects();

    public void ShowAnimation() => Get<ClipPlayer>()?.Play("PumpShow");

    /// <summary>Leaves the window, flies to the item's counter and lets it show what it held back.</summary>
    public void PlayDropAnimation()
    {
        if (SessionAssistant.main is not { isPlaying: true })
            OnInventoryItemReceivedEvent(itemId);
        var target = DropTarget.FindDropTarget(itemId);
        Object.SetParent(this.Surface());
        _currentFX?.DestroyCounter();
        var amount = RewardUtils.ProfileAmount(itemId, count);
        if (target == null)
        {
            DropTarget.InflateCounterFor(itemId, amount, animate: false);
            _dropAnimation!.Dissapear();
            return;
        }
        _dropAnimation!.SetDropTarget(target);
        _dropAnimation.onFlyFinished += () => Land(target, amount);
        _dropAnimation.StartFly();
    }

    void Land(DropTarget target, long amount)
    {
        // Time that ran down while the window was open is given back; what came in meanwhile stays.
        var profile = ProfileAssistant.main.local_profile;
        if (isUnlimited && profile[itemId] < _timeValue)
            profile[itemId] = _timeValue;
        DropTarget.InflateCounterFor(itemId, amount, animate: false);
        if (!target.Exists())
            return;
        if (target.IsActiveAndEnabled)                          // in a level no counter is to be seen
            AudioAssistant.main.Shot(itemId == "gold" ? "CoinIntoCounter" : "StarIntoCounter");
        target.PlayAnimation();
        _currentFX.OrNone()?.FadeEffects();
    }
}
