namespace Lirra.Game;

/// <summary>Counts the gold of the bonus stage.</summary>
public sealed class ChipRewardBar : Component
{
    public void Reset() => throw new NotImplementedException();

    /// <summary>Lets a coin fly from a special piece to the bar and pays its gold.</summary>
    public void DropExtraRewardForChip(Chip chip) => throw new NotImplementedException();

    public void ShowTotalReward(long totalGold) => throw new NotImplementedException();
}
