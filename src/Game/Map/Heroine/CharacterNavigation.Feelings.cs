namespace Lirra.Game;

// What she plays where she stands.
public sealed partial class CharacterNavigation
{
    /// <summary>Seconds after which a state that doesn't come is no longer waited for.</summary>
    const float Patience = 1;

    /// <summary>Plays a feeling once. The callback comes at its end, and also when it can't be played or is cut short.</summary>
    public void StartAnimation(string parameterName, Action? onFinish = null) => StartFeeling(parameterName, 0, 0, onFinish);

    /// <summary>The same, one of several after a while; nobody plays it in the middle of a walk.</summary>
    public void StartRandomAnimation(string parameterName, int count, float delay, Action? onFinish = null)
    {
        if (count > 0)
            StartFeeling(parameterName, count, delay, onFinish);
        else
            onFinish?.Invoke();
    }

    void StartFeeling(string name, int count, float delay, Action? onFinish)
    {
        if (Object.IsActiveInTree)
            StartRoutine(FeelingRoutine(name, count, delay, onFinish));
        else
            onFinish?.Invoke();
    }

    IEnumerator FeelingRoutine(string name, int count, float delay, Action? onFinish)
    {
        try
        {
            if (delay > 0)
                yield return Wait.Seconds(delay);
            if (count > 0 && IsMoving)
                yield break;
            if (count > 0)
                foreach (var machine in machines)
                    machine.SetNumber(name + "Track", Dice.Range(0, count));
            SetTrigger(name);
            yield return Until(name);
            while (HasTag(name))
                yield return null;
        }
        finally
        {
            onFinish?.Invoke();
        }
    }

    IEnumerator Until(string tag)
    {
        for (var left = Patience; left > 0 && !HasTag(tag); left -= Clock.Delta)
            yield return null;
    }
}
