namespace Lirra.Game;

/// <summary>When several fingers leave in one frame only the first counts as a tap, so that one tap never presses two buttons.</summary>
public sealed class TouchInputModuleFix : InputModule
{
    int endedFrame = -1;

    protected override void ProcessTouch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Ended)
        {
            if (endedFrame == Clock.FrameCount)
                touch.Phase = TouchPhase.Canceled;
            endedFrame = Clock.FrameCount;
        }
        base.ProcessTouch(touch);
    }
}
