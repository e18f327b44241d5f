/*
 * Places stacks of thimbles on random slots of each group and takes them apart hit by hit. Each
 * run of Destroying is one hit: while level is above 0 it only lowers it, and the setter has Show
 * tip off the thimbles above the new level a moment later. At level 0 it detaches the chip, tips
 * the lowest thimble, sends the rabbit to the target bar if it is a target, and destroys the
 * object.
 */
namespace Lirra.Game;

/// <summary>Three thimbles on top of each other; under some sits a rabbit. Each match beside them takes one away.</summary>
public sealed class RabbitThimble : CollectedChip
{
    /// <summary>
    /// The index of the top thimble, not their number: two hits take level from 2 to 1 to 0, and
    /// the third, at 0, ends the chip.
    /// </summary>
    const int START_LEVEL = 2;

    static readonly string[] clipNames = ["LockSwap"];

    /// <summary>The thimbles, from the lowest up.</summary>
    public GameObject[] containers = [];

    /// <summary>With its parts "Shadow", "Ears" and "ThimbleWithRabbit".</summary>
    public GameObject? rabbitChip;

    public bool withRabbit;

    int _level = START_LEVEL;

    public override int level
    {
        get => _level;
        set
        {
            _level = value;
            // Show runs later and reads _level only then, so two quick changes may be shown
            // together.
            Get<CoroutineManager>()?.AddOrPlay(ShowLater());
        }
    }

    /// <summary>Spreads each group's thimbles over its slots; exactly as many as it says hold a prize.</summary>
    internal static void Build(Field field, LevelProfile.FieldSettings settings)
    {
        foreach (var group in settings.GetGroups<LevelProfile.ThimblesGroup>())
        {
            // Prizes are drawn from the chosen boxes, not from all slots, and Math.Min keeps both
            // draws within what is there.
            var boxes = group.slots.GetRandom(Math.Min(group.boxesCount, group.slots.Count));
            var prizes = boxes.GetRandom(Math.Min(group.prizesCount, boxes.Count));
            foreach (var coord in boxes)
                if (Slot.GetSlot(coord) is { } slot)
                {
                    slot.MakeRoom();
                    var name = prizes.Contains(coord) ? "ThimbleWithRabbit" : "ThimbleWithoutRabbit";
                    var thimble = Assets.Copy(name, slot.Object);
                    thimble.Name = name;
                    slot.chip = thimble.Get<Chip>();
                }
        }
    }

    internal static string? FindFault(LevelProfile level, LevelProfile.FieldSettings field)
        => field.GetGroups<LevelProfile.ThimblesGroup>().Find(static group => group.boxesCount > group.slots.Count || group.prizesCount > group.boxesCount) is { } wrong
            ? $"a group of {wrong.slots.Count} slots can't have {wrong.boxesCount} thimbles with {wrong.prizesCount} prizes"
            : null;

    public override string GetChipType() => "Rabbit";
    public override IReadOnlyList<string> GetClipNames() => clipNames;
    public override bool IsSwappable() => false;
    public override bool CanBeCrushedByNearSlot(Side side) => true;

    protected override void OnStart()
    {
        rabbitChip?.IsActive = withRabbit;
        Show();
    }

    IEnumerator ShowLater()
    {
        yield return Wait.Seconds(.2f);
        Show();
    }

    void Show()
    {
        // Thimble i stands while _level >= i, a comparison that binds tighter than !=. At level 1,
        // thimbles 0 and 1 stay and 2 is tipped off. At level 0 thimble 0 still stands, so
        // Destroying tips it itself.
        for (var i = 0; i < containers.Length; i++)
            if (containers[i] is { IsGone: false } thimble && thimble.IsActive != _level >= i)
            {
                if (thimble.IsActive)
                    StartRoutine(TipOff(thimble));
                else
                    thimble.IsActive = true;
            }
    }

    static IEnumerator TipOff(GameObject thimble)
    {
        var player = thimble.Get<ClipPlayer>();
        // A clip that is already playing leaves the thimble to the run that started it, so a
        // second Show doesn't begin it again.
        if (player.OrNone()?.IsPlaying == true)
            yield break;
        player?.Play();
        while (player.OrNone()?.IsPlaying == true)
            yield return null;
        thimble.OrNone()?.IsActive = false;
    }

    public override IEnumerator Destroying(string affectorType)
    {
        if (level > 0)
        {
            AudioAssistant.main.Shot("TapThimble");
            level--;
            yield break;
        }
        chip.destroying = true;
        chip.busy = true;
        yield return null;
        chip.ParentRemove();
        rabbitChip?.Child("Ears")?.IsActive = false;
        rabbitChip?.Child("ThimbleWithRabbit")?.IsActive = true;
        var tipping = containers.Length > 0 ? StartRoutine(TipOff(containers[0])) : null;
        if (withRabbit && Targets.main.IsChipTargetActive("ThimbleWithRabbit") && rabbitChip.Exists() && ChipTargetBar.main is { } bar)
        {
            chip.ResetImpulse();
            rabbitChip.Child("Shadow")?.IsActive = false;
            yield return bar.GameObjectToTargetBarRoutine(rabbitChip.Child("ThimbleWithRabbit") ?? rabbitChip, FieldTarget.Chip, false);
        }
        // The tipping runs beside the flight, and the object has to outlast both, or the clip
        // would be cut short.
        yield return tipping;
        Object.Destroy();
    }
}
