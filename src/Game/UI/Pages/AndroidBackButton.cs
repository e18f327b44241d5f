namespace Lirra.Game;

/// <summary>Lets the back key press the button on the same object.</summary>
public sealed class AndroidBackButton : Component;
