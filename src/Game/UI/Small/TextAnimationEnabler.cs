namespace Lirra.Game;

/// <summary>Replays a text's letter animation each time it appears.</summary>
public sealed class TextAnimationEnabler : Component
{
    protected override void OnEnable()
    {
        if (Get<Label>() is not { } label || label.animations.Count == 0)
            return;
        label.ResetAnimation();
        label.PlayAnimation();
    }
}
