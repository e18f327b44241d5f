/*
 * Writes whole minutes to a label as a colon-separated time with seconds; without a label nothing
 * happens.
 */
namespace Lirra.Game;

/// <summary>A time on a label.</summary>
public sealed class RewardDurationTimer : Component
{
    public Label? durationText;

    public GameObject Holder => Object;

    public void SetTimer(int minutes) => durationText?.Text = TimeFormatter.SimpleFormatTimeSpan(TimeSpan.FromMinutes(minutes), ":", withSeconds: true);
}
