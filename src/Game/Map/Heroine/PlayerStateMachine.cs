namespace Lirra.Game;

/// <summary>Chooses what the heroine does next where she stands: by place, by how well the last level went, and by chance.</summary>
public sealed class PlayerStateMachine : Component, IStateBehaviour
{
    public sealed class GradeParameter
    {
        public bool enabled;
        public int grade;
    }

    public sealed class Choice
    {
        public string name = "";

        /// <summary>Empty: everywhere. One of a place takes the place of the general one with its number.</summary>
        public string locationName = "";

        public GradeParameter levelGrade = new();
        public int stateNumber;
        public float weight = 1;
    }

    /// <summary>Number by which the machine goes one of its ways.</summary>
    public string controlParameterName = "";

    /// <summary>The state that this belongs to.</summary>
    public string state = "";

    public List<Choice> states = [];

    public string State => state;

    public void OnUpdate(StateMachine machine)
    {
        if (PlayerController.main?.IsCutsceneMode() == true)
            machine.SetNumber(controlParameterName, 0);
    }

    public void OnLeave(StateMachine machine)
    {
        if (PlayerController.main is not { } player)
            return;
        if (player.IsCutsceneMode())
            machine.SetNumber(controlParameterName, 0);
        else if (player.prioritiesController?.CaptureControl(AnimationPrioritiesController.SourceType.Animator) != false
            && Choose(LocationsAssistant.main.GetCurrentLocationName(), Grade, Dice.Value) is { } next)
            machine.SetNumber(controlParameterName, next.stateNumber);
    }

    static int Grade => LevelProfileUtils.LastCompleted is { } level ? MechanicsAssistant.main.levelGrade.GetGradeFor(level) : -1;

    /// <param name="chance">0 to 1</param>
    internal Choice? Choose(string location, int grade, float chance)
    {
        var candidates = states.FindAll(static choice => choice.locationName == "");
        foreach (var own in states)
            if (own.locationName != "" && own.locationName == location)
                if (candidates.FindIndex(other => other.stateNumber == own.stateNumber) is >= 0 and var at)
                    candidates[at] = own;
                else
                    candidates.Add(own);
        candidates.RemoveAll(choice => choice.levelGrade.enabled && choice.levelGrade.grade != grade);
        var left = chance * candidates.Sum(static choice => choice.weight);
        foreach (var choice in candidates)
            if ((left -= choice.weight) <= 0)
                return choice;
        return candidates.Count > 0 ? candidates[^1] : null;      // what rounding leaves over
    }
}
