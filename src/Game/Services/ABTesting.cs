namespace Lirra.Game;

/// <summary>
/// Variants of the game that some players get, to compare them. Each player keeps the variant drawn at the first start; a test begins
/// for them when they reach what it is about.
/// </summary>
public sealed class ABTesting : IMechanic
{
    public enum ABTestType
    {
        /// <summary>Conditions and code ask for the variant.</summary>
        Custom = 0,

        /// <summary>Variants bring their own form of a level.</summary>
        Level = 1,
    }

    public sealed class ABTestElement
    {
        public ABTestType type;

        /// <summary>One of its own for each test.</summary>
        public string testId = "";

        /// <summary>The level's number.</summary>
        public int intParam;

        /// <summary>Only for those who play for the first time.</summary>
        public bool newUsersOnly;

        public List<ABTestVariant> variants = [];
    }

    public sealed class ABTestVariant
    {
        /// <summary>The server and all reports know it by this.</summary>
        public string variantId = "";

        /// <summary>The chance to get it, compared with the others'.</summary>
        public int weight;

        public LevelProfile? levelProfile;
    }

    public List<ABTestElement> testsList = [];

    static UserProfile Profile => ProfileAssistant.main.local_profile;

    static UserProfile.ABTestData? Find(string testId) => Profile.GetABTestingData().Find(data => data.testId == testId);

    public override void Awake()
    {
        foreach (var test in testsList)
        {
            if (test.variants.Count < 2)
                continue;
            if (Find(test.testId) is not { } data)
            {
                if (!test.newUsersOnly || Profile.SessionId <= 1)
                    Profile.GetABTestingData().Add(new() { testId = test.testId, variantId = Draw(test.variants, Dice.Range).variantId });
            }
            else if (data is { started: true, sended: false })
                StartCoroutine(SendTestRoutine(data.testId, data.variantId));
        }
    }

    /// <param name="random">a whole number from the first up to, but without, the second</param>
    internal static ABTestVariant Draw(List<ABTestVariant> variants, Func<int, int, int> random)
    {
        var left = random(0, variants.Sum(variant => variant.weight));
        return variants.Find(variant => (left -= variant.weight) < 0) ?? variants[0];
    }

    /// <summary>From now on the player counts as one of those compared.</summary>
    /// <param name="startHandler">called when the server knows it, too</param>
    public void StartTest(string testId, Action? startHandler)
    {
        if (Find(testId) is not { started: false } data)
            return;
        data.started = true;
        Report(data.variantId);
        Send(testId, data.variantId, startHandler);
    }

    /// <summary>For a test that has begun without the server.</summary>
    public IEnumerator SendTestRoutine(string testId, string variantId)
    {
        while (!KelvoDesk.IsLoggedIn)
            yield return null;
        Send(testId, variantId, null);
    }

    static void Send(string testId, string variantId, Action? startHandler) => KelvoDesk.Player?.SetTags([variantId], answer =>
    {
        if (answer.Code != ResponseCode.Ok || Find(testId) is not { } data)
            return;
        data.sended = true;
        Report(data.variantId);
        startHandler?.Invoke();
    });

    static void Report(string variantId) => MechanicsAssistant.main.analytics.SendDesignEvent("ab_testing", variantId);

    /// <summary>The variant that the player has in a test, or null.</summary>
    public string? FindVariantForTest(string testId) => Find(testId)?.variantId;

    public bool IsVariantStarted(string variantId) => Profile.GetABTestingData().Exists(data => data.started && data.variantId == variantId);

    /// <summary>The variants of all tests that have begun for the player.</summary>
    public List<string> FindAllActiveTags() => [.. Profile.GetABTestingData().Where(data => data.started).Select(data => data.variantId)];

    /// <summary>Begins the tests about the level that the player has reached.</summary>
    public void UpdateLevelStarting()
    {
        foreach (var test in testsList)
            if (test.type == ABTestType.Level && test.intParam == Profile.CurrentLevel)
                StartTest(test.testId, null);
    }

    /// <summary>The player's form of a level, or null when no test is about it.</summary>
    public LevelProfile? FindTestLevelProfile(int levelNumber)
    {
        foreach (var test in testsList)
            if (test.type == ABTestType.Level && test.intParam == levelNumber && FindVariantForTest(test.testId) is { Length: > 0 } variantId
                && test.variants.Find(variant => variant.variantId == variantId)?.levelProfile is { } level)
            {
                level.levelNumber = levelNumber;
                return level;
            }
        return null;
    }
}
