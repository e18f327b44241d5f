namespace Lirra.Game;

/// <summary>Draws a number when the state machine beside it is entered or left, so that it goes one of several ways.</summary>
public sealed class RandomStateMachine : Component, IStateBehaviour
{
    public string parameterName = "";

    /// <summary>Number of ways.</summary>
    public int count = 1;

    /// <summary>Draws when leaving.</summary>
    public bool isOnExit;

    /// <summary>The state that counts; empty: the whole machine.</summary>
    public string state = "";

    public string State => state;

    public void OnEnter(StateMachine machine)
    {
        if (!isOnExit)
            Draw(machine);
    }

    public void OnLeave(StateMachine machine)
    {
        if (isOnExit)
            Draw(machine);
    }

    void Draw(StateMachine machine) => machine.SetNumber(parameterName, Dice.Range(0, count));
}
