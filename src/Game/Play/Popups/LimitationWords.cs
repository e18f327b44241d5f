namespace Lirra.Game;

/// <summary>Chooses a label's phrase by what ends the level.</summary>
public sealed class LimitationWords : Component
{
    /// <summary>Text keys.</summary>
    public string moves = "", time = "";

    protected override void OnEnable()
    {
        var label = Get<DinaLabel>()!;
        label.key = LevelProfileUtils.Current?.limitation == Limitation.Time ? time : moves;
        label.UpdateLabel();
    }
}
