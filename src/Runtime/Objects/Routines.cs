/*
 * Drives iterators step by step on behalf of components. Start runs a routine up to its first
 * pause, and what it yields there decides whether it goes to a queue, a heap of sleepers or the
 * waiters of another routine. In each frame BeginFrame has to come before Run; RunFrameEnd serves
 * those that wait for the frame's end. Every step is made in GoOn, and a routine finishes through
 * End or, when stopped, through Stop. The state is static and has no locks, so calls must not
 * overlap between threads.
 */
using System.Runtime.InteropServices;

namespace Lirra.Runtime;

/// <summary>
/// Lets routines go on: first in, first out over all components by when each last paused. Sleepers lie in a heap by the
/// time at which they are due and cost nothing until then.
/// </summary>
static class Routines
{
    /// <summary>
    /// Holds the pause number as it was when queued; the entry counts only while the routine still
    /// has the same one.
    /// </summary>
    readonly record struct Entry(Routine Routine, long Pause);

    /// <summary>
    /// Run swaps these two, so routines that pause while it works through one list land in the
    /// other.
    /// </summary>
    static List<Entry> next = [], current = [];
    static readonly List<Entry> frameEnd = [], frameEndNow = [];
    static readonly Sleepers scaled = new(), real = new();

    /// <summary>Counts all pauses; those after the frame's beginning last at least until the next frame.</summary>
    static long pauses, frameStart;

    public static int Sleeping => scaled.Count + real.Count;

    public static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        // A refused routine comes back already ended, not as null, and none of its steps run.
        if (owner.IsGone || owner.Object is not { IsActiveInTree: true })
        {
            Log.Warning($"{owner}: a routine can't start on an object that is not active");
            routine.HasEnded = true;
            return routine;
        }
        routine.Next = owner.FirstRoutine;
        if (owner.FirstRoutine != null)
            owner.FirstRoutine.Previous = routine;
        owner.FirstRoutine = routine;
        // The first step runs before the caller gets the handle, so the routine may have ended by
        // then.
        GoOn(routine);
        return routine;
    }

    public static void Stop(Routine routine)
    {
        if (routine.HasEnded)
            return;
        Unlink(routine);
        // Set before anything below runs: a finally block that calls Stop again returns at once,
        // and stopping the nested routine does not queue this one as its waiter.
        routine.HasEnded = true;
        // Only the heap is cleaned; entries in the queues stay and are skipped because of
        // HasEnded.
        routine.Bed?.Remove(routine);
        if (routine.Nested is { } nested)
        {
            routine.Nested = null;
            Stop(nested);
        }
        // While its own MoveNext is running the iterator can't be disposed; GoOn does it once that
        // returns.
        if (!routine.IsInside)
            Release(routine);
        if (routine.Waiter is { } waiter)
            PauseUntilNextTurn(waiter);
        if (routine.MoreWaiters is { } more)
            foreach (var other in more)
                PauseUntilNextTurn(other);
        routine.Waiter = null;
        routine.MoreWaiters = null;
    }

    public static void StopAll(Component owner)
    {
        // Reads the head anew each time, since Stop clears the links and may take nested routines
        // out of the same list.
        while (owner.FirstRoutine is { } routine)
            Stop(routine);
    }

    public static void BeginFrame() => frameStart = pauses;

    /// <summary>Lets all go on that are due.</summary>
    public static void Run()
    {
        (current, next) = (next, current);
        // Entries in next already have rising pause numbers; only woken sleepers, added behind
        // them, make a sort necessary.
        var sorted = current.Count;
        Take(scaled, Clock.NowExact);
        Take(real, Clock.UnscaledNow);
        if (current.Count > sorted)
            current.Sort(static (a, b) => a.Pause.CompareTo(b.Pause));
        var due = current.Count;
        // With frameStart 10 and pauses 8, 10 and 12, due becomes 2: the first two go on and 12
        // returns to next. So even a wait of no length lasts into another frame.
        while (due > 0 && current[due - 1].Pause > frameStart)
            due--;
        next.AddRange(CollectionsMarshal.AsSpan(current)[due..]);
        current.RemoveRange(due, current.Count - due);
        foreach (var entry in current)
            if (entry.Pause == entry.Routine.Pause && !entry.Routine.HasEnded)
                GoOn(entry.Routine);
        current.Clear();
    }

    static void Take(Sleepers sleepers, double now)
    {
        // The small margin lets a sleeper wake whose time lies a rounding error after now.
        while (sleepers.Wake(now + 1e-6) is { } routine)
            current.Add(new(routine, routine.Pause));
    }

    public static void RunFrameEnd()
    {
        if (frameEnd.Count == 0)
            return;
        // Worked through as a copy, so a routine that waits for the frame's end again is kept for
        // the next call.
        frameEndNow.AddRange(frameEnd);
        frameEnd.Clear();
        foreach (var entry in frameEndNow)
            if (entry.Pause == entry.Routine.Pause && !entry.Routine.HasEnded)
                GoOn(entry.Routine);
        frameEndNow.Clear();
    }

    static void GoOn(Routine routine)
    {
        // A new number at once makes entries from the earlier pause invalid.
        routine.Pause = ++pauses;
        routine.Nested = null;
        routine.IsInside = true;
        var more = false;
        try
        {
            more = routine.Steps.MoveNext();
        }
        catch (Exception error)
        {
            // After a failure more is still false, so the routine ends like a finished one and its
            // waiters go on.
            Log.Error(routine.Owner, error);
        }
        routine.IsInside = false;
        // Stopped during its own step: Stop has done the rest and left only the disposal.
        if (routine.HasEnded)
        {
            Release(routine);
            return;
        }
        if (!more)
        {
            End(routine);
            return;
        }
        routine.Pause = ++pauses;
        switch (routine.Steps.Current)
        {
            case Wait wait when wait.What == Wait.Kind.EndOfFrame:
                frameEnd.Add(new(routine, routine.Pause));
                break;
            case Wait wait when wait.What == Wait.Kind.Scaled:
                scaled.Add(routine, Clock.NowExact + wait.Time);
                break;
            case Wait wait:
                real.Add(routine, Clock.UnscaledNow + wait.Time);
                break;
            case Routine other:
                Await(routine, other);
                break;
            case IEnumerator inner:
                var nested = Start(routine.Owner, inner);
                // The inner routine's first steps may have stopped this one, before Nested was set
                // for Stop to find; then the inner one is stopped here.
                if (!routine.HasEnded)
                {
                    routine.Nested = nested;
                    Await(routine, nested);
                }
                else
                    nested.Stop();
                break;
            default:
                // Null and values of other types mean a pause until the next turn.
                next.Add(new(routine, routine.Pause));
                break;
        }
    }

    static void Await(Routine routine, Routine other)
    {
        // Nobody would wake it any more, so it is queued instead; this also holds for a nested
        // routine that finished within Start.
        if (other.HasEnded)
            PauseUntilNextTurn(routine);
        else if (other.Waiter == null)
            other.Waiter = routine;
        else
            (other.MoreWaiters ??= []).Add(routine);
    }

    static void PauseUntilNextTurn(Routine waiter)
    {
        if (waiter.HasEnded)
            return;
        waiter.Nested = null;
        waiter.Pause = ++pauses;
        next.Add(new(waiter, waiter.Pause));
    }

    /// <summary>It ran to its end: whoever waits for it goes on at once.</summary>
    static void End(Routine routine)
    {
        Unlink(routine);
        routine.HasEnded = true;
        // Taken out first, as the waiters run code at once. A waiter that was stopped meanwhile is
        // still listed, hence the checks of HasEnded.
        var (first, more) = (routine.Waiter, routine.MoreWaiters);
        routine.Waiter = null;
        routine.MoreWaiters = null;
        if (first is { HasEnded: false })
            GoOn(first);
        if (more != null)
            foreach (var waiter in more)
                if (!waiter.HasEnded)
                    GoOn(waiter);
    }

    static void Release(Routine routine)
    {
        // An error in a finally block is logged, so that Stop still gets to the waiters.
        try
        {
            (routine.Steps as IDisposable)?.Dispose();
        }
        catch (Exception error)
        {
            Log.Error(routine.Owner, error);
        }
    }

    static void Unlink(Routine routine)
    {
        // Without a predecessor it is the head of its owner's list, and the head moves on.
        if (routine.Previous != null)
            routine.Previous.Next = routine.Next;
        else if (routine.Owner.FirstRoutine == routine)
            routine.Owner.FirstRoutine = routine.Next;
        if (routine.Next != null)
            routine.Next.Previous = routine.Previous;
        routine.Next = routine.Previous = null;
    }

    public static void Reset()
    {
        // Empties queues and heaps without stopping the routines in them, so no finally blocks
        // run. The pause counter runs on, which keeps its numbers unique.
        next.Clear();
        current.Clear();
        frameEnd.Clear();
        scaled.Clear();
        real.Clear();
    }
}
