namespace Lirra.Game;

/// <summary>Lets its object's clip run at its own pace from its own start.</summary>
public sealed class AnimationSpeed : Component
{
    public float speed = 1;

    /// <summary>Where it starts, as a share of its length.</summary>
    public float offset;

    /// <summary>It goes on while the game's time stands still.</summary>
    public bool realTimeScale;

    protected override void OnStart()
    {
        if (Get<ClipPlayer>() is not { } player)
            return;
        player.Speed = speed;
        player.ignoreTimeScale = realTimeScale;
        player.SetTime(player.clip, offset * player.Length(player.clip));
    }
}
