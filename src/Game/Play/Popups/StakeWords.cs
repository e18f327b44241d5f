namespace Lirra.Game;

/// <summary>
/// Giving up costs a heart, but none while hearts are endless, on a secret level or before the first move. What was taken along and has been
/// used is gone all the same.
/// </summary>
public sealed class StakeWords : Component
{
    /// <summary>Text keys.</summary>
    public string heart = "", boosters = "", nothing = "";

    public Image picture = null!;

    /// <summary>What it shows when a heart is lost, and when none is.</summary>
    public Sprite? broken, whole;

    protected override void OnEnable()
    {
        var label = Get<DinaLabel>()!;
        var costs = LevelProfileUtils.Current?.LevelType == LevelProfile.Type.Regular && SessionAssistant.main is { IsAnyMove: true, unlimitedLifes: false };
        label.key = costs ? heart : SessionAssistant.main.purchasedBoosters.Count > 0 ? boosters : nothing;
        label.UpdateLabel();
        picture.Sprite = costs ? broken : whole;
    }
}
