using System.Globalization;

namespace Lirra.Game.TutorialItem;

/// <summary>
/// A lesson of one level, that of the number in its name. It waits for the board, explains, and gives the level to the player; it
/// is broken off when the level is, and then comes again.
/// </summary>
public abstract class LevelLesson : ITutorial
{
    /// <summary>The finger comes when the player has had the time to read.</summary>
    const float FingerDelay = 1;

    int Level => int.Parse(Name.AsSpan("Level".Length), CultureInfo.InvariantCulture);

    public override bool IsMatchEvent(TutorialEvents tutorialEvent, string parameter)
        => tutorialEvent == TutorialEvents.SessionStarted && int.TryParse(parameter, NumberStyles.Integer, CultureInfo.InvariantCulture, out var level) && level == Level;

    public override bool Interrupted() => !SessionAssistant.main.isPlaying;

    public override IEnumerator Tutorial()
    {
        IsFieldInput = false;
        IsUIInput = false;
        yield return WaitEvent(TutorialEvents.FieldShowed, 0);
        yield return Steps();
        HideHand();
        HideDialog();
        HideFieldMask();
        IsFieldInput = true;
        IsUIInput = true;
    }

    /// <summary>Board and bars are locked when they begin.</summary>
    protected abstract IEnumerator Steps();

    /// <summary>Lights slots and says what they are.</summary>
    protected IEnumerator Explain(IEnumerable<int2> cells, string key, float x, float y)
    {
        ShowFieldMask(cells);
        return WaitDialog(key, x, y);
    }

    /// <summary>The same for all slots that hold a component of the class.</summary>
    protected IEnumerator Explain<T>(string key, float x, float y) where T : class
    {
        ShowFieldMask<T>();
        return WaitDialog(key, x, y);
    }

    /// <summary>Lets the player make one swap, and no other.</summary>
    /// <param name="finger">shows the way</param>
    /// <param name="extra">further slots to light</param>
    protected IEnumerator Guide(int2 from, int2 to, string key, float x, float y, bool finger = true,
        TutorialDialog.Align align = TutorialDialog.Align.Center, params int2[] extra)
    {
        ShowFieldMask(from, to, extra);
        if (finger)
            ShowHand($"Slot_{from.x}x{from.y}", SideTo(to - from), FingerDelay);
        IsFieldInput = true;
        ShowDialog(key, x, y, align);
        StartCoroutine(ReleaseWhenGone(from, to));
        return WaitEvent(TutorialEvents.ChipSwapped);
    }

    /// <summary>The board may have changed meanwhile. Then any swap will do: nobody is held by a move that can't be made.</summary>
    static IEnumerator ReleaseWhenGone(int2 from, int2 to)
    {
        var (board, slot) = (ControlAssistant.main, Slot.GetSlot(from));
        while (true)
        {
            yield return Wait.Seconds(.5f);
            if (!board.Exists() || !board.AllowedSlots.Contains(slot))
                yield break;
            if (!SessionAssistant.main.CanIWait() || FindMove(from, to) != null)
                continue;
            HideHand();
            HideFieldMask();
        }
    }

    static Side SideTo(int2 way) => way.x > 0 ? Side.Right : way.x < 0 ? Side.Left : way.y > 0 ? Side.Top : Side.Bottom;

    /// <summary>The slots of a rectangle.</summary>
    protected static IEnumerable<int2> Cells(int left, int bottom, int right, int top)
    {
        for (var y = bottom; y <= top; y++)
            for (var x = left; x <= right; x++)
                yield return new(x, y);
    }
}
