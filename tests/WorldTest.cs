[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Lirra.Tests;

/// <summary>A test in an empty world with a virtual clock of 30 frames a second. An unexpected error in the log fails it.</summary>
public abstract class WorldTest : IDisposable
{
    readonly List<string> errors = [];

    protected WorldTest()
    {
        ComponentClasses.Include(typeof(Program).Assembly);
        ComponentClasses.Include(typeof(WorldTest).Assembly);
        Log.Console = LogLevel.Error;
        Log.Written += Note;
    }

    protected static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            Frame.Run(1f / 30);
    }

    void Note(LogLevel level, string line)
    {
        if (level == LogLevel.Error && !ExpectedErrors.AreExpected)
            errors.Add(line);
    }

    public virtual void Dispose()
    {
        Frame.Quit();
        Log.Written -= Note;
        GC.SuppressFinalize(this);
        Assert.Empty(errors);
    }
}

/// <summary>Collects the errors logged while it lives; a test that provokes them looks at them here.</summary>
public sealed class ExpectedErrors : IDisposable
{
    public static bool AreExpected { get; private set; }

    public List<string> Lines { get; } = [];

    public ExpectedErrors()
    {
        AreExpected = true;
        Log.Written += Note;
    }

    void Note(LogLevel level, string line)
    {
        if (level == LogLevel.Error)
            Lines.Add(line);
    }

    public void Dispose()
    {
        AreExpected = false;
        Log.Written -= Note;
    }
}
