namespace Lirra.Runtime;

/// <summary>Where the runtime's own systems join the frame, beside the components' steps.</summary>
public enum FramePhase
{
    /// <summary>Window events, pointer and keys.</summary>
    Input,

    /// <summary>Transfers and sound: also while the window has no focus.</summary>
    Always,

    /// <summary>Tweens and other animations without a component of their own.</summary>
    Tweens,

    /// <summary>Canvases and layouts, after the late steps.</summary>
    Layout,

    Draw,
}

/// <summary>
/// One frame of the game, always in this order: input, start steps, fixed steps, frame steps, routines, animations,
/// late steps, layout, drawing, routines that wait for the frame's end, destruction.
/// </summary>
public static class Frame
{
    static readonly List<(int Order, Action Step)>[] systems = [.. Enum.GetValues<FramePhase>().Select(_ => new List<(int, Action)>())];
    /// <summary>Frames that everything may take to find its place on a screen of another size.</summary>
    const int FramesToFit = 3;

    static double fixedTime;
    static bool focused = true;
    static int fitting;

    static Frame()
    {
        Join(FramePhase.Input, InputModule.Run, order: 100);
        Join(FramePhase.Layout, Canvas.UpdateAll);
        Screen.Resized += static () => fitting = FramesToFit;
    }

    /// <summary>
    /// Nothing advances without focus, except what joins <see cref="FramePhase.Always"/>. A window that is resized meanwhile
    /// gets some whole frames, in which no time passes.
    /// </summary>
    public static bool IsFocused
    {
        get => focused;
        set
        {
            if (focused == value)
                return;
            focused = value;
            World.Focus(value);
        }
    }

    /// <summary>Joins a phase; lower orders come first.</summary>
    public static void Join(FramePhase phase, Action step, int order = 0)
    {
        var list = systems[(int)phase];
        var at = list.FindIndex(other => other.Order > order);
        list.Insert(at < 0 ? list.Count : at, (order, step));
    }

    public static void Leave(FramePhase phase, Action step) => systems[(int)phase].RemoveAll(entry => entry.Step == step);

    public static void Run(float seconds)
    {
        var isFitting = fitting > 0;
        if (isFitting)
            fitting--;
        Clock.Advance(seconds, IsFocused ? seconds : isFitting ? 0 : null);
        Routines.BeginFrame();
        RunSystems(FramePhase.Input);
        RunSystems(FramePhase.Always);
        if (!IsFocused && !isFitting)
        {
            RunSystems(FramePhase.Layout);
            RunSystems(FramePhase.Draw);
            return;
        }
        World.RunStarts();
        for (fixedTime += Clock.Delta; fixedTime >= Clock.FixedDelta; fixedTime -= Clock.FixedDelta)
            World.FixedSteps.Run();
        World.Steps.Run();
        Routines.Run();
        foreach (var stage in World.Animations)
            stage.Run();
        RunSystems(FramePhase.Tweens);
        World.LateSteps.Run();
        RunSystems(FramePhase.Layout);
        RunSystems(FramePhase.Draw);
        Routines.RunFrameEnd();
        World.RunDestruction();
    }

    static void RunSystems(FramePhase phase)
    {
        var list = systems[(int)phase];
        for (var i = 0; i < list.Count; i++)
            try
            {
                list[i].Step();
            }
            catch (Exception error)
            {
                Log.Error(null, error);
            }
    }

    /// <summary>Ends the game: quit notice, disable and destroy steps of everything; then all is as before the start.</summary>
    public static void Quit()
    {
        World.Quit();
        Preferences.Save();
        OwnFolder.Leave();
        InputModule.Reset();
        Routines.Reset();
        Clock.Reset();
        fixedTime = fitting = 0;
        focused = true;
    }
}
