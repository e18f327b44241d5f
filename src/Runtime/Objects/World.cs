/*
 * Keeps the life-cycle flags of objects and components in line with the tree, and calls the
 * components' steps as those flags change. A change of activity enters through Refresh, which
 * marks the objects below, then creates, enables or disables their components and moves them in or
 * out of the step lists. Start steps and doomed objects are queued, and have their turn when
 * RunStarts and RunDestruction are called. Steps may call back into this class, so lists are
 * walked by index or as copies while steps run, and flags such as IsRunning are set before the
 * step.
 */
namespace Lirra.Runtime;

/// <summary>Runs the life of all objects: creation, enabling, steps and destruction, in the order that the game relies on.</summary>
static class World
{
    /// <summary>
    /// Shared by nested calls like a stack: each appends behind what is there and cuts off only its
    /// own part. If an outer call has put 5 objects here, a step that switches another object
    /// starts at index 5 and leaves 5 behind.
    /// </summary>
    static readonly List<GameObject> walk = [];
    static readonly List<Component> starting = [];
    static readonly List<Component> focusListeners = [], quitListeners = [];
    static readonly List<Entity> doomed = [];
    static readonly List<(double Due, Entity Target)> doomedLater = [];
    static bool quitting;

    public static readonly StepList Steps = new(static c => ref c.StepSlot, static c => c.CallStep());
    public static readonly StepList LateSteps = new(static c => ref c.LateSlot, static c => c.CallLateStep());
    public static readonly StepList FixedSteps = new(static c => ref c.FixedSlot, static c => c.CallFixedStep());
    /// <summary>
    /// Indexed by the stage's number, so the stages have to count up from 0 without a gap. One slot
    /// serves all these lists because a component is entered only in the list of its kind's stage.
    /// </summary>
    public static readonly StepList[] Animations =
        [.. Enum.GetValues<AnimationStage>().Select(_ => new StepList(static c => ref c.AnimateSlot, static c => c.CallAnimate()))];

    public static readonly NameIndex NameIndex = new();

    /// <summary>Brings the effective activity of an object and all below it in line with the tree.</summary>
    public static void Refresh(GameObject top)
    {
        var active = ShouldBeActive(top);
        if (active == top.IsActiveInTree)
            return;
        var first = walk.Count;
        Collect(top, active);
        Apply(first, active);
    }

    /// <summary>Activates several at once: all creation steps run before the first enable step.</summary>
    public static void Refresh(List<GameObject> tops)
    {
        var first = walk.Count;
        // A child listed before its inactive parent is passed over here and collected with the
        // parent; listed after it, it is already marked and Collect returns at once.
        foreach (var top in tops)
            if (ShouldBeActive(top))
                Collect(top, true);
        Apply(first, true);
    }

    /// <summary>
    /// A root needs a scene, while a child goes by its parent's effective state, which must
    /// therefore be up to date before the child is asked about.
    /// </summary>
    static bool ShouldBeActive(GameObject top)
        => !top.IsTemplate && !top.IsGone && top.IsActive && (top.Parent == null ? top.Scene != null : top.Parent.IsActiveInTree);

    static void Apply(int first, bool active)
    {
        var end = walk.Count;
        if (active)
        {
            // The component count is read anew each time, since a creation step may add
            // components. It may also switch its object off, and then the object's remaining
            // components stay uncreated.
            for (var i = first; i < end; i++)
                for (var c = 0; c < walk[i].ComponentList.Count; c++)
                    if (walk[i].IsActiveInTree && !walk[i].ComponentList[c].IsCreated)
                        Create(walk[i].ComponentList[c]);
            for (var i = first; i < end; i++)
                for (var c = 0; c < walk[i].ComponentList.Count; c++)
                    Refresh(walk[i].ComponentList[c]);
        }
        else
            for (var i = first; i < end; i++)
                for (var c = 0; c < walk[i].ComponentList.Count; c++)
                {
                    Refresh(walk[i].ComponentList[c]);
                    // A disable step may have switched the object on again; then its routines go
                    // on.
                    if (!walk[i].IsActiveInTree)
                        Routines.StopAll(walk[i].ComponentList[c]);
                }
        walk.RemoveRange(first, walk.Count - first);
    }

    static void Collect(GameObject at, bool active)
    {
        // An object that already has the wanted state ends the descent, so nothing is entered
        // twice. Parents come before their children in the walk.
        if (at.IsActiveInTree == active)
            return;
        at.IsActiveInTree = active;
        if (active)
            NameIndex.Add(at);
        else
            NameIndex.Remove(at);
        walk.Add(at);
        foreach (var child in at.ChildList)
            if (child.IsActive)
                Collect(child, active);
    }

    /// <summary>Runs the creation, enable or disable step that a component now owes.</summary>
    public static void Refresh(Component component)
    {
        // A component that switches itself off in its creation step is never enabled.
        if (component.IsGone || component.IsCreating || component.Object is not { } owner)
            return;
        if (owner.IsActiveInTree && !component.IsCreated)
            Create(component);
        // Worked out only after creation, because the creation step may have disabled or destroyed
        // the component or switched its object off.
        var running = component.IsCreated && component.Enabled && owner.IsActiveInTree && !component.IsGone;
        if (running == component.IsRunning)
            return;
        // Set before any step runs, so that a nested call sees the new state and doesn't repeat
        // the change.
        component.IsRunning = running;
        var kind = component.Kind;
        if (running)
        {
            // Happens once in a component's life. Without a start step it counts as started at
            // once; with one, StepList passes it over until RunStarts has had it. The waiting flag
            // keeps it from being queued twice when it is disabled and enabled in between.
            if (!component.IsStarted && !component.IsWaitingForStart)
            {
                component.IsStarted = !kind.Starts;
                if (component.IsWaitingForStart = kind.Starts)
                    starting.Add(component);
            }
            if (kind.Steps) Steps.Add(component);
            if (kind.Late) LateSteps.Add(component);
            if (kind.Fixed) FixedSteps.Add(component);
            if (kind.Animates) Animations[(int)kind.Stage].Add(component);
            component.RunningChanged(true);
            Guard(component, static c => c.CallOnEnable());
        }
        else
        {
            if (kind.Steps) Steps.Remove(component);
            if (kind.Late) LateSteps.Remove(component);
            if (kind.Fixed) FixedSteps.Remove(component);
            if (kind.Animates) Animations[(int)kind.Stage].Remove(component);
            Guard(component, static c => c.CallOnDisable());
            component.RunningChanged(false);
        }
    }

    static void Create(Component component)
    {
        // Set before the step, so that a refresh from within it can't create the component a
        // second time.
        component.IsCreated = true;
        if (component.Kind.Focus) focusListeners.Add(component);
        if (component.Kind.Quits) quitListeners.Add(component);
        component.IsCreating = true;
        Guard(component, static c => c.CallOnCreate());
        // Reached even when the step throws, since Guard catches that; otherwise Refresh would
        // ignore the component from then on.
        component.IsCreating = false;
    }

    public static void RunStarts()
    {
        // The count is read anew, so a component enabled by another's start step still starts in
        // this round.
        for (var i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            component.IsWaitingForStart = false;
            // One that was disabled while it waited is dropped here, and Refresh queues it again
            // when it is next enabled.
            if (!component.IsRunning || component.IsStarted)
                continue;
            component.IsStarted = true;
            Guard(component, static c => c.CallOnStart());
        }
        starting.Clear();
    }

    public static void Doom(Entity target, float delay)
    {
        if (target.IsGone)
            return;
        // With a delay of 2 at time 10 it goes in the first RunDestruction at time 12 or later;
        // with 0 or less, in the next one.
        if (delay > 0)
            doomedLater.Add((Clock.NowExact + delay, target));
        else
            doomed.Add(target);
    }

    public static void RunDestruction()
    {
        doomedLater.RemoveAll(static later =>
        {
            if (later.Due > Clock.NowExact)
                return false;
            doomed.Add(later.Target);
            return true;
        });
        // What a destroy step dooms without delay joins the end and goes in the same round. A
        // target listed twice does no harm, as Destroy passes over what is gone.
        for (var i = 0; i < doomed.Count; i++)
            Destroy(doomed[i]);
        doomed.Clear();
    }

    public static void Destroy(Entity target)
    {
        if (target.IsGone)
            return;
        if (target is Component component)
        {
            component.Enabled = false;
            End(component);
            component.Object.RemoveRaw(component);
            return;
        }
        var top = (GameObject)target;
        top.IsActive = false;
        Refresh(top);
        Disable(top);
        End(top);
        top.Detach();
    }

    /// <summary>Who is destroyed while the tree around it is being switched off has not had its turn yet.</summary>
    static void Disable(GameObject at)
    {
        // The object is already marked inactive, so Refresh finds that the component should not
        // run and gives it its disable step.
        for (var i = 0; i < at.ComponentList.Count; i++)
            if (at.ComponentList[i].IsRunning)
                Refresh(at.ComponentList[i]);
        for (var i = 0; i < at.ChildList.Count; i++)
            Disable(at.ChildList[i]);
    }

    static void End(GameObject at)
    {
        at.IsActiveInTree = false;
        for (var i = 0; i < at.ComponentList.Count; i++)
            End(at.ComponentList[i]);
        for (var i = 0; i < at.ChildList.Count; i++)
            End(at.ChildList[i]);
        // Marked last, so the destroy steps of its components and of all below still find the
        // object not gone.
        at.IsGone = true;
    }

    static void End(Component component)
    {
        if (component.IsGone)
            return;
        Routines.StopAll(component);
        // A component whose object was never active has had no creation step, and so gets no
        // destroy step.
        if (component.IsCreated)
        {
            if (component.Kind.Focus) focusListeners.Remove(component);
            if (component.Kind.Quits) quitListeners.Remove(component);
            Guard(component, static c => c.CallOnDestroy());
        }
        component.IsGone = true;
    }

    public static void Focus(bool focused)
    {
        // A copy, since a step may create or destroy listeners. A disabled component hears it too,
        // as long as its object is active.
        foreach (var component in focusListeners.ToArray())
            if (!component.IsGone && component.Object.IsActiveInTree)
                Guard(component, focused ? static c => c.CallOnFocus(true) : static c => c.CallOnFocus(false));
    }

    /// <summary>Quit notice to all, then every object goes.</summary>
    public static void Quit()
    {
        // A quit or destroy step may ask to quit again.
        if (quitting)
            return;
        quitting = true;
        foreach (var component in quitListeners.ToArray())
            if (!component.IsGone)
                Guard(component, static c => c.CallOnQuit());
        foreach (var scene in Scenes.All.Reverse().ToArray())
            foreach (var root in scene.Roots.ToArray())
                Destroy(root);
        // Takes what the destroy steps have doomed meanwhile; whatever is due later is dropped
        // below.
        RunDestruction();
        starting.Clear();
        doomedLater.Clear();
        NameIndex.Clear();
        Scenes.Reset();
        quitting = false;
    }

    /// <summary>
    /// An exception is logged with its component and goes no further, so one failing step doesn't
    /// keep the others from theirs.
    /// </summary>
    public static void Guard(Component component, Action<Component> step)
    {
        try
        {
            step(component);
        }
        catch (Exception error)
        {
            Log.Error(component, error);
        }
    }
}
