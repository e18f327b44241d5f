namespace Lirra.Game.CC;

public abstract class BaseAction
{
    /// <summary>The shortest duration.</summary>
    public const float epsilon = 1.1920929e-7f;
}

/// <summary>
/// A change of one object over time or at once. An action runs at most once; <see cref="Clone"/> gives a fresh one.
/// </summary>
public abstract class Action : BaseAction
{
    GameObject? target;

    public bool IsStarted { get; private set; }

    /// <summary>Applies the action at a progress from 0 to 1; eased actions may go a little beyond either end.</summary>
    public abstract void LerpAction(float progress);

    /// <param name="delta">seconds since the last call</param>
    public abstract void Update(float delta);

    /// <summary>Binds the target; actions read from it where they start.</summary>
    public virtual void StartWithTarget(GameObject inTarget) => (IsStarted, target) = (true, inTarget);

    public virtual void Stop() => target = null;

    public virtual bool IsDone() => true;

    /// <summary>A new action that plays the change backwards.</summary>
    public abstract Action? Reverse();

    public abstract Action? Clone();

    public GameObject? GetTarget() => target;

    public bool HasTarget() => target.Exists();

    /// <summary>Starts the action at once; one that has already started is left alone.</summary>
    public static T Run<T>(GameObject targetTransform, T anAction) where T : Action
    {
        ActionRunner.Setup(targetTransform, anAction, isQueue: false);
        return anAction;
    }

    /// <summary>Starts the action when nothing else runs on the target any more.</summary>
    public static T Queue<T>(GameObject targetTransform, T anAction) where T : Action
    {
        ActionRunner.Setup(targetTransform, anAction, isQueue: true);
        return anAction;
    }

    public static void StopAction(Action anAction) => ActionRunner.StopAction(anAction);

    /// <summary>Stops what runs on the object; what still waits in the queue is left alone.</summary>
    public static void StopAllActions(GameObject transform) => ActionRunner.StopAllActions(transform);

    /// <summary>Runs the action and waits for its end, also when it is stopped or its target goes.</summary>
    public IEnumerator YieldAction(GameObject transform)
    {
        Run(transform, this);
        while (HasTarget() && !IsDone())
            yield return null;
    }
}

public abstract class FiniteTimeAction(float duration) : Action
{
    /// <summary>Seconds.</summary>
    protected float duration = duration;

    public float GetDuration() => duration;
}

/// <summary>A change spread over its duration.</summary>
public abstract class ActionInterval : FiniteTimeAction
{
    float completedTime;
    bool isFirstTick = true;

    protected ActionInterval() : base(0) { }

    protected ActionInterval(float duration) : base(duration == 0 ? epsilon : duration) { }

    public float GetCompletedTime() => completedTime;

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        isFirstTick = true;
    }

    /// <summary>The first call after a start shows progress 0, however long the frame was.</summary>
    public override void Update(float delta)
    {
        completedTime = isFirstTick ? 0 : completedTime + delta;
        isFirstTick = false;
        LerpAction(MathF.Max(0, MathF.Min(1, completedTime / MathF.Max(duration, epsilon))));
    }

    public override bool IsDone() => duration <= completedTime;
}

/// <summary>A change made at once.</summary>
public abstract class ActionInstant() : FiniteTimeAction(0)
{
    bool completed;

    public override void Update(float delta)
    {
        LerpAction(1);
        completed = true;
    }

    public override void LerpAction(float progress) => DoAction();

    public override bool IsDone() => completed;

    public abstract void DoAction();
}
