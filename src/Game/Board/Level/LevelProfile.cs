namespace Lirra.Game;

/// <summary>
/// The definition of one level: what it asks for, its limit, and one or more fields that are played one after another.
/// Public fields are the level file's own; the properties live only while the game runs.
/// </summary>
public sealed partial class LevelProfile
{
    /// <summary>Largest width and height of a field, in slots.</summary>
    public const int maxSize = 24;

    public int levelVersion = 1;
    public int schemeVersion = 3;

    /// <summary>Key of the player's record of this level; never reuse one.</summary>
    public string levelID = "";

    public List<DifficultySetting> difficultySettings = [];
    public List<ChipItem> chipItems = [];
    public List<WearItem> wearItems = [];
    public List<ComplexTarget> complexTargets = [];
    public int colorCount = 6;
    public FieldTarget targets;
    public Limitation limitation;

    /// <summary>Moves, or seconds.</summary>
    public int limit = 30;

    /// <summary>Skill of the computer opponent in a duel, 0 to 1.</summary>
    public float ai_difficult = 0.7f;

    /// <summary>Slots covered in jam that decide a duel.</summary>
    public int duelWinJamsCount = -1;

    public List<TargetItem> targetsCount = [];
    public List<string> anyOfBoosters = [];
    public int amountOfBoostersToActivate;
    public List<FieldSettings> fields = [];
    public int fieldIdx = -1;
    public FieldSide fieldInOrigin = FieldSide.Center;
    public FieldSide fieldOutOrigin = FieldSide.Center;

    /// <summary>Shows now and then which way the pieces fall.</summary>
    public bool gravityAnimation;

    public Difficult hardLevel;
    public LiquidType liquidType;
    public BurnLastMoves burnLastMoves = BurnLastMoves.CrossSimpleBombs;

    /// <summary>Five more moves each time they run out.</summary>
    public bool endlessPlay;

    public List<LevelRewardItem> levelRewards = [];
    public bool presentRewards = true;

    int difficulty = -1;

    /// <summary>Name of the level's file, for reports.</summary>
    public string name { get; set; } = "";

    public Type LevelType { get; set; }
    public int levelNumber { get; set; }
    public FieldSettings currentField { get; private set; } = null!;

    /// <summary>A new level has one empty field.</summary>
    public LevelProfile() => CreateNewField();

    /// <summary>Which of the difficulty steps is played; -1 for the lists of the level itself.</summary>
    public int difficultyIndex
    {
        get => difficulty;
        set
        {
            difficulty = value;
            foreach (var one in fields)
                one.difficultyIndex = value;
        }
    }

    public int width => currentField.width;
    public int height => currentField.height;
    public List<ChipItem> chips => Selected(difficultySettings, difficulty)?.chipItems ?? chipItems;
    public List<WearItem> wears => Selected(difficultySettings, difficulty)?.wearItems ?? wearItems;

    /// <summary>The step at the index, the last one past the end, none below 0.</summary>
    static T? Selected<T>(List<T> steps, int index) where T : class
        => index < 0 || steps.Count == 0 ? null : steps[Math.Min(index, steps.Count - 1)];

    public int GetSettingsCount() => difficultySettings.Count;

    /// <summary>Whether every bit is among the targets; so <see cref="FieldTarget.None"/> always is.</summary>
    public bool HasTarget(FieldTarget target) => (targets & target) == target;

    public void CreateNewField()
    {
        fields.Add(currentField = new());
        fieldIdx = fields.Count - 1;
    }

    /// <summary>Ignores an index outside the list.</summary>
    public void ChooseField(int index)
    {
        if (index < 0 || index >= fields.Count)
            return;
        fieldIdx = index;
        currentField = fields[index];
    }

    public void RemoveCurrentField()
    {
        fields.RemoveAll(field => ReferenceEquals(field, currentField));
        fieldIdx = fields.Count - 1;
        if (fields.Count > 0)
            currentField = fields[^1];
    }

    /// <summary>A copy that shares every list and record with this one and has no <see cref="levelID"/>.</summary>
    public LevelProfile GetClone()
    {
        var clone = (LevelProfile)MemberwiseClone();
        clone.levelID = "";
        return clone;
    }

    /// <summary>To be called once the stored fields have been read.</summary>
    internal void AfterLoad()
    {
        ForgetTotals();
        if (fields.Count == 0)
            CreateNewField();
        ChooseField(fieldIdx >= 0 && fieldIdx < fields.Count ? fieldIdx : 0);
        foreach (var field in fields)
            field.LoadGroups();
    }

    /// <summary>To be called before the fields are stored.</summary>
    internal void BeforeStore()
    {
        foreach (var field in fields)
            field.SaveGroups();
    }

    public sealed class DifficultySetting
    {
        public List<ChipItem> chipItems = [];
        public List<WearItem> wearItems = [];
    }

    public enum Type
    {
        Regular = 0,
        Secret = 1,
    }

    public enum Difficult
    {
        Normal = 0,
        Hard = 1,
        VeryHard = 2,
    }

    public enum LiquidType
    {
        None = 0,
        Tears = 1,
        Coffee = 2,
    }

    /// <summary>What the moves left over at a win turn into.</summary>
    public enum BurnLastMoves
    {
        None = 0,
        CrossBombsOnly = 1,
        CrossSimpleBombs = 2,
    }
}
