namespace Lirra.Game;

/// <summary>Giving up costs a heart, but none while hearts are endless, on a secret level or before the first move.</summary>
public sealed class StakeWords : Component
{
    /// <summary>Text keys.</summary>
    public string heart = "", nothing = "";

    /// <summary>A broken heart.</summary>
    public GameObject? picture;

    protected override void OnEnable()
    {
        var label = Get<DinaLabel>()!;
        var costs = LevelProfileUtils.Current?.LevelType == LevelProfile.Type.Regular && SessionAssistant.main is { IsAnyMove: true, unlimitedLifes: false };
        label.key = costs ? heart : nothing;
        label.UpdateLabel();
        picture.OrNone()?.IsActive = costs;
    }
}
