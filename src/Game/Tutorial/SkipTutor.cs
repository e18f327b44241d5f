namespace Lirra.Game;

/// <summary>The button that ends a lesson early.</summary>
public static class SkipTutor
{
    public static readonly Signal OnTutorialSkippedEvent = new();
}
