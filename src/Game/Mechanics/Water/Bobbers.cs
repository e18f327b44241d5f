/*
 * Lays ropes of floats under gapless rows of exits that can drop an Oyster, in levels whose liquid
 * is Tears. Build leads to CreateBobbersForField, which places each line and sizes it with
 * SetLength. Enabled lines enter themselves in a static list, and ShowBobbers and HideBobbers play
 * their clips over it.
 */
namespace Lirra.Game;

/// <summary>A line of floats below neighbouring exits for pearls.</summary>
public sealed class Bobbers : Component
{
    static readonly List<Bobbers> all = [];

    /// <summary>World units of a float, and of the rope to the next.</summary>
    public float bobberLength = 1, ropeLength = 1;

    SpriteView _spriteRenderer = null!;
    ClipPlayer? _animation;

    protected override void OnCreate()
    {
        // SetLength needs this sprite, so it can't be called before OnCreate has run.
        _spriteRenderer = Object.GetBelow<SpriteView>(inactive: true)!;
        _animation = Get<ClipPlayer>();
    }

    protected override void OnEnable() => all.Add(this);
    protected override void OnDisable() => all.Remove(this);

    public static void ShowBobbers()
    {
        const float Later = .3f;                                // seconds by which each line nods after the one before

        PlayAll("BobbersIn");
        if (ParticleView.IsSparing)
            return;
        // A line without a ClipPlayer yields null here, not true, and is passed over.
        for (var i = 0; i < all.Count; i++)
            if (all[i]._animation?.Blend("BobberNods") == true)
                all[i]._animation!.SetTime("BobberNods", i * Later);
    }

    public static void HideBobbers() => PlayAll("BobbersOut");

    static void PlayAll(string clip)
    {
        foreach (var line in all)
            line._animation?.Play(clip);
    }

    internal static void Build(Field field, LevelProfile.FieldSettings settings)
    {
        if (LevelProfileUtils.Current!.liquidType == LevelProfile.LiquidType.Tears)
            CreateBobbersForField(field);
    }

    /// <summary>One line for each row of exits without a gap.</summary>
    public static void CreateBobbersForField(Field field)
    {
        // Sorted by row, then by column, so that neighbouring exits follow each other. Columns 1,
        // 2, 3 and 5 of one row give a line of 3 and a line of 1.
        Slot[] exits = [.. Slot.all.Values.Where(static slot => slot.dropSlot?.CanDropType("Oyster") == true).OrderBy(static slot => slot.y).ThenBy(static slot => slot.x)];
        for (var first = 0; first < exits.Length;)
        {
            var last = first;
            while (last + 1 < exits.Length && exits[last + 1].y == exits[last].y && exits[last + 1].x == exits[last].x + 1)
                last++;
            if (Content.GetItem<Bobbers>("Bobbers") is { } line)
            {
                line.Object.SetParent(field.folder, keepWorld: false);
                line.Object.LocalPosition = (exits[first].Object.LocalPosition + exits[last].Object.LocalPosition) / 2
                    - new Vector3(0, ProjectParameters.main.slot_offset / 2, 0);
                line.SetLength(last - first + 1);
            }
            // Outside the if, so that the loop goes on even when no line could be made.
            first = last + 1;
        }
    }

    /// <summary>Whole floats, and no rope after the last.</summary>
    public void SetLength(int slotsCount)
    {
        var unit = bobberLength + ropeLength;
        // With floats and ropes of 1, a slot offset of 1.5 and 3 slots, 4.5 / 2 is rounded up to 3
        // floats, and the width becomes 2 * 3 - 1 = 5.
        var count = MathF.Ceiling(ProjectParameters.main.slot_offset * slotsCount / unit);
        _spriteRenderer.Size = _spriteRenderer.Size with { X = unit * count - ropeLength };
    }
}
