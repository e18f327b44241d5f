using System.Globalization;

namespace Lirra.Game;

/// <summary>How well a level was played: a table of grades, of which the first that fits counts.</summary>
public sealed class LevelGrade : IMechanic
{
    public List<Grade> grades = [];

    /// <summary>The grade in the player's record of the level; -1 for one never graded.</summary>
    public int GetGradeFor(LevelProfile level) => level.LevelItemData().grade;

    public Grade? FindGrade(UserProfile.LevelItemData levelData) => grades.Find(grade => grade.IsGradeFor(levelData));

    public sealed class Grade
    {
        /// <summary>What the player's record keeps.</summary>
        public int id = -1;

        public string? name;
        public CheckType checkType = CheckType.Any;
        public LevelLossesParameter losses = new();
        public BoughtMovesParameter boughtMoves = new();
        public MovesLeftParameter movesLeft = new();

        /// <summary>All conditions fit when none is active; any of them never does.</summary>
        public bool IsGradeFor(UserProfile.LevelItemData level)
        {
            var fits = checkType == CheckType.All;
            Satisfies(losses, level, ref fits);
            Satisfies(boughtMoves, level, ref fits);
            Satisfies(movesLeft, level, ref fits);
            return fits;
        }

        void Satisfies(GradeParameter gradeParameter, UserProfile.LevelItemData level, ref bool conditionVar)
        {
            if (gradeParameter.isActive)
                conditionVar = checkType == CheckType.All
                    ? conditionVar && gradeParameter.Satisfies(level)
                    : conditionVar || gradeParameter.Satisfies(level);
        }

        public enum CheckType
        {
            All = 0,
            Any = 1,
        }
    }

    public abstract class GradeParameter
    {
        public bool isActive;

        /// <summary>The threshold; what is no whole number never fits.</summary>
        public string? parameter;

        /// <summary>Exactly the threshold, else at least.</summary>
        public bool strictMatch;

        public bool not;

        protected abstract int Measure(UserProfile.LevelItemData levelData);

        public bool Satisfies(UserProfile.LevelItemData levelData)
        {
            if (!int.TryParse(parameter, NumberStyles.Integer, CultureInfo.InvariantCulture, out var threshold))
                return false;
            var value = Measure(levelData);
            return (strictMatch ? value == threshold : value >= threshold) != not;
        }
    }

    public sealed class LevelLossesParameter : GradeParameter
    {
        protected override int Measure(UserProfile.LevelItemData levelData) => levelData.loses;
    }

    public sealed class BoughtMovesParameter : GradeParameter
    {
        protected override int Measure(UserProfile.LevelItemData levelData) => levelData.boughtMoves;
    }

    public sealed class MovesLeftParameter : GradeParameter
    {
        protected override int Measure(UserProfile.LevelItemData levelData) => SessionAssistant.main.MovesCount;
    }
}
