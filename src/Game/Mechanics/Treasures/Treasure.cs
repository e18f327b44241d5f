namespace Lirra.Game;

/// <summary>Lies hidden under bushes. When the last of them has gone it shows itself and flies to the level's targets.</summary>
public sealed class Treasure : Component, IObjectOnField
{
    /// <summary>Those on the fields of the level.</summary>
    public static readonly List<Treasure> all = [];

    /// <summary>Those that have been uncovered and still wait for the board to rest.</summary>
    public static int animatingCount { get; private set; }

    /// <summary>Size in slots.</summary>
    public int2 dimension;

    /// <summary>Its size at the target bar, against that on the board.</summary>
    public float finishScaleFactor = 1;

    /// <summary>What it looks like on the bar.</summary>
    public Sprite? smallTreasure;

    /// <summary>Clips: when it has been revealed, and when it arrives.</summary>
    public string animationPumping = "", animationDestroying = "";

    int _bushCount;
    SpriteView? _renderer;
    ClipPlayer? _animation;
    ObjectOnField? registration;
    IDisposable? flight;
    bool isWaiting, isFound;

    /// <summary>The slots that it covers.</summary>
    public List<Slot> slots { get; set; } = [];

    public bool destroying { get; set; }

    public ObjectOnField objectOnField => registration ??= Get<ObjectOnField>()!;

    public ObjectOnField GetObject() => objectOnField;
    public int GetSquare() => dimension.x * dimension.y;
    public bool Covers(int2 coord) => slots.Exists(slot => slot.coord == coord);

    /// <summary>Whether one lies there on the field that is played.</summary>
    public static bool IsAt(int2 coord)
    {
        foreach (var item in FieldAssistant.main.currentField?.cacheObjects.GetObjects(ComplexTypeOnField.Treasures, withDestroying: false) ?? [])
            if (item is Treasure treasure && treasure.Covers(coord))
                return true;
        return false;
    }

    public static void ShowTreasures() => PlayAll("TreasureIn");
    public static void HideTreasures() => PlayAll("TreasureOut");

    static void PlayAll(string clip)
    {
        foreach (var treasure in all)
            treasure._animation.OrNone()?.Play(clip);
    }

    protected override void OnStart()
    {
        all.Add(this);
        _renderer = Get<SpriteView>();
        _animation = Get<ClipPlayer>();
        foreach (var slot in slots)
            if (slot.holder.GetContent<Bush>() is { } bush)
            {
                _bushCount++;
                bush.treasure = this;
            }
    }

    /// <summary>A bush over it has gone.</summary>
    public void TryDestroyTreasure(Bush destroyedBush)
    {
        if (--_bushCount == 0)
            StartRoutine(DestroyingRoutine());
    }

    IEnumerator DestroyingRoutine()
    {
        if (destroying)
            yield break;
        destroying = true;
        isWaiting = true;
        animatingCount++;
        // What lies on it goes with it, and what stands above falls.
        yield return Utils.WaitFor(static () => SessionAssistant.main.CanPiecesMoveExclude(SessionAssistant.WaitCondition.NoAnimatedTreasures), 0.1f);

        flight = Targets.main.BeginFlight(FieldTarget.Treasure);
        SkipMasking.SkipObject(Object);
        var solution = Solution.NextId();
        foreach (var slot in slots)
            if (slot.Exists())
                slot.Crush(solution, "", "");
        StopWaiting();

        yield return RevealRoutine();
        if (ChipTargetBar.main?.FindTargetBarItem(FieldTarget.Treasure, "") is { } item)
            yield return FlyRoutine(item);
        isFound = true;
        // Two may arrive in the same frame, and then both are still there.
        if (FieldAssistant.main.currentField?.folder.OrNone()?.GetAllBelow<Treasure>(inactive: true).TrueForAll(static treasure => treasure.isFound) == true)
            foreach (var slot in Slot.all.Values)
                if (slot.holder.GetContent<Bush>() is { destroying: false } bush)
                    bush.FullCrush();
        Object.Destroy();
    }

    IEnumerator RevealRoutine()
    {
        if (Object.Children is [var effect, ..])
        {
            effect.IsActive = true;
            if (effect.Get<SpriteView>() is { } picture)
                picture.SortingLayer = "UI";
            while (effect.Get<ClipPlayer>()?.IsPlaying == true)
                yield return null;
        }
        if (_renderer.Exists())
            _renderer.Enabled = false;
        var turn = Object.LocalEuler;
        for (var t = 0f; turn.Z != 0 && t < 1;)
        {
            t = MathF.Min(1, t + Clock.Delta);
            Object.LocalEuler = turn with { Z = turn.Z * (1 - EasingFunctions.easeInOutQuad(t)) };
            yield return null;
        }
        AudioAssistant.main.Shot("CheshireCatch");
        yield return PlayRoutine(animationPumping);
    }

    IEnumerator PlayRoutine(string clip)
    {
        _animation.OrNone()?.Play(clip);
        while (_animation.OrNone()?.IsPlayingClip(clip) == true)
            yield return null;
    }

    IEnumerator FlyRoutine(ChipTargetItem item)
    {
        // The icon stands in front of the board; the flight stays in the board's plane.
        var icon = item.iconImage!.Object;
        var (start, size) = (Object.Position, Object.LocalScale);
        var end = icon.Position with { Z = start.Z };
        for (var t = 0f; t < 1; t += Clock.Delta)
        {
            Object.Position = Vector3.Lerp(start, end, EasingFunctions.easeInOutQuad(t));
            Object.LocalScale = Vector3.Lerp(size, size * finishScaleFactor, Math.Clamp(CC.tweenfunc.easeBackOut(t), 0, 1));
            yield return null;
        }
        if (Object.Children is [var effect, ..] && effect.Get<SpriteView>() is { } picture)
            picture.Sprite = smallTreasure;
        Object.LocalScale /= finishScaleFactor;
        yield return PlayRoutine(animationDestroying);
        Object.Position = icon.Position with { Z = start.Z };
        AnimationAssistant.main.PlayEffect("TreasureLands", Object.Position);
        item.PumpAnimate();
    }

    void StopWaiting()
    {
        if (isWaiting)
            animatingCount--;
        isWaiting = false;
    }

    // However it ends, nobody waits for it any longer.
    protected override void OnDestroy()
    {
        StopWaiting();
        flight?.Dispose();
        // A board that is taken away as a whole counts nothing.
        if (all.Remove(this) && objectOnField.field is not { isRemoved: true })
            UIWords.main.FireEvent(UIWords.Keys.TreasuresCount);
    }
}
