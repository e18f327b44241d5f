/*
 * Shows a drawer in one of four states: closed, holding an amount, holding a length of time, or
 * done. Each ShowView method first calls Reset, which hides all four views and clears the
 * animation. The two resource states then go through Flip, which raises the drawer, queues its
 * turn and leaves it to the revealer to bring up the view behind. SetContent fills the pictures
 * and counts separately from the state, and SetText writes on whichever view is active.
 */
namespace Lirra.Game;

/// <summary>One of Tirelle's drawers.</summary>
public sealed class DailyRewardItem : Component
{
    public enum RewardState { Closed = 0, Resource = 1, ResourceUnlim = 2, Done = 3 }

    public sealed class ClosedView
    {
        public GameObject element = null!;
        public Label text = null!;

        /// <summary>What will be in it, as far as there is room.</summary>
        public Image[] icons = [];

        public Label[] counts = [];
    }

    public sealed class ResourceView
    {
        public GameObject element = null!;
        public Image icon = null!;

        /// <summary>One of the two is shown.</summary>
        public GameObject boosterCounter = null!, goldCounter = null!;

        public Label boosterText = null!, goldText = null!;
    }

    public sealed class UnlimitedView
    {
        public GameObject element = null!;
        public Image icon = null!;
        public Label time = null!;
    }

    public sealed class DoneView
    {
        public GameObject element = null!;
        public Image? icon;
    }

    /// <summary>Today's drawer has turned over.</summary>
    public static event Action<TrackEntry> OnCardFlipped = static _ => { };

    public ClosedView viewClosed = new();
    public ResourceView viewResource = new();
    public UnlimitedView viewResourceUnlim = new();
    public DoneView viewDone = new();

    /// <summary>For what else is in an open drawer, where there is room.</summary>
    public Image[] moreIcons = [];

    public Label[] moreCounts = [];

    /// <summary>With the animations "start" and "rotation".</summary>
    public SkeletonGraphic skeletonGraphic = null!;

    [Authored] SpineAnimationRevealer _animationRevealer = null!;

    RewardState _rewardState;
    /// <summary>
    /// True from Flip until ResetSortingOrder, the time in which the drawer listens to the static
    /// take event.
    /// </summary>
    bool isInFront;

    public void ShowViewClosed()
    {
        Reset(RewardState.Closed);
        viewClosed.element.IsActive = true;
    }

    public void ShowViewDone()
    {
        Reset(RewardState.Done);
        viewDone.element.IsActive = true;
    }

    /// <summary>
    /// Both labels are written but one counter is shown: 50 gold reads "50", 3 of anything else
    /// "x3". The view itself stays hidden here, as Flip passes it to the revealer.
    /// </summary>
    public void ShowViewResource(long count, bool isGold)
    {
        Reset(RewardState.Resource);
        viewResource.goldCounter.IsActive = isGold;
        viewResource.boosterCounter.IsActive = !isGold;
        viewResource.goldText.Text = count.ToString();
        viewResource.boosterText.Text = $"x{count}";
        Flip();
    }

    public void ShowViewResourceUnlim(long minutes)
    {
        Reset(RewardState.ResourceUnlim);
        viewResourceUnlim.time.Text = TimeFormatter.SimpleFormatTimeSpan(TimeSpan.FromMinutes(minutes), ":", withSeconds: true);
        Flip();
    }

    void Reset(RewardState state)
    {
        // Flip reads this later to choose what is revealed.
        _rewardState = state;
        StopRoutines();
        // Flip hides this text, so a drawer used again needs it back.
        viewClosed.text.Object.IsActive = true;
        viewClosed.element.IsActive = viewResource.element.IsActive = viewResourceUnlim.element.IsActive = viewDone.element.IsActive = false;
        // With the track empty, the "start" that Flip adds does not queue behind an earlier
        // animation.
        skeletonGraphic.State.Clear();
        skeletonGraphic.SetupPose();
        skeletonGraphic.Enabled = state != RewardState.Done;
    }

    /// <summary>
    /// Needs Reset to have run with Resource or ResourceUnlim. Any state but Resource would reveal
    /// the unlimited view.
    /// </summary>
    void Flip()
    {
        DailyRewardWindow.takeBtnPressedEvent += ResetSortingOrder;
        isInFront = true;
        PutToTheFront();
        skeletonGraphic.State.Add(0, "start");
        // Added to the same track, so it waits for "start". Its entry is kept because the sounds,
        // the clip and OnCardFlipped hang on this turn alone.
        var turn = skeletonGraphic.State.Add(0, "rotation");
        // Its front shows what is in it until it turns.
        viewClosed.element.IsActive = true;
        viewClosed.text.Object.IsActive = false;
        turn.Started += () => viewClosed.element.Get<ClipPlayer>()?.Play();
        turn.Started += static () => AudioAssistant.main.Shot("DrawerTurn");
        turn.Completed += () => OnCardFlipped(turn);
        _animationRevealer.revealTarget = _rewardState == RewardState.Resource ? viewResource.element : viewResourceUnlim.element;
        _animationRevealer.RevealObjectOnAnimationState(0);
    }

    protected override void OnDisable()
    {
        // A static event would otherwise keep calling a drawer that is no longer on show.
        if (isInFront)
            ResetSortingOrder();
    }

    void ResetSortingOrder()
    {
        isInFront = false;
        DailyRewardWindow.takeBtnPressedEvent -= ResetSortingOrder;
        PutToTheBack(0);
    }

    /// <summary>Over the drawers beside it and their light.</summary>
    public void PutToTheFront()
    {
        // A drawer that already has a canvas is left as it is.
        if (Get<Canvas>() != null)
            return;
        var canvas = Object.Add<Canvas>();
        (canvas.SortingLayer, canvas.Order) = (new DrawLayer("UI"), 3);
    }

    /// <summary>
    /// Without a canvas this does nothing.
    /// </summary>
    public void PutToTheBack(float delay) => Get<Canvas>()?.Destroy(delay);

    /// <summary>
    /// The closed view is asked first, because Flip leaves it active while the drawer turns. A
    /// finished drawer has no text, and SetText then returns without writing.
    /// </summary>
    Label? ShownText => viewClosed.element.IsActive ? viewClosed.text : viewResource.element.IsActive ? viewResource.boosterText
        : viewResourceUnlim.element.IsActive ? viewResourceUnlim.time : null;

    public void SetText(string text)
    {
        if (ShownText is not { } label)
            return;
        label.Get<DinaLabel>()?.Enabled = false;
        label.Text = text;
    }

    /// <summary>
    /// Undoes what SetText did to the closed view's label; the labels of the other views are not
    /// touched.
    /// </summary>
    public void ResetText() => viewClosed.text.Get<DinaLabel>()?.Enabled = true;

    /// <summary>Shows what is in it, or was.</summary>
    public void SetContent(DailyReward.Day day)
    {
        // Fill comes first, since it writes the first item's own icon, which the day's picture
        // then replaces.
        Fill(viewClosed.icons, viewClosed.counts, day.goods);
        if (viewClosed.icons is [var front, ..])
            front.Sprite = day.Picture;
        viewResource.icon.Sprite = viewResourceUnlim.icon.Sprite = day.Picture;
        viewDone.icon?.Sprite = day.Picture;
        // The first item already has the large icon, so of three goods the second and third go
        // here.
        Fill(moreIcons, moreCounts, [.. day.goods.Skip(1)]);
    }

    /// <summary>
    /// Icons without an item are hidden, and goods beyond the last icon are left out: three icons
    /// and two goods hide the third. There must be at least as many counts as icons, as both are
    /// read by the same index.
    /// </summary>
    static void Fill(Image[] icons, Label[] counts, List<DailyReward.Item> goods)
    {
        for (var i = 0; i < icons.Length; i++)
        {
            var item = i < goods.Count ? goods[i] : null;
            icons[i].Object.IsActive = item != null;
            icons[i].Sprite = item?.inventoryObject.icon;
            counts[i].Text = item == null ? "" : CountOf(item);
        }
    }

    /// <summary>
    /// The count of an unlimited item is in minutes, so 90 is formatted as an hour and a half;
    /// other items show the plain number.
    /// </summary>
    static string CountOf(DailyReward.Item item)
        => item.inventoryObject.unlimited ? TimeFormatter.SimpleFormatTimeSpan(TimeSpan.FromMinutes(item.count), ":", withSeconds: true) : item.count.ToString();
}
