namespace Lirra.Game;

/// <summary>Shows, while a level is being built, one of the animated hints below it: the one that helps in this level.</summary>
public sealed class MatchHints : Component
{
    public List<LevelHint> levelHints = [];
    public List<TargetHint> targetHints = [];

    List<DelayedAnimationController> allHints = [];

    /// <summary>For one level.</summary>
    public sealed class LevelHint
    {
        public int level;
        public List<DelayedAnimationController> hints = [];
    }

    /// <summary>For levels with a kind of target.</summary>
    public sealed class TargetHint
    {
        /// <summary>One kind only.</summary>
        public FieldTarget target;

        /// <summary>Name of the piece that the level asks for; empty for any.</summary>
        public string parameter = "";

        public List<DelayedAnimationController> hints = [];
    }

    protected override void OnCreate() => allHints = Object.GetAllBelow<DelayedAnimationController>(inactive: true);

    protected override void OnEnable()
    {
        if ((FindLevelHint() ?? FindTargetHint() ?? FindRandomHint()) is not { } chosen)
            return;
        foreach (var hint in allHints)
            hint.Object.IsActive = hint == chosen;
    }

    DelayedAnimationController? FindLevelHint()
    {
        var number = LevelProfileUtils.Current?.levelNumber ?? ProfileAssistant.main.local_profile.CurrentLevel;
        return levelHints.Find(hint => hint.level == number)?.hints.GetRandom();
    }

    DelayedAnimationController? FindTargetHint()
    {
        if (LevelProfileUtils.Current is not { } level)
            return null;
        var target = level.targets.GetFlags().GetRandom();
        var fitting = targetHints.FindAll(hint => hint.target == target);
        if (target == FieldTarget.Chip)
        {
            var named = fitting.FindAll(hint => hint.parameter != "" && level.HasChipTarget(hint.parameter));
            fitting = named.Exists(hint => hint.hints.Count > 0) ? named : fitting.FindAll(hint => hint.parameter == "");
        }
        return fitting.SelectMany(hint => hint.hints).GetRandom();
    }

    DelayedAnimationController? FindRandomHint() => targetHints.FindAll(hint => hint.hints.Count > 0).GetRandom()?.hints.GetRandom();
}
