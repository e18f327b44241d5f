namespace Lirra.Game;

/// <summary>
/// The cake that turns once a day. The profile keeps how its prizes lie, what was won and not yet taken, and when it turns again: so
/// nothing changes by starting the game anew.
/// </summary>
public sealed class SpinWheel : IMechanic, IService
{
    public enum State
    {
        Idle = 0,

        /// <summary>Something is won and waits to be taken.</summary>
        Collect = 1,
    }

    public sealed class RewardPattern
    {
        public SpinWheelReward[] sectors = new SpinWheelReward[SECTORS_COUNT];
    }

    public static readonly int SECTORS_COUNT = 8;

    /// <summary>Names its widget beside the map.</summary>
    public static readonly string ID = "SpinWheel";

    public Condition condition = new();
    public GameObject? sidebarPrefab;

    /// <summary>The first is used.</summary>
    public List<RewardPattern> patterns = [];

    readonly List<SpinWheelReward> _sectors = [];

    /// <summary>The window may still open by itself.</summary>
    bool _isServicePresent = true;

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    public UserProfile.SpinWheelData Data => Profile.SpinWheel;

    public override void Awake()
    {
        if (patterns.Count == 0)
            return;
        RestoreSectors();
        if (IsAvailable())
            StartCoroutine(AddWidget());
    }

    public override void Reload()
    {
        if (patterns.Count > 0)
            RestoreSectors();
        _isServicePresent = true;                               // so far it has opened in another game
        StartCoroutine(IsAvailable() ? AddWidget() : RemoveWidget());
    }

    /// <summary>As the profile has them: it knows what was won by its place alone.</summary>
    void RestoreSectors()
    {
        if (Data.seed != 0)
            GenerateSectors(Data.seed);
        else
            GenerateSectors();
    }

    /// <summary>Lays the prizes out anew.</summary>
    public void GenerateSectors()
    {
        Data.seed = Dice.Range(1, int.MaxValue);                // 0 means that there is none yet
        GenerateSectors(Data.seed);
    }

    public void GenerateSectors(int seed)
    {
        var left = patterns[0].sectors.ToList();
        var chance = new Random(seed);
        _sectors.Clear();
        while (left.Count > 0)
        {
            var at = chance.Next(left.Count);
            left[at].CurrentSector = _sectors.Count;
            _sectors.Add(left[at]);
            left.RemoveAt(at);
        }
    }

    public bool IsAvailable()
    {
        var tomorrow = (ProfileAssistant.SyncTime + TimeSpan.FromDays(1)).Ticks;
        if (Data.nextSpin > tomorrow)                           // the clock was set back: nobody waits longer than a day
            Data.nextSpin = tomorrow;
        return patterns.Count > 0 && ConditionUtils.IsCondition(condition) && ProfileAssistant.SyncTime.Ticks >= Data.nextSpin;
    }

    public SpinWheelReward GetSector(int idx) => _sectors[idx];
    public State GetState() => Data.collectIdx != 0 ? State.Collect : State.Idle;

    /// <summary>Decides what is won; how the wheel gets there is only for show.</summary>
    /// <returns>the sector</returns>
    public int Spin()
    {
        var left = Dice.Range(0, _sectors.Sum(sector => sector.probability));
        var winner = _sectors.FindIndex(sector => (left -= sector.probability) < 0);
        Data.collectIdx = winner + 1;
        return winner;
    }

    /// <summary>The sector that was won.</summary>
    public int GetTargetReward() => Data.collectIdx - 1;

    public void CollectReward()
    {
        if (GetState() != State.Collect)
            return;
        RewardUtils.ApplySilent(GetSector(GetTargetReward()).reward, "spinwheel", "reward");
        (Data.collectIdx, Data.nextSpin) = (0, (ProfileAssistant.SyncTime + TimeSpan.FromDays(1)).Ticks);
        StartCoroutine(RemoveWidget());
        _isServicePresent = true;
    }

    IEnumerator AddWidget()
    {
        while (LevelListUI.main == null)
            yield return null;
        if (sidebarPrefab != null && !LevelListUI.main.HasSidebarLeftItem(ID))
            LevelListUI.main.AddSidebarLeftItem(ID, sidebarPrefab.Copy().Get<SidebarElement>()!);
    }

    static IEnumerator RemoveWidget()
    {
        while (LevelListUI.main == null)
            yield return null;
        LevelListUI.main.RemoveSidebarLeftItem(ID);
    }

    public IEnumerator ServiceRoutine()
    {
        if (!_isServicePresent || !IsAvailable())
            yield break;
        _isServicePresent = false;                              // until the prize is taken
        StartCoroutine(AddWidget());
        UIAssistant.main.ShowPage(PageType.SpinWheelPopup);
        yield return Windows.Closed(PageType.SpinWheelPopup);
    }
}
