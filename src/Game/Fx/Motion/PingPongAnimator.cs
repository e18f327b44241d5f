namespace Lirra.Game;

/// <summary>Goes to and fro between two clips of the player beside it, one for each hit, also while the game stands still.</summary>
public sealed class PingPongAnimator : Component
{
    /// <summary>Names of the clips that lead there and back.</summary>
    public string ping = "", pong = "";

    ClipPlayer anim = null!;
    bool _isThere;
    float _time;

    string Clip => _isThere ? ping : pong;

    protected override void OnCreate()
    {
        anim = Get<ClipPlayer>()!;
        // It rests as if it had just come back.
        Show(anim.Length(pong));
    }

    protected override void Step()
    {
        if (_time < anim.Length(Clip))
            Show(_time + Clock.UnscaledDelta);
    }

    /// <summary>Sets out for the other end; does nothing on the way.</summary>
    public void Hit()
    {
        if (_time < anim.Length(Clip))
            return;
        _isThere = !_isThere;
        Show(0);
    }

    void Show(float time)
    {
        _time = time;
        anim.Sample(Clip, MathF.Min(time, anim.Length(Clip)));
    }
}
