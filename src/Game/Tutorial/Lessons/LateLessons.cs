/*
 * Introduces the pieces of later levels, mostly in two parts: a lit explanation that the player
 * closes, then a second sentence or a guided swap. The base Tutorial has locked board and bars
 * before Steps begins, and afterwards hides finger, dialog and mask and unlocks both. Guide opens
 * the board itself, so a lesson that goes on after a swap must lock it again. Slots are given as
 * column and row, counted from zero at the bottom left.
 */
namespace Lirra.Game.TutorialItem;

/// <summary>Cookies.</summary>
public sealed class Level0234 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain([new(4, 4)], "tutorial_234_hint1", 0, -250);
        // The slot stays lit under this second sentence, since closing a dialog does not touch the
        // mask.
        yield return WaitDialog("tutorial_234_hint2", 0, -250);
    }
}

/// <summary>Drops, and water that rises.</summary>
public sealed class Level0245 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain([new(2, 8), new(2, 9), new(6, 8), new(6, 9)], "tutorial_245_hint1", 0, -200);
        HideFieldMask();
        // Longer than the half second in which the mask fades, so the board is seen undimmed
        // before other slots are lit.
        yield return Wait.Seconds(1);
        yield return Explain([new(2, 8), new(2, 7), new(2, 6), new(3, 7), new(5, 7), new(6, 8), new(6, 7), new(6, 6)], "tutorial_245_hint2", 0, -200);
    }
}

/// <summary>Surprise caps.</summary>
public sealed class Level0253 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain([new(5, 7)], "tutorial_253_hint1", 0, -200);
        HideFieldMask();
        yield return Wait.Seconds(1);
        // The finger comes from the slot at the right: both ways make the same move.
        ShowHand("Slot_8x7", Side.Left, 1);
        // With its own finger, Guide would replace the one above by one that starts at Slot_7x7
        // and draws to the right.
        yield return Guide(new(7, 7), new(8, 7), "tutorial_253_hint2", 0, -200, finger: false);
    }
}

/// <summary>Jars full of buttons. Where the first ones land is arranged.</summary>
public sealed class Level0275 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain([new(4, 5)], "tutorial_275_hint1", 0, -200);
        HideFieldMask();
        yield return Wait.Seconds(.5f);

        // Set while the board is still locked, so the targets stand before the player can swap.
        SetButtonTargets((new(3, 2), 2), (new(1, 0), 0), (new(7, 0), 1));
        yield return Guide(new(4, 3), new(4, 4), "tutorial_275_hint2", 0, 20, align: TutorialDialog.Align.Bottom);
        // Keeps the player from swapping during the pause; the next Guide opens the board again.
        IsFieldInput = false;
        HideHand();
        HideFieldMask();
        HideDialog();
        yield return Wait.Seconds(1.5f);

        yield return Guide(new(1, 2), new(2, 2), "tutorial_275_hint3", 0, -160, finger: false, align: TutorialDialog.Align.Top);
        IsFieldInput = false;
        HideFieldMask();
        HideDialog();
        yield return Wait.Seconds(1);
    }
}

/// <summary>Watches.</summary>
public sealed class Level0305 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain<WatchChip>("tutorial_305_hint", 0, -300);
        // Needs no HideFieldMask before it: Guide clears the slots that Explain has lit, then
        // lights its own.
        yield return Guide(new(4, 7), new(4, 6), "tutorial_305_swap", 0, -300);
    }
}

/// <summary>Tea bags.</summary>
public sealed class Level0320 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain<MoveChip>("tutorial_320_hint", 0, -300);
        yield return Guide(new(6, 5), new(7, 5), "tutorial_320_swap", 0, -300);
    }
}

/// <summary>Rabbits under thimbles.</summary>
public sealed class Level0335 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain<RabbitThimble>("tutorial_335_hint1", 0, 0);
        yield return WaitDialog("tutorial_335_hint2", 0, 0);
    }
}

/// <summary>Rose beds.</summary>
public sealed class Level0365 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Explain<RoseBushSlot>("tutorial_365_hint1", 0, -300);
        yield return WaitDialog("tutorial_365_hint2", 0, -250);
    }
}
