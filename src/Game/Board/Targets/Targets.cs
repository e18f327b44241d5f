namespace Lirra.Game;

/// <summary>What the level asks for: which targets are open, how much of each is wanted and done, and what still flies to the target bar.</summary>
public sealed class Targets
{
    public static Targets main { get; } = new();

    readonly Dictionary<string, int> TargetsFlying = [];
    readonly List<Type> wanted = [];

    // Rises with every reset.
    int level;

    public FieldTarget sessionTargets { get; private set; }
    public FieldTarget unreachedSessionTargets { get; internal set; }
    public List<FieldTarget> allTargets { get; set; } = [];

    /// <summary>The single targets that are open; one that opens again comes last.</summary>
    public List<FieldTarget> activeTagets { get; set; } = [];

    public void Initializate(FieldTarget sessionTypes)
    {
        sessionTargets = unreachedSessionTargets = sessionTypes;
        allTargets = [.. Enum.GetValues<FieldTarget>().Where(target => target != FieldTarget.None)];
        activeTagets = [.. allTargets.Where(target => (target & sessionTypes) == target)];
    }

    public void Reset()
    {
        unreachedSessionTargets = FieldTarget.None;
        TargetsFlying.Clear();
        pieces = [];
        grown.Clear();
        foreach (var counter in done.Values)
            counter.Value = 0;
        level++;
    }

    public void TargetReached(FieldTarget flag)
    {
        unreachedSessionTargets &= ~flag;
        activeTagets.Remove(flag);
    }

    public void TargetUnreached(FieldTarget flag)
    {
        unreachedSessionTargets |= flag;
        if (!activeTagets.Contains(flag))
            activeTagets.Add(flag);
    }

    public bool IsTargetActive(FieldTarget fieldTarget) => fieldTarget != FieldTarget.None && (unreachedSessionTargets & fieldTarget) == fieldTarget;

    /// <summary>Whether pieces of that name are still to be collected.</summary>
    public bool IsChipTargetActive(string name) => activeTagets.Contains(FieldTarget.Chip) && SessionAssistant.main.GetCountOfEachTargetCount(name) >= 1;

    // Counters

    readonly Dictionary<FieldTarget, ProtectedInt> done = [];
    readonly Dictionary<FieldTarget, int> grown = [];
    readonly Dictionary<Type, TargetKind[]> counting = [];

    /// <summary>Pieces still to be collected, by name.</summary>
    public Dictionary<string, ProtectedInt> pieces { get; set; } = [];

    public ProtectedInt Done(FieldTarget target)
    {
        if (!done.TryGetValue(target, out var counter))
            done[target] = counter = new();
        return counter;
    }

    /// <summary>What the level began with, and what has grown since.</summary>
    public int Total(FieldTarget target) => (LevelProfileUtils.Current?.Total(target) ?? 0) + grown.GetValueOrDefault(target);

    public void SetTotal(FieldTarget target, int total) => grown[target] = total - (LevelProfileUtils.Current?.Total(target) ?? 0);

    /// <summary>One more of the kind than the level began with.</summary>
    /// <param name="fireEvent">the counter on the target bar shows it at once</param>
    public void CountGrown(FieldTarget target, bool fireEvent)
    {
        grown[target] = grown.GetValueOrDefault(target) + 1;
        if (fireEvent)
            UIWords.main.FireEvent(TargetKinds.Of(target).Text);
    }

    /// <summary>Something has gone. When a board is taken away as a whole, nothing on it counts.</summary>
    public void CountDone(ObjectOnField gone)
    {
        if (gone.field is { isRemoved: true } || !SessionAssistant.main.Exists())
            return;
        foreach (var component in gone.Object.Components)
            foreach (var kind in FindCounting(component.GetType()))
            {
                Done(kind.Target).Value++;
                UIWords.main.FireEvent(kind.Text);
            }
    }

    /// <summary>The rows that count objects with such a component. Most count for nothing.</summary>
    TargetKind[] FindCounting(Type component)
    {
        if (!counting.TryGetValue(component, out var kinds))
            counting[component] = kinds = Array.FindAll(TargetKinds.All, kind => kind.Counts?.IsAssignableFrom(component) == true);
        return kinds;
    }

    // Flights. The key is the target's name, but for pieces their own.

    public int GetFlyingCount()
    {
        var sum = 0;
        foreach (var flying in TargetsFlying.Values)
            sum += flying;
        return sum;
    }

    public int GetFlyingCount(string name) => TargetsFlying.GetValueOrDefault(name);
    public int GetFlyingCount(FieldTarget name) => GetFlyingCount(name.ToString());

    public void ChangeFlyingCount(string name, int addValue) => TargetsFlying[name] = GetFlyingCount(name) + addValue;
    public void ChangeFlyingCount(FieldTarget name, int addValue) => ChangeFlyingCount(name.ToString(), addValue);

    /// <summary>
    /// Counts something that flies to its target until the result is disposed. Levels end and boards are shuffled only when nothing
    /// flies, so it has to be, however the flight ends. One that outlasts its level doesn't touch the next.
    /// </summary>
    public IDisposable BeginFlight(string name) => new Flight(this, name);
    public IDisposable BeginFlight(FieldTarget name) => BeginFlight(name.ToString());

    sealed class Flight : IDisposable
    {
        readonly Targets targets;
        readonly string name;
        readonly int level;
        bool ended;

        public Flight(Targets targets, string name)
        {
            (this.targets, this.name, level) = (targets, name, targets.level);
            targets.ChangeFlyingCount(name, 1);
        }

        public void Dispose()
        {
            if (!ended && level == targets.level)
                targets.ChangeFlyingCount(name, -1);
            ended = true;
        }
    }

    // Objects of targets in slots

    /// <summary>Whether the slot holds something that an open target needs.</summary>
    public bool DoesSlotHaveAnyTargets(Slot slot) => DoesSlotHaveAnyTargetsExept(slot, []);

    /// <param name="exeptTypes">component classes that don't count</param>
    public bool DoesSlotHaveAnyTargetsExept(Slot slot, Type[] exeptTypes)
    {
        foreach (var target in activeTagets)
            if (TargetKinds.Of(target).Marks?.Invoke(slot) == true)
                return true;
        AddTypesOfTargets(activeTagets, wanted);
        foreach (var type in wanted)
            if (Array.IndexOf(exeptTypes, type) < 0 && Holds(slot, type))
                return true;
        return false;
    }

    static bool Holds(Slot slot, Type type) => FindBelow(slot.Object, type) is { } found && !(type == typeof(IFoam) && found is IFoam { generator: true });

    static Component? FindBelow(GameObject at, Type type)
    {
        if (at.Get(type) is { } found)
            return found;
        foreach (var child in at.Children)
            if (FindBelow(child, type) is { } below)
                return below;
        return null;
    }

    /// <param name="active">the open targets only</param>
    public List<Type> GetTypesOfTargetsComponent(bool active)
    {
        var types = new List<Type>();
        AddTypesOfTargets(active ? activeTagets : allTargets, types);
        return types;
    }

    void AddTypesOfTargets(List<FieldTarget> targets, List<Type> types)
    {
        types.Clear();
        foreach (var target in targets)
        {
            var type = getTypeTargetComponent(target);
            // Plain pieces are everywhere and mark no slot; of the pieces to collect only these two do.
            if (type == typeof(Chip))
                type = IsChipTargetActive("Cookie") ? typeof(CookieChip) : IsChipTargetActive("Ladybird") ? typeof(Ladybird) : null;
            if (type != null && !types.Contains(type))
                types.Add(type);
        }
    }

    /// <summary>The component class that marks an object of the target; null for targets without one.</summary>
    public Type? getTypeTargetComponent(FieldTarget fieldTarget) => fieldTarget == FieldTarget.None ? null : TargetKinds.Of(fieldTarget).Component;
}
