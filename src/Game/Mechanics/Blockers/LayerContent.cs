namespace Lirra.Game;

/// <summary>A layer over or under a free piece: a picture for each hit left, and a short end.</summary>
public abstract class LayerContent : ISlotContent
{
    /// <summary>By hits left beside the last one.</summary>
    public Sprite[] sprites = [];

    protected SpriteView? sr { get; private set; }
    protected ClipPlayer? anim { get; private set; }

    public override bool IsBlocked(bool withDestroying) => false;
    public override bool IsMatchable() => true;
    public override bool CanItContainChip() => true;
    public override bool CanBeCrushedByNearSlot() => false;

    public override void Initialize()
    {
        base.Initialize();
        anim = Get<ClipPlayer>();
        sr = Object.GetBelow<SpriteView>(inactive: true);
        ShowLevel();
    }

    protected void ShowLevel()
    {
        if (sr.Exists() && ForLevel(sprites) is { } sprite)
            sr.Sprite = sprite;
    }

    /// <summary>The shared end: the last clip, then the slot is free of it.</summary>
    protected IEnumerator ClearRoutine()
    {
        destroying = true;
        OnClearing();
        anim.OrNone()?.Play("BlockDestroy");
        while (anim.OrNone()?.IsPlaying == true)
            yield return null;
        slot?.holder.Remove(this);
        Object.Destroy();
    }

    protected virtual void OnClearing() { }
}
