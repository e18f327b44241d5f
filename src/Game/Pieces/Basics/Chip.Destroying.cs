namespace Lirra.Game;

// How a piece ends, and what is hit with it.
public sealed partial class Chip
{
    const float ShrinkSpeed = 6;

    /// <summary>A hit: the kind decides whether it ends the piece.</summary>
    public void DestroyChip(int solutionId, string addJamType, string affectorType)
    {
        if (bornAfterSolutionId >= solutionId || !destroyable || destroying || alreadyHitId.Contains(solutionId))
            return;
        alreadyHitId.Add(solutionId);
        if (belongsToSolutionId < 0)
            belongsToSolutionId = Solution.NextId();
        if (jamType == "")
            jamType = Jam.FindSpread(slot);      // the hit has spread its own by now: one bomb hands it on to the next
        StartRoutine(DestroyRoutine(affectorType));
    }

    IEnumerator DestroyRoutine(string affectorType)
    {
        var level = logic.level;
        yield return logic.Destroying(affectorType);
        swapInfo.Reset();
        if (!destroying || level >= 1)
            yield break;
        SessionAssistant.main.Hint.ResetHint();
        Object.Destroy();
    }

    public void IgnoreSolution(int solutionId, bool withChip)
    {
        if (withChip && !alreadyHitId.Contains(solutionId))
            alreadyHitId.Add(solutionId);
    }

    /// <summary>Takes the piece away without its own end.</summary>
    /// <param name="targetsReact">whether it still counts as on the field until it has gone</param>
    public void HideChip(bool targetsReact)
    {
        if (destroying)
            return;
        destroying = true;
        if (!targetsReact)
            objectOnField.RemoveFromCache();
        ParentRemove();
        StartRoutine(HideRoutine());
    }

    IEnumerator HideRoutine()
    {
        yield return MinimizeRoutine();
        Object.Destroy();
    }

    /// <summary>Shrinks it to nothing.</summary>
    public void Minimize() => StartRoutine(MinimizeRoutine());

    IEnumerator MinimizeRoutine()
    {
        while (true)
        {
            var (scale, step) = (Object.LocalScale, ShrinkSpeed * Clock.Delta);
            Object.LocalScale = scale.Length() <= step ? Vector3.Zero : scale - Vector3.Normalize(scale) * step;
            if (Object.LocalScale.X == 0)
                yield break;
            yield return null;
        }
    }

    /// <summary>Adds the slots that are hit when this piece is destroyed.</summary>
    public List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType)
        => slot is not { visible: true } owner || stack.Contains(owner) ? stack : logic.GetDangeredArea(stack, crushingType);

    /// <summary>Its own slot only.</summary>
    public List<Slot> GetDangeredBaseArea(List<Slot> stack)
    {
        if (slot is { } owner)
            stack.Add(owner);
        return stack;
    }

    /// <summary>Its own slot, and what a match there reaches around it.</summary>
    public List<Slot> GetDangeredMatchingArea(List<Slot> stack, CrushingType crushingType)
    {
        if (slot is not { } owner)
            return stack;
        stack.Add(owner);
        if (crushingType == CrushingType.Crushing)
            return stack;
        foreach (var side in Utils.straightSides)
        {
            if (owner[side] is not { visible: true } near || owner.partitions.HasPartition(side, false) || stack.Contains(near))
                continue;
            if (near.holder.IsBlocked(withDestroying: false))
            {
                if (near.holder.CanBeCrushedByNearSlot())
                    stack.Add(near);
            }
            else if (crushingType == CrushingType.Matching && near.chip is { } piece && piece.logic.CanBeCrushedByNearSlot(Utils.MirrorSide(side)))
                stack = piece.GetDangeredArea(stack, CrushingType.Matching);
        }
        return stack;
    }
}
