namespace Lirra.Runtime;

public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }

/// <summary>A finger on the screen, in pixels from the lower left corner. Ids count from 0 and are free again when the finger has left.</summary>
public record struct Touch(int Id, TouchPhase Phase, Vector2 Position, Vector2 Delta);
