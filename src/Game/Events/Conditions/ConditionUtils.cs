using System.Globalization;

namespace Lirra.Game;

public static class ConditionUtils
{
    static UserProfile Profile => ProfileAssistant.main.local_profile;

    /// <summary>Calls back whenever a condition may have come true: after a new level was won and after each scene. Those who ask first hear first.</summary>
    public static void Subscribe(Action<ConditionType> callback)
    {
        if (EventsAssistant.main is not { Event: var events })
            return;
        events.LevelUnlocked.Add(() => callback(ConditionType.LevelFinished));
        events.CutsceneFinish.Add(_ => callback(ConditionType.CutsceneFinished));
    }

    public static Condition FromKelvoCondition(KelvoCondition condition)
        => new() { type = (ConditionType)condition.Type, parameter = condition.Parameter, not = condition.Not };

    /// <summary>Whether it holds: the level is won, the scene was seen, now or long ago. Starts the test that it names.</summary>
    public static bool IsCondition(Condition condition)
    {
        if (!IsSound(condition, out var level))
            return false;
        var holds = condition.type switch
        {
            ConditionType.None => true,
            ConditionType.LevelFinished => Profile.CurrentLevel > level,
            ConditionType.CutsceneFinished => PlayableActivator.IsPlayableWatched(condition.parameter),
            _ => false,
        };
        return holds != condition.not && IsPayer(condition) && IsVariant(condition);
    }

    /// <summary>Whether the level that was just won, or the scene that was just seen, is the one it names.</summary>
    public static bool IsConditionStrictMatch(Condition condition)
    {
        if (condition.type == ConditionType.None)
            return true;
        if (!IsSound(condition, out var level))
            return false;
        var matches = condition.type switch
        {
            ConditionType.LevelFinished => Profile.CurrentLevel == level + 1,
            ConditionType.CutsceneFinished => Profile.GetLocation(LocationsAssistant.main.GetCurrentLocationName()).playables is [.., var last] && last == condition.parameter,
            _ => false,
        };
        return matches != condition.not && IsPayer(condition);
    }

    /// <summary>False for a level that is no number: the server may send anything.</summary>
    static bool IsSound(Condition condition, out long level)
        => long.TryParse(condition.parameter, NumberStyles.Integer, CultureInfo.InvariantCulture, out level) || condition.type != ConditionType.LevelFinished;

    static bool IsPayer(Condition condition) => condition.payerType switch
    {
        PayerType.Payer => Profile.IsPayableUser,
        PayerType.NonPayer => !Profile.IsPayableUser,
        _ => true,
    };

    static bool IsVariant(Condition condition)
    {
        if (string.IsNullOrEmpty(condition.testId))
            return true;
        var tests = MechanicsAssistant.main.abTesting;
        if (tests.FindVariantForTest(condition.testId) is not { Length: > 0 } variant)
            return false;
        if (!tests.IsVariantStarted(variant))
            tests.StartTest(condition.testId, null);
        return variant == condition.testVariant;
    }
}
