namespace Lirra.Game;

/// <summary>Keeps the player's savings; there is one kind, the pigs.</summary>
public sealed class Safes : IMechanic
{
    public enum ProcessType { None = 0, LevelComplete = 1 }

    public List<SafeParameters> safesParameters = [];

    readonly OrderedDictionary<SafeType, Safe> _safes = [];

    /// <summary>Before the store opens: it may tell of something bought before the game was closed.</summary>
    public override void Awake() => Initialize();

    public override void Start() => ConditionUtils.Subscribe(OnCondition);

    void Initialize()
    {
        if (_safes.Count > 0)
            return;
        if (safesParameters.Find(one => one.type == SafeType.PiggyBank) is { enabled: true, levels.Count: > 0 } pigs)
            _safes.Add(SafeType.PiggyBank, new PiggyBank(pigs));
        foreach (var safe in _safes.Values)
            safe.Load();
    }

    public override void Reload()
    {
        foreach (var safe in _safes.Values)
            safe.Forget();
        _safes.Clear();
        Initialize();
    }

    public Safe? GetSafe(SafeType type) => _safes.GetValueOrDefault(type);

    void OnCondition(ConditionType condition)
    {
        foreach (var safe in _safes.Values)
            safe.OnCondition(condition);
    }

    public void Fill(LevelReward reward)
    {
        foreach (var safe in _safes.Values)
            safe.Fill(reward);
    }

    /// <summary>Ends when the savings have shown their growth.</summary>
    public IEnumerator Process(ProcessType type)
    {
        foreach (var safe in _safes.Values)
            yield return safe.Process(type);
    }
}
