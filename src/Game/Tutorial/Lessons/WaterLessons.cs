/*
 * Gives levels their lessons as sequences that Steps returns. Where a lesson has several steps,
 * each yield return holds back the next until the one before has ended, so their order in the code
 * is the order on the screen.
 */
namespace Lirra.Game.TutorialItem;

/// <summary>Beetles that sit on sweets.</summary>
public sealed class Level0125 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain<Ladybug>("tutorial_139_hint", 0, -250);
        // The mask of the explanation goes first and half a second passes before Guide begins with
        // the swap.
        HideFieldMask();
        yield return Wait.Seconds(.5f);
        yield return Guide(new(0, 4), new(1, 4), "tutorial_139_swap", 0, -350, finger: false);
    }
}

/// <summary>Fog.</summary>
public sealed class Level0155 : LevelLesson
{
    protected override IEnumerator Steps() => Guide(new(4, 6), new(4, 5), "tutorial_155_swap", 0, -200);
}

/// <summary>Thick fog. It shares a sentence with the thin one.</summary>
public sealed class Level0168 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain<IFog>("tutorial_168_hint", 0, -300);
        yield return WaitDialog("tutorial_155_swap", 0, -250);
    }
}

/// <summary>The river.</summary>
public sealed class Level0185 : LevelLesson
{
    /// <summary>
    /// Taking the inner block from the outer leaves a ring one slot wide: 9 by 5 less 7 by 3 makes
    /// 24 slots.
    /// </summary>
    protected override IEnumerator Steps() => Explain(Cells(0, 2, 8, 6).Except(Cells(1, 3, 7, 5)), "tutorial_185_hint", 0, -300);
}

/// <summary>The duel.</summary>
public sealed class Level0190 : LevelLesson
{
    protected override IEnumerator Steps() => Explain([.. Cells(2, 1, 6, 1), new(1, 2), new(7, 2), .. Cells(1, 3, 7, 3)], "tutorial_190_swap", 0, 300);
}

/// <summary>Sleeping pearls.</summary>
public sealed class Level0205 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain([new(2, 4), new(6, 4)], "tutorial_205_hint1", 0, -250);
        yield return WaitDialog("tutorial_205_hint2", 0, -250);
    }
}

/// <summary>Coffee that rises, and its cups.</summary>
public sealed class Level0215 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain([new(4, 2), new(2, 4), new(6, 4), new(1, 6), new(7, 6), new(0, 8), new(4, 8), new(8, 8)], "tutorial_215_hint", 0, -300);
        // Slot (4, 2) belongs to the explanation above and is handed on as an extra beside the two
        // of the swap.
        yield return Guide(new(5, 2), new(5, 1), "tutorial_215_swap", 0, 200, extra: [new(4, 2)]);
    }
}
