namespace Lirra.Game;

/// <summary>Which level is current, and what everybody asks about one.</summary>
public static class LevelProfileUtils
{
    /// <summary>The level being played, or about to be; null before the first.</summary>
    public static LevelProfile? Current { get; set; }

    /// <summary>The level won last in this run of the game.</summary>
    public static LevelProfile? LastCompleted { get; set; }

    /// <summary>Makes the level of that number current: the one of a running test if there is one, else the map's.</summary>
    public static void SetCurrent(int number)
    {
        Current = MechanicsAssistant.main.abTesting.FindTestLevelProfile(number) ?? LocationsAssistant.main.GetLevelByNumber(number);
        if (Current == null)
            return;
        UIWords.main.FireEvent(UIWords.Keys.CurrentLevel, number);
        MechanicsAssistant.main.analytics.SetCustomCrashValue("Level Name", Current.name);
    }

    public static void SetCustomCurrent(LevelProfile profile) => Current = profile;

    public static void OnLevelComplete(LevelProfile profile)
    {
        profile.Grade();
        LastCompleted = profile;
    }

    /// <summary>Notes in the player's record how well the level was played; -1 when no grade fits.</summary>
    public static void Grade(this LevelProfile profile)
    {
        var record = profile.LevelItemData();
        record.grade = MechanicsAssistant.main.levelGrade.FindGrade(record)?.id ?? -1;
    }

    /// <summary>The player's record of the level, made when there is none yet.</summary>
    public static UserProfile.LevelItemData LevelItemData(this LevelProfile profile) => ProfileAssistant.main.local_profile.GetLevel(profile.levelID);

    /// <summary>Whether the level asks for some of the kind.</summary>
    public static bool HasChipTarget(this LevelProfile profile, string name) => profile.FindTargetCount(name) > 0;

    public static TargetItem? FindTarget(this LevelProfile profile, string name) => profile.targetsCount.Find(target => target.name == name);
    public static int FindTargetCount(this LevelProfile profile, string name) => profile.FindTarget(name)?.count ?? 0;
    public static int GetComplexTarget(this LevelProfile profile, ComplexTargetType type) => profile.complexTargets.Find(target => target.type == type)?.count ?? 0;

    /// <summary>Back to the level's own lists.</summary>
    public static void InitializeDifficulty(this LevelProfile profile) => profile.difficultyIndex = -1;
}
