namespace Lirra.Runtime;

/// <summary>
/// What an object does. The steps below are called by the runtime; a class only pays for those it overrides.
/// Public fields, and members marked <see cref="AuthoredAttribute"/>, are filled from scenes and templates before the creation step.
/// </summary>
public abstract class Component : Entity
{
    bool enabled = true;
    internal Routine? FirstRoutine;
    internal ComponentKind Kind;
    internal bool IsCreating, IsCreated, IsRunning, IsStarted, IsWaitingForStart;
    internal int StepSlot = -1, LateSlot = -1, FixedSlot = -1, AnimateSlot = -1;

    protected Component() => Kind = ComponentKind.Of(GetType());

    public GameObject Object { get; internal set; } = null!;

    /// <summary>A disabled component gets no frame steps; its routines run on and its members may be called.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            World.Refresh(this);
        }
    }

    /// <summary>Enabled, on an active object, past its creation step.</summary>
    public bool IsActiveAndEnabled => IsRunning;

    /// <summary>Creation step: inside the call that makes the object, or at its first activation.</summary>
    protected virtual void OnCreate() { }

    /// <summary>Each time the component becomes active.</summary>
    protected virtual void OnEnable() { }

    /// <summary>Once, before the first frame step.</summary>
    protected virtual void OnStart() { }

    /// <summary>Every frame.</summary>
    protected virtual void Step() { }

    /// <summary>Every frame, after routines and animations.</summary>
    protected virtual void LateStep() { }

    /// <summary>Fifty times a second of game time.</summary>
    protected virtual void FixedStep() { }

    /// <summary>Every frame between routines and late steps, in the order of <see cref="AnimationStageAttribute"/>.</summary>
    protected virtual void Animate() { }

    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    /// <summary>The window gained or lost the focus.</summary>
    protected virtual void OnFocus(bool focused) { }

    /// <summary>The game ends: comes before every disable and destroy step.</summary>
    protected virtual void OnQuit() { }

    /// <summary>For the runtime's own classes, beside the steps that others override: before OnEnable, after OnDisable.</summary>
    internal virtual void RunningChanged(bool running) { }

    // The world calls the steps through these, so that classes override them as plain protected methods.
    internal void CallOnCreate() => OnCreate();
    internal void CallOnEnable() => OnEnable();
    internal void CallOnStart() => OnStart();
    internal void CallStep() => Step();
    internal void CallLateStep() => LateStep();
    internal void CallFixedStep() => FixedStep();
    internal void CallAnimate() => Animate();
    internal void CallOnDisable() => OnDisable();
    internal void CallOnDestroy() => OnDestroy();
    internal void CallOnFocus(bool focused) => OnFocus(focused);
    internal void CallOnQuit() => OnQuit();

    /// <summary>Starts a routine: its first stretch runs inside the call. See <see cref="Wait"/> for what it may yield.</summary>
    public Routine StartRoutine(IEnumerator steps) => Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    /// <summary>Stops all routines of this component, with what they nest.</summary>
    public void StopRoutines() => Routines.StopAll(this);

    public void Destroy(float delay = 0) => World.Doom(this, delay);

    public T? Get<T>() where T : class => Object.Get<T>();
    public T? GetBelow<T>(bool inactive = false) where T : class => Object.GetBelow<T>(inactive);
    public T? GetAbove<T>() where T : class => Object.GetAbove<T>();

    public override string ToString() => $"{Object?.Path} ({GetType().Name})";
}

/// <summary>Lets scenes and templates set this member although it is a property or not public.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Keeps a public field from being set by scenes and templates and from being copied.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;

public enum AnimationStage { Clips, StateMachines, Timelines, Skeletons, Particles }

/// <summary>In which part of the animation step the class is called.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AnimationStageAttribute(AnimationStage stage) : Attribute
{
    public AnimationStage Stage => stage;
}
