/*
 * Teaches the first swap, jelly, hedges, a booster and other things met in the early levels.
 * LevelLesson reads the level from the class name, so renaming a class moves its lesson to another
 * level. The base Tutorial locks board and bars, waits for the board, runs Steps and tidies up;
 * Level0001 writes that frame out itself to add a skip button. Explain leaves the board locked
 * until its dialog is closed, while Guide opens it for one swap and ends when a swap is reported.
 */
namespace Lirra.Game.TutorialItem;

/// <summary>The first swap. Who knows it already can skip it.</summary>
public sealed class Level0001 : LevelLesson
{
    public override IEnumerator Tutorial()
    {
        if (!CanShowBasics)
            yield break;
        IsFieldInput = false;
        IsUIInput = false;
        // Has to follow the lock, which gathers the controls: this takes the button off that list,
        // so the locking that WaitEvent repeats while it waits passes it over.
        EnableUIInput("DialogButton");
        yield return WaitEvent(TutorialEvents.FieldShowed, 0);
        ShowSkipButton(Side.Bottom, 0, 0);
        yield return Steps();
        HideSkipButton();
        HideFieldMask();
        HideHand();
        HideDialog();
        IsFieldInput = true;
        IsUIInput = true;
    }

    protected override IEnumerator Steps() => Guide(new(2, 4), new(2, 3), "tutorial_1_swap", 0, 260);
}

/// <summary>Jelly.</summary>
public sealed class Level0002 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        // Three rows of nine slots make 27; less the three named, 24 are lit.
        ShowFieldMask(Cells(0, 0, 8, 2).Except([new(0, 0), new(4, 2), new(8, 0)]));
        return WaitDialog("tutorial_6_message", 0, 1.9f, offsetBySlots: true);
    }
}

/// <summary>Hedges.</summary>
public sealed class Level0006 : LevelLesson
{
    protected override IEnumerator Steps()
    {
        yield return Guide(new(4, 8), new(4, 7), "tutorial_125_swap", 0, 0, extra: [new(3, 7), new(5, 7)]);
        HideDialog();
        HideHand();
        HideFieldMask();
        // Guide has opened the board, so it is shut again for the pause and the explanation.
        IsFieldInput = false;
        yield return Wait.Seconds(3);
        yield return Explain<Bush>("tutorial_125_message", 0, 340);
    }
}

/// <summary>Brindo, who sweeps what nobody else reaches.</summary>
public sealed class Level0007 : LevelLesson
{
    const string Button = "FieldBoosters/Cheshire", Target = "Slot_4x4";

    /// <summary>Brings and takes away the booster's own words, which would say the same.</summary>
    ClipPlayer? hint;

    public override bool IsMatchEvent(TutorialEvents tutorialEvent, string parameter)
        => base.IsMatchEvent(tutorialEvent, parameter) && ProfileAssistant.main.local_profile["cheshire"] > 0;

    public override IEnumerator Tutorial()
    {
        hint = UIAssistant.main.GetPanel(PageType.BoosterCheshire)?.Object.GetAllBelow<ClipPlayer>(inactive: true).Find(static player => player.Has("ComponentHideImmediate"));
        return base.Tutorial();
    }

    protected override IEnumerator Steps()
    {
        EnableUIInput(Button);
        ShowSmoothHole(Button);
        ShowArrow(Button, Side.Top);
        ShowDialog("tutorial_7_flamingo", 0, 0);
        yield return WaitEvent(TutorialEvents.ButtonClicked, Button);

        hint?.Play("ComponentHideImmediate");
        HideArrow();
        HideDialog();
        // Gathers the controls anew, so the booster's button, taken off the list above, is locked
        // again.
        IsUIInput = false;
        ShowSmoothHole(Target);
        // Set directly because the hole does the darkening here and no mask is lit; HideFieldMask
        // in the base Tutorial empties it afterwards.
        LitSlots = [new(4, 4)];
        ShowHand(Target, Side.Null, 1);
        CheshireMask(Target);
        ShowDialog("tutorial_7_chip", 0, 300);
        yield return WaitEvent(TutorialEvents.FlamingoActivated, Target);

        hint?.Play("ComponentShowImmediate");
        HideSmoothHole();
    }
}

/// <summary>Special sweets.</summary>
public sealed class Level0010 : LevelLesson
{
    protected override IEnumerator Steps() => Explain([new(1, 7), new(5, 7), new(3, 5)], "tutorial_10_message", 0, -200);
}

/// <summary>Hats.</summary>
public sealed class Level0011 : LevelLesson
{
    protected override IEnumerator Steps() => Explain([new(0, 8), new(8, 8)], "tutorial_11_message", 0, -200);
}

/// <summary>Four in a row.</summary>
public sealed class Level0015 : LevelLesson
{
    /// <summary>
    /// The way is (-1, 0), so the finger starts at Slot_4x5 and draws to the left.
    /// </summary>
    protected override IEnumerator Steps() => Guide(new(4, 5), new(3, 5), "tutorial_10_swap", 0, -300);
}
