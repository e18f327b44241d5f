namespace Lirra.Game;

/// <summary>
/// Where flying items land: a counter that goes on showing the old number until they arrive, although the profile already has
/// them. What is on its way is held back on every target of the item.
/// </summary>
public sealed class DropTarget : Component
{
    static readonly List<DropTarget> s_allDropTargets = [];

    /// <summary>Granted but not yet delivered on the screen, by item.</summary>
    static readonly Dictionary<string, long> s_reserveMap = [];

    /// <summary>Among targets of the same item the highest wins.</summary>
    public int priority;

    public ItemCounterBase? counter;

    /// <summary>Plays its default clip when something arrives.</summary>
    public ClipPlayer? effectAnimation;

    public FadeGroup? canvasGroup;

    /// <summary>Not seen while it shows nothing.</summary>
    public bool revealable;

    /// <summary>Ids of the items that it takes.</summary>
    public List<string> targetFor = [];

    /// <summary>An active target always comes before one that is not.</summary>
    public static DropTarget? FindDropTarget(string itemId) => Find(itemId, activeOnly: true) ?? Find(itemId, activeOnly: false);

    static DropTarget? Find(string itemId, bool activeOnly)
    {
        DropTarget? best = null;
        foreach (var target in s_allDropTargets)
            if ((!activeOnly || target.IsActiveAndEnabled) && target.targetFor.Contains(itemId) && (best == null || target.priority > best.priority))
                best = target;
        return best;
    }

    public static List<DropTarget> FindDropTargets(string itemId) => s_allDropTargets.FindAll(target => target.targetFor.Contains(itemId));

    public static void ReserveCounterFor(Reward reward)
    {
        foreach (var element in reward)
            ReserveCounterFor(element);
    }

    /// <summary>Rewards state timed items in minutes, what arrives counts in ticks.</summary>
    public static void ReserveCounterFor(Reward.RewardElement element)
        => ReserveCounterFor(element.itemId, InventoryObject.Find(element.itemId)?.unlimited == true ? element.count * TimeSpan.TicksPerMinute : element.count);

    /// <summary>Holds an amount back on all targets of the item, in the unit in which it will arrive.</summary>
    public static void ReserveCounterFor(string itemId, long amount)
    {
        foreach (var target in FindDropTargets(itemId))
            target.ReserveCounter(amount);
        s_reserveMap[itemId] = s_reserveMap.GetValueOrDefault(itemId) + amount;
    }

    /// <summary>What is on its way to this counter; nothing, when it is no target's.</summary>
    public static long HeldBackFrom(ItemCounterBase counter)
        => s_allDropTargets.Exists(target => target.counter == counter) ? s_reserveMap.GetValueOrDefault(counter.GetID()) : 0;

    /// <summary>Delivers an amount on all targets of the item.</summary>
    public static void InflateCounterFor(string itemId, long amount, bool animate)
    {
        foreach (var target in FindDropTargets(itemId))
        {
            target.InflateCounter(amount);
            if (animate)
                target.PlayAnimation();
        }
        if (!s_reserveMap.TryGetValue(itemId, out var reserved))
            return;
        if (reserved == amount)
            s_reserveMap.Remove(itemId);
        else
            s_reserveMap[itemId] = reserved - amount;
    }

    public void ReserveCounter(long amount)
    {
        if (!counter.Exists())
            return;
        counter.SubtractDiff(amount);
        TryHide();
    }

    public void InflateCounter(long amount)
    {
        if (!counter.Exists())
            return;
        counter.AddDiff(amount);
        TryReveal();
    }

    public void TryHide()
    {
        if (revealable && counter.Exists() && counter.GetModifiedCount() <= 0)      // time has run down since it was granted
            SetAlpha(0);
    }

    public void TryReveal()
    {
        if (revealable)
            SetAlpha(1);
    }

    void SetAlpha(float alpha)
    {
        if (canvasGroup.Exists())
            canvasGroup.Alpha = alpha;
    }

    /// <summary>The counter jumps.</summary>
    public void PlayAnimation()
    {
        if (!IsActiveAndEnabled || !effectAnimation.Exists())
            return;
        TryReveal();
        if (effectAnimation.IsPlaying)
            effectAnimation.Blend();
        else
            effectAnimation.Play();
    }

    protected override void OnCreate()
    {
        s_allDropTargets.Add(this);
        if (counter.Exists() && s_reserveMap.TryGetValue(counter.GetID(), out var reserved))
            ReserveCounter(reserved);
    }

    protected override void OnEnable() => Object.LocalScale = Vector3.One;

    protected override void OnDisable() => TryReveal();

    protected override void OnDestroy() => s_allDropTargets.Remove(this);

    /// <summary>With the player's profile goes what it held back.</summary>
    internal static void ForgetReserves() => s_reserveMap.Clear();
}
