/*
 * Fades an object by moving the Alpha of each Renderer found at the start from its own value to a
 * common end. Renderers and start values are collected together, so an index means the same
 * picture in both arrays; pictures added later are left out.
 */
namespace Lirra.Game.CC;

/// <summary>Fades every picture of an object, each from the opacity that it has.</summary>
public class FadeTo(float duration, float alphaEndp) : ActionInterval(duration)
{
    readonly float endAlpha = alphaEndp;
    float[] startAlpha = [];
    Renderer[] _renderers = [];

    public override void StartWithTarget(GameObject inTarget)
    {
        base.StartWithTarget(inTarget);
        _renderers = [.. inTarget.GetAllBelow<Renderer>()];
        startAlpha = [.. _renderers.Select(renderer => renderer.Alpha)];
    }

    public override void LerpAction(float t)
    {
        // An ease may pass a progress outside 0 to 1, which would carry the opacity beyond its end
        // value.
        t = Math.Clamp(t, 0, 1);
        for (var i = 0; i < _renderers.Length; i++)
            if (_renderers[i].Exists())
                _renderers[i].Alpha = startAlpha[i] + (endAlpha - startAlpha[i]) * t;
    }

    public override Action Reverse() => throw new NotImplementedException("A fade can't be played backwards");
    public override Action Clone() => throw new NotImplementedException("A fade can't be copied");
}

public sealed class FadeIn(float duration) : FadeTo(duration, 1);

public sealed class FadeOut(float duration) : FadeTo(duration, 0);
