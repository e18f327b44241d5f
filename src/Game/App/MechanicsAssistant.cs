namespace Lirra.Game;

/// <summary>
/// Hosts the game's features. Each has its field here, and they get their calls in the order in which the fields stand: whoever needs
/// another feature comes after it.
/// </summary>
public sealed class MechanicsAssistant : AssistantSingleton<MechanicsAssistant>
{
    public KelvoDeskProcessor kelvoDesk = new();
    [NotAuthored] public Activity activity = new();
    public Analytics analytics = new();
    public KelvoStore store = new();
    public Tutorial tutorial = new();
    public DailyReward dailyReward = new();
    public AsyncLoader asyncLoader = new();
    public ReturnBonuses returnBonuses = new();
    [NotAuthored] public Quests quests = new();
    public Dialogues dialogues = new();
    public Offers offers = new();
    public RateTheGame rateTheGame = new();
    public Mood mood = new();
    public Grow grow = new();
    public ABTesting abTesting = new();
    public Secrets secrets = new();
    [NotAuthored] public AppUpdates appUpdates = new();
    public FbConnect fbConnect = new();
    public BoostersTimeout boostersTimeout = new();
    public UseBoosterPrompt useBoosterPrompt = new();
    public LevelGrade levelGrade = new();
    public SpinWheel spinWheel = new();
    public GameEvents gameEvents = new();
    public EpisodeRaces episodeRaces = new();
    public Safes safes = new();
    public FreeDailyLot freeDailyLot = new();
    public TvBonus tvBonus = new();

    List<IMechanic> _mechanics = [];

    protected override void OnCreate()
        => AwakeMechanics([.. typeof(MechanicsAssistant).GetFields().OrderBy(static one => one.MetadataToken).Select(one => one.GetValue(this)).OfType<IMechanic>()]);

    internal void AwakeMechanics(IMechanic[] mechanics)
    {
        _mechanics = [.. mechanics];
        ForEach(static mechanic => mechanic.Awake());
    }

    protected override void OnStart() => ForEach(static mechanic => mechanic.Start());

    protected override void OnFocus(bool focused) => ForEach(mechanic => mechanic.OnApplicationFocus(focused));

    /// <summary>After another profile took the place of the player's.</summary>
    public void Reload() => ForEach(static mechanic => mechanic.Reload());

    /// <summary>One that fails doesn't keep the others from their call.</summary>
    void ForEach(System.Action<IMechanic> call)
    {
        foreach (var mechanic in _mechanics)
            try
            {
                call(mechanic);
            }
            catch (Exception error)
            {
                Log.Error(this, error);
            }
    }
}
