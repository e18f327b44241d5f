using System.Globalization;

namespace Lirra.Game;

// A figure that lives by itself, and what depends on how far the player has come.
public sealed partial class Object2DInteraction
{
    public enum PlayOrder { SinglePass = 0, PingPong = 1, Random = 2, StepByStep = 3 }

    public enum Condition
    {
        None = 0,

        /// <summary>The player has reached level <see cref="ObjectCondition.value"/>.</summary>
        LevelOpened = 1,

        /// <summary>The level button on or above the object is open.</summary>
        LevelButtonActive = 2,
        CutscenePlayed = 3,

        /// <summary>The first scene is known, the other isn't yet.</summary>
        CutscenesBetween = 4,

        /// <summary>From the first level on, until the other is reached.</summary>
        LevelBetween = 5,
    }

    public abstract class ObjectCondition
    {
        public Condition condition;
        public string value = "", other = "";
        public bool conditionInverse;
    }

    public sealed class SkeletonClip : ObjectCondition
    {
        public string clipName = "";
        public bool flipX;
    }

    public sealed class ReorderElement : ObjectCondition
    {
        public int orderInLayer;
    }

    public SkeletonView? skeletonAnimation;
    public List<SkeletonClip> clipsIdle = [], clipsAction = [];
    public PlayOrder clipsIdleOrder, clipsActionOrder;

    /// <summary>Another clip follows when all were played.</summary>
    public bool clipsIdleLoop, clipsActionLoop;

    public Renderer? reorderRenderer;

    /// <summary>The last one whose condition holds gives the order.</summary>
    public List<ReorderElement> reorderElements = [];

    /// <summary>The reaction on whose last frame the figure rests once it is unlocked.</summary>
    [Authored] int _skeletonClipIdx { get; set; }

    AnimationPrioritiesController? _prioritiesController;

    /// <summary>The last clip that was chosen, be it for the idle figure or for a reaction.</summary>
    int _clipIdx = -1;

    bool MayAct => enabledInCutscenes || !PlayableActivator.IsAnyActive;

    /// <summary>It stands still until a clip is chosen.</summary>
    void FreezeFigure()
    {
        if (MayAct)
            skeletonAnimation?.TimeScale = 0;
    }

    void TakeControlBack()
    {
        if (_prioritiesController!.CaptureControl(AnimationPrioritiesController.SourceType.Object2DInteraction) && Does(ActionType.Spine))
            DoSpineIdle(false);
    }

    /// <summary>What the figure was doing goes on until the other has something for it.</summary>
    void GiveControl(AnimationPrioritiesController.SourceType to)
    {
        if (to == AnimationPrioritiesController.SourceType.Object2DInteraction)
            return;
        StopRoutines();
        if (Does(ActionType.Spine))
            skeletonAnimation?.TimeScale = 1;
    }

    public void DoSpineIdle(bool interrupt) => StartRoutine(SpineRoutine(clipsIdle, clipsIdleOrder, clipsIdleLoop, interrupt));

    public void DoSpineAction() => StartRoutine(SpineRoutine(clipsAction, clipsActionOrder, clipsActionLoop, interrupt: true));

    IEnumerator SpineRoutine(List<SkeletonClip> clips, PlayOrder order, bool loop, bool interrupt)
    {
        if (!MayAct || _prioritiesController?.CaptureControl(AnimationPrioritiesController.SourceType.Object2DInteraction) == false
            || skeletonAnimation == null || clips.Count == 0)
            yield break;
        var (isForward, goesOn) = (true, true);
        if (order != PlayOrder.StepByStep)
            _clipIdx = -1;
        while (goesOn)
        {
            while (!skeletonAnimation.IsActiveAndEnabled)
                yield return null;
            while (!(interrupt && _clipIdx == -1) && skeletonAnimation.State.Current(0) is { IsComplete: false })
                yield return null;
            var fitting = clips.FindAll(IsCondition);
            if (fitting.Count == 0)
            {
                yield return null;
                continue;
            }
            skeletonAnimation.TimeScale = 1;
            goesOn = Choose(fitting.Count, order, ref isForward) || loop;
            Show(fitting[_clipIdx]);
            if (skeletonAnimation.State.Current(0) is not { IsComplete: false })
                yield return null;
        }
    }

    /// <returns>whether another clip follows in any case</returns>
    bool Choose(int count, PlayOrder order, ref bool isForward)
    {
        switch (order)
        {
            case PlayOrder.PingPong when isForward:
                if (++_clipIdx >= count)
                    (_clipIdx, isForward) = (Math.Max(0, count - 2), false);
                return true;
            case PlayOrder.PingPong:
                if (--_clipIdx > 0)
                    return true;
                if (_clipIdx < 0)
                    (_clipIdx, isForward) = (Math.Min(1, count - 1), true);
                return false;
            case PlayOrder.Random:
                var before = _clipIdx;
                do
                    _clipIdx = Dice.Range(0, count);
                while (count > 1 && _clipIdx == before);
                return false;
            default:
                _clipIdx = (_clipIdx + 1) % count;
                return order == PlayOrder.SinglePass && _clipIdx < count - 1;
        }
    }

    void Show(SkeletonClip clip)
    {
        var figure = skeletonAnimation!;
        if (clip.clipName == "")
            Log.Error($"Clip is empty! ({this})");
        SpineUtils.Reset(figure);
        figure.FlipX = clip.flipX;
        if (clip.clipName != "")
            SpineUtils.Play(figure, clip.clipName, isLoop: false);
    }

    /// <summary>Not while it only idles.</summary>
    bool IsFigureActing() => skeletonAnimation is { TimeScale: > 0 } && skeletonAnimation.State.Current(0) is { IsComplete: false } entry
        && clipsAction.Exists(clip => clip.clipName == entry.Name);

    public void DoReorder()
    {
        if (reorderRenderer != null && reorderElements.FindLast(IsCondition) is { } element)
            reorderRenderer.Order = element.orderInLayer;
    }

    public bool IsCondition(ObjectCondition objectCondition)
    {
        var (value, other) = (objectCondition.value, objectCondition.other);
        return objectCondition.conditionInverse != objectCondition.condition switch
        {
            Condition.LevelOpened => CurrentLevel >= ToNumber(value),
            Condition.LevelButtonActive => IsButtonActive(),
            Condition.CutscenePlayed => PlayableActivator.IsWatched(value),
            Condition.CutscenesBetween => PlayableActivator.IsWatched(value) && !PlayableActivator.IsWatched(other),
            Condition.LevelBetween => CurrentLevel >= ToNumber(value) && CurrentLevel < ToNumber(other),
            _ => true,
        };
    }

    static int ToNumber(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;

    bool IsButtonActive()
    {
        if (GetAbove<LevelButton2D>() is { } button)
            return !button.IsLocked();
        Log.Error($"LevelButton2D not found! ({this})");
        return false;
    }
}
