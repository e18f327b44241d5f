using System.Globalization;

namespace Lirra.Game;

/// <summary>Counts the gold of the bonus stage, to which every special piece sends a coin.</summary>
public sealed class ChipRewardBar : Component
{
    public Image icon = null!;
    public Label count = null!;

    int _gold;
    bool _showTotalReward;

    /// <summary>Begins with the gold for the win itself.</summary>
    public void Reset() => Show(_gold = LevelReward.GoldFor(LevelProfileUtils.Current));

    void Show(long gold) => count.Text = gold.ToString(CultureInfo.InvariantCulture);

    protected override void OnEnable() => _showTotalReward = false;

    protected override void OnDisable()
    {
        foreach (var coin in Object.GetAllBelow<DropAnimation>(inactive: true))
            coin.Object.Destroy();
    }

    /// <summary>Lets a coin fly from a special piece to the bar. Its gold is the player's as soon as the coin starts.</summary>
    public void DropExtraRewardForChip(Chip chip)
    {
        if (!Object.IsActiveInTree || chip.extraReward <= 0 || !GameCamera.main.IsFieldVisible)
            return;
        var gold = chip.extraReward;
        if (Content.GetItem<DropAnimation>("GoldFieldDropOut") is { } coin)
        {
            coin.Object.SetParent(Object, keepWorld: false);
            coin.Object.Position = chip.Object.Position;
            coin.SetDropTarget(icon.Object);
            coin.onFlyFinished += () =>
            {
                AudioAssistant.main.Shot("CoinIntoCounter");
                if (!_showTotalReward)
                    Show(_gold += gold);
            };
            coin.StartFly();
        }
        if (!chip.addExtraReward)
            return;
        chip.addExtraReward = false;
        SessionAssistant.main.CurrentReward.AddExtraGold(gold);
    }

    /// <summary>The final sum; coins that still land change nothing.</summary>
    public void ShowTotalReward(long totalGold)
    {
        Show(totalGold);
        _showTotalReward = true;
    }
}
