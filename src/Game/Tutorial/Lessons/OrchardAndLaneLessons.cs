/*
 * Builds the lessons of several levels, each from one call in Steps to a helper of LevelLesson.
 * Guide is given two neighbouring slots, Explain a set of slots and WaitDialog none, and each call
 * names the text by its key.
 */
namespace Lirra.Game.TutorialItem;

/// <summary>Sugar and its saucer.</summary>
public sealed class Level0023 : LevelLesson
{
    protected override IEnumerator Steps() => Guide(new(3, 2), new(4, 2), "tutorial_23_hint", 0, 300);
}

/// <summary>The clock counts.</summary>
public sealed class Level0030 : LevelLesson
{
    /// <summary>
    /// The number in the key is not that of the level, so the one can't be derived from the other.
    /// </summary>
    protected override IEnumerator Steps() => WaitDialog("tutorial_40_hint", 0, -100);
}

/// <summary>Cocoa foam.</summary>
public sealed class Level0035 : LevelLesson
{
    /// <summary>
    /// Each row starts one column later and ends one sooner, from 0 to 8 in row 0 down to the lone
    /// slot (4, 4).
    /// </summary>
    protected override IEnumerator Steps()
        => Explain([.. Cells(0, 0, 8, 0), .. Cells(1, 1, 7, 1), .. Cells(2, 2, 6, 2), .. Cells(3, 3, 5, 3), new(4, 4)], "tutorial_35_message", 0, 350);
}

/// <summary>Jam.</summary>
public sealed class Level0044 : LevelLesson
{
    protected override IEnumerator Steps() => Guide(new(4, 4), new(4, 3), "tutorial_44_hint", 0, -400);
}

/// <summary>Coffee foam.</summary>
public sealed class Level0065 : LevelLesson
{
    protected override IEnumerator Steps() => Guide(new(1, 4), new(1, 3), "tutorial_65_swap", 0, 350);
}

/// <summary>The pot that makes it.</summary>
public sealed class Level0069 : LevelLesson
{
    protected override IEnumerator Steps() => Explain([new(2, 2)], "tutorial_69_hint", 0, -270);
}

/// <summary>Night, lanterns and sparks.</summary>
public sealed class Level0095 : LevelLesson
{
    protected override IEnumerator Steps()
        => Explain([.. Cells(3, 0, 5, 2), new(1, 2), new(1, 4), new(0, 5), new(7, 2), new(7, 4), new(8, 5), new(4, 4)], "tutorial_95_hint", 0, 340);
}
