namespace Lirra.Game;

/// <summary>Keeps one canvas open to the pointer while a scene has closed all of them.</summary>
public sealed class PlayableRaycaster : Component
{
    public Canvas raycaster = null!;

    protected override void Step() => raycaster.TakesPointer = true;
}
