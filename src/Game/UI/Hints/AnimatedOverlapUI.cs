namespace Lirra.Game;

/// <summary>Plays a clip when it is covered and another when it is free again.</summary>
public sealed class AnimatedOverlapUI : OverlapItemUI
{
    public ClipPlayer? animation;
    [AnimationsList(nameof(animation))] public string onOverlapBeginAnim = "", onOverlapEndAnim = "";

    protected override void OnOverlapBegin() => animation.OrNone()?.Play(onOverlapBeginAnim);
    protected override void OnOverlapEnd() => animation.OrNone()?.Play(onOverlapEndAnim);
}
