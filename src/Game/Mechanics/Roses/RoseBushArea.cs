/*
 * Sets up rose beds from the level's groups and carries each one from its first hit to its
 * removal. Build copies one area per group, and Initialize puts a RoseBushSlot that points back to
 * the area into each slot of the group. Crush lowers level and hands corManager a coroutine, which
 * either trims the figure or frees the slots and destroys the object. Initialize has to run before
 * the first hit, as it sets level, contents and skin. The flight opened with the last hit is held
 * until OnDestroy.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>A rose bed over several slots. Each hit along its edge trims a rose; with the last the bed is gone.</summary>
public sealed class RoseBushArea : AreaSlots, IShowHideAnimation
{
    public const int MAX_LEVELS = 7;

    public SkeletonView skeletonAnimation = null!;

    /// <summary>By the level to which they lead.</summary>
    public string[] levelUpAnimations = [];

    public string destroyAnimation = "", tapAnimation = "", skinStrFormat = "lvl_{0}";

    CoroutineManager corManager = null!;
    IDisposable? flight;

    public override bool CanBeCrushedByNearSlot() => true;
    public override bool IsMatchable() => false;
    public override bool CanItContainChip() => false;
    public override bool IsBlocked(bool withDestroying) => withDestroying || !destroying;

    protected override void OnCreate() => corManager = Get<CoroutineManager>()!;

    protected override void OnEnable() => Slot.onSlotTouching += OnClicked;
    protected override void OnDisable() => Slot.onSlotTouching = (Slot.onSlotTouching - OnClicked)!;

    internal static void Build(Field field, LevelProfile.FieldSettings settings)
    {
        foreach (var group in settings.GetGroups<LevelProfile.RoseBushGroup>())
            Assets.Copy<RoseBushArea>("RoseBush").Initialize(group);
    }

    internal static string? FindFault(LevelProfile level, LevelProfile.FieldSettings field)
        => field.GetGroups<LevelProfile.RoseBushGroup>().Find(static group => group.slots.Count == 0 || group.level is < 1 or > MAX_LEVELS) is { } wrong
            ? $"a rose bed of {wrong.slots.Count} slots can't have {wrong.level} roses: 1 to {MAX_LEVELS}, in at least one slot"
            : null;

    public override void Initialize(LevelProfile.Group groupSettings)
    {
        base.Initialize(groupSettings);
        var group = (LevelProfile.RoseBushGroup)groupSettings;
        Object.Name = "RoseBush";
        // Counted from zero: a bed of 3 roses starts at 2, the first two hits take it to 1 and 0,
        // and the third takes it to -1, which destroys it.
        level = group.level - 1;
        var slots = group.slots.ConvertAll(static coord => Slot.GetSlot(coord)!);
        ShowShape(slots);
        SetSkin(level);
        foreach (var slot in slots)
        {
            var cell = Content.GetItem<RoseBushSlot>("RoseBushSlot")!;
            cell.slotArea = this;
            slot.MakeRoom();
            cell.Object.SetParent(slot.Object, keepWorld: false);
            cell.Object.LocalPosition = Vector3.Zero;
            cell.Object.Name = "RoseBushSlot";
            slot.holder.Add(cell);
            cell.Initialize();
            contents.Add(cell);
        }
        Object.SetParent(FieldAssistant.main.currentField!.folder);
        Object.Position = slots.Aggregate(Vector3.Zero, static (sum, slot) => sum + slot.Object.Position) / slots.Count;
    }

    /// <summary>Each shape of bed has a figure of its own.</summary>
    void ShowShape(List<Slot> slots)
    {
        // Only the bounding box counts: slots from x 2 to 4 and y 5 to 6 give rosebush-3x2, even
        // if some inside it are missing. With no figure of that name the present data stays.
        var size = (slots.Max(static slot => slot.x) - slots.Min(static slot => slot.x) + 1, slots.Max(static slot => slot.y) - slots.Min(static slot => slot.y) + 1);
        var figure = string.Create(CultureInfo.InvariantCulture, $"rosebush-{size.Item1}x{size.Item2}");
        if (SkeletonData.Names.Contains(figure))
            skeletonAnimation.Data = SkeletonData.Find(figure);
    }

    /// <summary>
    /// Skin numbers rise as roses fall: with the default format, level 6 gives lvl_1 and level 0
    /// gives lvl_7.
    /// </summary>
    public void SetSkin(int level) => SpineUtils.SetSkin(skeletonAnimation, string.Format(CultureInfo.InvariantCulture, skinStrFormat, MAX_LEVELS - level));

    public override void Crush(int solutionId)
    {
        // Hits that come during the destruction still lower level, but destroying keeps a second
        // flight and routine from starting.
        level--;
        if (level >= 0)
            corManager.AddOrPlay(ShowToLevel(level));
        else if (!destroying)
        {
            destroying = true;
            // Several roses may have to fall first, and the bed counts only when it has gone: no level ends before.
            if (Targets.main.IsTargetActive(FieldTarget.RoseBush))
                flight = Targets.main.BeginFlight(FieldTarget.RoseBush);
            corManager.AddOrPlay(DestroyRoseBush());
        }
    }

    /// <summary>
    /// The parameter hides the field, so a routine that runs late still shows the level of its own
    /// hit. levelUpAnimations needs an entry for each level below the starting one.
    /// </summary>
    IEnumerator ShowToLevel(int level)
    {
        yield return Wait.Seconds(.2f);
        AudioAssistant.main.Shot("BushLeavesRustling");
        yield return Play(levelUpAnimations[level]);
        SetSkin(level);
    }

    IEnumerator Play(string animation)
    {
        var entry = skeletonAnimation.Skeleton.State.Set(0, animation);
        while (!entry.IsComplete)
            yield return null;
    }

    IEnumerator DestroyRoseBush()
    {
        yield return Wait.Seconds(.2f);
        AudioAssistant.main.Shot("BushLeavesRustling");
        // Comes before the animations, so that the slots are free while the figure still shows.
        RemoveFromField();
        if (Targets.main.IsTargetActive(FieldTarget.RoseBush) && ChipTargetBar.main is { } bar)
            yield return bar.GameObjectToTargetBarRoutine(Object, FieldTarget.RoseBush, false);
        yield return Play(destroyAnimation);
        Object.Destroy();
    }

    protected override void OnDestroy() => flight?.Dispose();

    public void OnShowAnimation() => Get<ClipPlayer>()?.Play("BedIn");
    public void OnHideAnimation() => Get<ClipPlayer>()?.Play("BedOut");
    public GameObject GetTransform() => Object;

    /// <summary>Pieces can fall into its slots.</summary>
    public void RemoveFromField()
    {
        foreach (var content in contents)
            if (content.Exists() && content.slot is { } slot)
            {
                slot.holder.Remove(content);
                content.Object.Destroy();
            }
    }

    void OnClicked(Slot touched)
    {
        // Taps use track 0 as Play does, so one starts only when nothing runs there; otherwise it
        // would replace the clip of a trim that is being waited for.
        if (contents.Exists(content => content.Exists() && content.slot == touched) && skeletonAnimation.Skeleton.State.Current(0) is null or { IsComplete: true })
            skeletonAnimation.Skeleton.State.Set(0, tapAnimation);
    }
}
