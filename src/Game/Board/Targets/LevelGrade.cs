namespace Lirra.Game;

/// <summary>How well a level was played.</summary>
public sealed class LevelGrade : IMechanic;
