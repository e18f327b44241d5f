namespace Lirra.Tests.Board;

/// <summary>A world with the managers that a board needs, in which levels are built and left to gravity.</summary>
public abstract class BoardTest : WorldTest
{
    protected SessionAssistant Session { get; }
    protected FieldAssistant Board { get; }

    protected BoardTest()
    {
        Dice.Seed(1);
        new GameObject("Project").Add<ProjectParameters>();
        new GameObject("Content").Add<Content>();
        new GameObject("Audio").Add<AudioAssistant>();
        new GameObject("Camera").Add<GameCamera>();
        new GameObject("Control").Add<ControlAssistant>();
        new GameObject("Effects").Add<AnimationAssistant>();
        _ = new MechanicsAssistant();   // its modules are reached through the constructor alone; none of them has to run here
        var area = new GameObject("Area").Add<Box>();
        area.SizeDelta = new(6.4f, 6.4f);
        area.Object.Add<FieldArea>();
        Session = Assets.Copy<SessionAssistant>("Session");
        Board = new GameObject("Board").Add<FieldAssistant>();
        Targets.main.Reset();
        foreach (var mechanic in BoardMechanics.All)
            mechanic.Reset?.Invoke();
    }

    protected Field Field => Board.currentField!;

    /// <summary>Builds the level and lets its first field live.</summary>
    protected LevelProfile Play(LevelProfile level)
    {
        Session.StopRoutines();
        Session.isPlaying = false;
        Board.RemoveField();
        Frames(1);
        LevelProfileUtils.Current = level;
        Board.StartRoutine(Board.CreateField());
        Frames(1);
        Session.isPlaying = true;
        Field.SetActive(true);
        return level;
    }

    /// <summary>A level of one field as a level file draws it.</summary>
    protected static LevelProfile Draw(string[] plan, string more = "")
        => LevelFile.Read($$"""{ "levelID": "test", "targets": "Chip", "fields": [ { "plan": [{{string.Join(", ", plan.Select(row => $"\"{row}\""))}}] {{more}} } ] }""", "test");

    protected LevelProfile Play(string[] plan, string more = "") => Play(Draw(plan, more));

    /// <summary>Frames until every piece lies still.</summary>
    protected int Settle(int most = 900)
    {
        for (var frame = 0; frame < most; frame++)
        {
            Frames(1);
            if (Chip.busyList.Count == 0 && (frame & 1) == 1)
            {
                Frames(3);
                if (Chip.busyList.Count == 0)
                    return frame;
            }
        }
        var busy = string.Join("\n", Chip.busyList.Select(chip
            => $"{chip} slot {chip.slot?.coord} at {chip.Object.LocalPosition} destroying {chip.destroying} gravity {chip.slot?.slotGravity.gravityDirection}"));
        Assert.Fail($"The board still moves after {most} frames:\n{Picture()}\n{busy}");
        return 0;
    }

    /// <summary>The field as text, the top row first: a letter for a plain piece, + for another, _ for none, space for no slot.</summary>
    protected string Picture()
    {
        var rows = Enumerable.Range(0, Field.height).Reverse().Select(y => string.Concat(Enumerable.Range(0, Field.width).Select(x => Letter(new(x, y)))));
        return string.Join("\n", rows);
    }

    static char Letter(int2 coord) => Slot.GetSlot(coord) switch
    {
        null => ' ',
        { chip: null } => '_',
        { chip.id: >= 0 and < 6 } slot => "rgbypk"[slot.chip!.id],
        _ => '+',
    };

    protected static Chip At(int x, int y) => Slot.GetSlot(x, y)!.chip!;

    public override void Dispose()
    {
        base.Dispose();
        ForgetBoard();
        GC.SuppressFinalize(this);
    }

    /// <summary>The next test begins without the fields of this one.</summary>
    internal static void ForgetBoard()
    {
        Slot.fields.Clear();
        Slot.all = [];
        Chip.busyList.Clear();
        LevelProfileUtils.Current = null;
    }
}
