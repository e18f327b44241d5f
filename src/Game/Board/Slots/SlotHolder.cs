namespace Lirra.Game;

/// <summary>The contents of one slot, outermost first. Only the outermost living one is hit; a blocking one stops gravity.</summary>
public sealed class SlotHolder(Slot slot) : IActivation
{
    readonly List<ISlotContent> contents = [];

    static bool IsLive(ISlotContent content) => content.Exists() && !content.destroying;

    ISlotContent? FirstLive
    {
        get
        {
            foreach (var content in contents)
                if (IsLive(content))
                    return content;
            return null;
        }
    }

    public void Add(ISlotContent? content)
    {
        if (!content.Exists())
            return;
        contents.Add(content);
        content.slot = slot;
        Sort();
        RefreshGravity();
    }

    /// <summary>Replaces all contents.</summary>
    public void Set(List<ISlotContent> newContents)
    {
        ISlotContent[] taken = [.. newContents];
        contents.Clear();
        contents.AddRange(taken);
        foreach (var content in contents)
            content.slot = slot;
        Sort();
        RefreshGravity();
    }

    // Contents of one kind stay in the order in which they came.
    void Sort()
    {
        for (var i = 1; i < contents.Count; i++)
            for (var at = i; at > 0 && contents[at - 1].priority > contents[at].priority; at--)
                (contents[at - 1], contents[at]) = (contents[at], contents[at - 1]);
    }

    public void Remove(ISlotContent content)
    {
        contents.Remove(content);
        RefreshGravity();
    }

    public IReadOnlyList<ISlotContent> GetContents() => contents;

    public T? GetContent<T>() where T : class
    {
        foreach (var content in contents)
            if (content is T found && content.Exists())
                return found;
        return null;
    }

    /// <summary>Looks at the first content of the class only.</summary>
    public bool Have<T>(bool withDestroying) where T : class
        => GetContent<T>() is ISlotContent content && (withDestroying || !content.destroying);

    /// <summary>Looks at the first content of the kind only.</summary>
    public bool Have(ObjectTypeOnField objectType, bool withDestroying)
    {
        foreach (var content in contents)
            if (content.Exists() && content.GetObject().objectType == objectType)
                return withDestroying || !content.destroying;
        return false;
    }

    /// <param name="onlyBlock">the first that blocks, else the first that is not on its way out</param>
    public ISlotContent? GetFirstContent(bool onlyBlock)
    {
        if (!onlyBlock)
            return FirstLive;
        foreach (var content in contents)
            if (content.Exists() && content.IsBlocked(withDestroying: false))
                return content;
        return null;
    }

    /// <summary>Whether a content keeps pieces from coming, going and being reached.</summary>
    /// <param name="upperThanContent">only contents above the one of this name count</param>
    public bool IsBlocked(bool withDestroying, string? upperThanContent = null)
    {
        foreach (var content in contents)
            if (content.Exists())
            {
                if (upperThanContent != null && content.Object.Name == upperThanContent)
                    return false;
                if (content.IsBlocked(withDestroying))
                    return true;
            }
        return false;
    }

    /// <param name="upperThanContent">only contents above this one count</param>
    public bool IsBlocked(ISlotContent? upperThanContent, bool withDestroying)
    {
        foreach (var content in contents)
        {
            if (upperThanContent != null && ReferenceEquals(content, upperThanContent))
                return false;
            if (content.Exists() && content.IsBlocked(withDestroying))
                return true;
        }
        return false;
    }

    /// <summary>Hits until nothing above the named content blocks, as far as the first that can't be destroyed.</summary>
    public int GetBlockedLevel(string? upperThanContent = null)
    {
        var sum = 0;
        foreach (var content in contents)
            if (content.Exists())
            {
                if (upperThanContent != null && content.Object.Name == upperThanContent)
                    break;
                if (!content.IsBlocked(withDestroying: false))
                    continue;
                if (!content.destroyable)
                    break;
                sum += content.GetBlockingLevel();
            }
        return sum;
    }

    public bool IsMatchable()
    {
        foreach (var content in contents)
            if (IsLive(content) && !content.IsMatchable())
                return false;
        return true;
    }

    public bool CanContainChip()
    {
        foreach (var content in contents)
            if (IsLive(content) && !content.CanItContainChip())
                return false;
        return true;
    }

    public bool CanBeCrushedByNearSlot() => FirstLive?.CanBeCrushedByNearSlot() == true;
    public bool CanBeCrushed() => FirstLive?.crushable == true;

    /// <param name="onlyBlocks">contents that don't block may be indestructible</param>
    public bool CanBeDestroyed(bool onlyBlocks)
    {
        foreach (var content in contents)
            if (IsLive(content) && !content.destroyable && (!onlyBlocks || content.IsBlocked(withDestroying: false)))
                return false;
        return true;
    }

    /// <summary>Hits the outermost content; none of the others is hit by the same solution.</summary>
    public void Crush(int solutionId)
    {
        FirstLive?.Crush(solutionId);
        IgnoreSolution(solutionId);
    }

    public void IgnoreSolution(int solutionId)
    {
        foreach (var content in contents)
            if (!content.alreadyHitId.Contains(solutionId))
                content.alreadyHitId.Add(solutionId);
    }

    public void UpdateContentScale()
    {
        foreach (var content in contents)
            if (content.Exists())
                content.UpdateContentScale();
    }

    /// <summary>To be called when a content begins or ceases to block.</summary>
    public void RefreshGravity()
    {
        var open = !IsBlocked(withDestroying: false);
        if (slot.slotGravity.enabled == open)
            return;
        slot.slotGravity.enabled = open;
        (slot.chip?.logic as ISlotGravityChanged)?.OnSlotGravityChanged();
    }

    public void SetActive(bool value)
    {
        foreach (var content in contents.ToArray())
            if (content.Exists() && content is IActivation switched)
                switched.SetActive(value);
    }
}
