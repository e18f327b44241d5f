/*
 * Drives actions from one component on an object of its own. Setup either starts an action at once
 * or queues it until its target has nothing running. Step advances the running list by
 * Clock.Delta, drops actions that are done, have lost their target or threw, and then looks
 * through the queue. An action is taken off the running list before its Stop is called, so code
 * run by Stop finds the list already without it.
 */
namespace Lirra.Game.CC;

/// <summary>Lets all running actions go on, once a frame. It comes into being with the first action.</summary>
public sealed class ActionRunner : Component
{
    sealed record QueueItem(Action action, GameObject transform);

    static ActionRunner? current;

    readonly List<Action> actionsToRun = [];
    readonly List<QueueItem> queue = [];

    public static ActionRunner main
    {
        get
        {
            // OnCreate sets current, so later calls find the same component; if that one is gone,
            // a new one is made.
            if (current.Exists())
                return current;
            var home = new GameObject("ActionRunner");
            Scenes.Keep(home);
            return home.Add<ActionRunner>();
        }
    }

    protected override void OnCreate() => current = this;

    public static void Setup(GameObject inTarget, Action anAction, bool isQueue)
    {
        if (anAction.IsStarted)
            return;
        if (isQueue)
            main.queue.Add(new(anAction, inTarget));
        else
            main.Start(inTarget, anAction);
    }

    void Start(GameObject target, Action action)
    {
        action.StartWithTarget(target);
        actionsToRun.Add(action);
    }

    public static void StopAction(Action anAction)
    {
        var at = main.actionsToRun.IndexOf(anAction);
        if (at < 0)
            return;
        main.actionsToRun.RemoveAt(at);
        anAction.Stop();
    }

    /// <summary>
    /// Only running actions are stopped; those still queued for the target stay and may start in a
    /// later Step.
    /// </summary>
    public static void StopAllActions(GameObject inTarget)
    {
        var running = main.actionsToRun;
        // The position moves on only when nothing was removed, as RemoveAt shifts the next action
        // into the same place.
        for (var i = 0; i < running.Count;)
            if (running[i].GetTarget() == inTarget)
            {
                var action = running[i];
                running.RemoveAt(i);
                action.Stop();
            }
            else
                i++;
    }

    // Actions may start and stop others while they run, so both lists are walked by position.
    protected override void Step()
    {
        for (var i = 0; i < actionsToRun.Count;)
        {
            // After a failed Update the position is looked up again, since the action may have
            // changed the list before it threw.
            var action = actionsToRun[i];
            if (!action.IsStarted)
                i++;
            else if (action.IsDone() || !action.HasTarget())
                Drop(i);
            else if (Go(action))
                i++;
            else if (actionsToRun.IndexOf(action) is >= 0 and var at)
                Drop(at);
        }
        for (var i = 0; i < queue.Count;)
        {
            var item = queue[i];
            // A started item joins actionsToRun, so of two items queued for one target the first
            // holds back the second while it runs.
            if (IsBusy(item.transform))
                i++;
            else
            {
                queue.RemoveAt(i);
                // While it waited, the target may have gone or the action may have been started
                // elsewhere; the item is then discarded.
                if (item.transform.Exists() && !item.action.IsStarted)
                    Start(item.transform, item.action);
            }
        }
    }

    void Drop(int at)
    {
        var action = actionsToRun[at];
        actionsToRun.RemoveAt(at);
        action.Stop();
    }

    /// <summary>An action that fails ends; the others go on.</summary>
    bool Go(Action action)
    {
        try
        {
            action.Update(Clock.Delta);
            return true;
        }
        catch (Exception error)
        {
            Log.Error(this, error);
            return false;
        }
    }

    bool IsBusy(GameObject target)
    {
        foreach (var action in actionsToRun)
            if (action.GetTarget() == target)
                return true;
        return false;
    }
}
