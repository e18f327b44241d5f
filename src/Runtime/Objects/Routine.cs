namespace Lirra.Runtime;

/// <summary>Handle of a running routine.</summary>
public sealed class Routine
{
    internal readonly Component Owner;
    internal readonly IEnumerator Steps;
    internal Routine? Next, Previous;
    internal Routine? Nested;
    internal Routine? Waiter;
    internal List<Routine>? MoreWaiters;
    internal bool IsInside;

    /// <summary>Which pause it is in; an entry of an older one in a queue no longer counts.</summary>
    internal long Pause;

    /// <summary>Where it sleeps, if it does, and at which place there.</summary>
    internal Sleepers? Bed;

    internal int PlaceInBed;

    internal Routine(Component owner, IEnumerator steps) => (Owner, Steps) = (owner, steps);

    /// <summary>True once it has run to its end, failed or was stopped.</summary>
    public bool HasEnded { get; internal set; }

    /// <summary>Ends it and what it nests for good; its <c>finally</c> blocks run. Whoever waits for it goes on at the next turn.</summary>
    public void Stop() => Routines.Stop(this);
}
