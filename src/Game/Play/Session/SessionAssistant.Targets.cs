namespace Lirra.Game;

// When a level's targets are reached, and when a field has nothing more to give for them.
public sealed partial class SessionAssistant
{
    /// <summary>A target can't be reached any more.</summary>
    bool _failed;

    /// <summary>Whether the target belongs to the level and is still open.</summary>
    public bool IsTargetActive(FieldTarget fieldTarget) => Targets.main.IsTargetActive(fieldTarget);

    /// <summary>Looks at the targets again and again until all are reached, one has failed, or the limit is used up.</summary>
    public IEnumerator TargetSession(Func<bool> success, Func<bool> failure)
    {
        _failed = reachingTheTarget = reachedTheTarget = false;
        yield return null;
        DebugPanel.Log("Status (Target)", "Session", "Playing.");
        while (!outOfLimit && !success() && !failure())
        {
            yield return Wait.Seconds(.33f);
            if (targetRoutineIsOver)
                yield break;                                    // lost: the last lantern goes with its board, which is no win
            // The limit waits for the board to rest and has to know by then.
            if (GetResource() == 0 && success() && !failure())
                reachedTheTarget = true;
        }
        if (success() && !failure())
            reachedTheTarget = true;
        targetRoutineIsOver = true;
        DebugPanel.Log("Status (Target)", "Session", "Complete.");
    }

    /// <summary>Brings the record of open targets up to date: reached ones can open again.</summary>
    bool IsEverythingReached()
    {
        foreach (var target in Targets.main.allTargets)
        {
            if (!_profile!.HasTarget(target))
                continue;
            if (IsTargetActive(target))
            {
                if (IsTargetReached(target, out _failed))
                    Targets.main.TargetReached(target);
                if (_failed)
                    break;
            }
            else if (!IsTargetReached(target, out _))
                Targets.main.TargetUnreached(target);
        }
        return unreachedSessionTargets == FieldTarget.None;
    }

    /// <param name="failed">the level can't be won any more</param>
    public bool IsTargetReached(FieldTarget fieldTarget, out bool failed)
    {
        failed = false;
        if (fieldTarget == FieldTarget.None || !FieldAssistant.main.isFieldsCreated || FieldAssistant.main.currentField == null)
            return false;
        var kind = TargetKinds.Of(fieldTarget);
        var reached = kind.Reached;
        failed = kind.IsLost();
        return reached;
    }

    /// <summary>Drops that the level still asks for.</summary>
    internal int WaterDropsLeft => TargetKinds.Of(FieldTarget.WaterDrop).Left();

    /// <summary>Whether the current field has nothing more to give for any open target.</summary>
    public bool NoTargetsOnField()
    {
        foreach (var kind in TargetKinds.All)
            if (IsTargetActive(kind.Target) && kind.CanFieldGiveMore(FieldAssistant.main.currentField!))
                return false;
        return true;
    }
}
