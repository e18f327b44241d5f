namespace Lirra.Game;

/// <summary>Hands out what was promised for a video. The player has it already; it flies to its counter when the window is left.</summary>
public sealed class VideoWatchedThanksPopup : Component
{
    public SkeletonGraphic multiplyerSkeletonGraphic = null!;
    public Box iconSpawnPosition = null!;
    public GameObject boosterIconPrefab = null!;

    InventoryItemView? _spawnedBooster;

    /// <param name="itemId">empty for moves in a level</param>
    public static Routine Show(string itemId, long count) => Show(new([new(itemId, count)]));

    static Routine Show(Gift gift) => Windows.Show(PageType.VideoWatchedThanksPopup, gift, gift.Release);

    public static Routine ShowExtraMovesScreen() => Show("moves", 0);

    static Gift Gift => Windows.Arguments<Gift>(PageType.VideoWatchedThanksPopup) ?? new([new()]);

    protected override void OnEnable()
    {
        var goods = Gift.Goods[0];
        iconSpawnPosition.Object.DestroyChilds(immediate: true);
        _spawnedBooster = boosterIconPrefab.Copy(iconSpawnPosition.Object).Get<InventoryItemView>()!;
        _spawnedBooster.Initialize(goods);
        // It says of gold and times that they were doubled. Of anything else it says how much there is, and knows no other number.
        var burst = goods.itemId == "" ? "x5" : _spawnedBooster.isUnlimited || _spawnedBooster.itemId.Contains("gold") ? "x2" : "x1";
        multiplyerSkeletonGraphic.Object.IsActive = burst == "x2" || burst == $"x{goods.count}";
        multiplyerSkeletonGraphic.State.Clear();
        multiplyerSkeletonGraphic.SetupPose();
        SpineUtils.Play(multiplyerSkeletonGraphic, burst, isLoop: false);
    }

    public void Hide()
    {
        var view = _spawnedBooster;
        var isFirst = Gift.Take();
        UIAssistant.main.ShowPreviousPage();
        if (isFirst)
            view.OrNone()?.PlayDropAnimation();
    }
}
