/*
 * Shows the garden as a carousel with one environment view for each growable, and the texts and
 * buttons that suit the current one's state. Enabling the page rebuilds everything in Refresh,
 * which also plants: an idle current growable is moved to Start if SetState agrees. The views get
 * this object as their listener; of the states reported to it, Complete starts the praise and the
 * turn to the next bed, and the others go to Display.
 */
namespace Lirra.Game;

/// <summary>The garden: a page for each bed. Who comes with a seed sees it planted.</summary>
public sealed class GrowableProgressPopup : Component, IGrowableListener
{
    /// <summary>Seconds for which an opened flower is praised.</summary>
    const float Praise = 3;

    /// <summary>The page was opened because a seed was found after a win, which goes on afterwards.</summary>
    static bool s_isSeedFound;

    public ScrollCarousel scrollCarousel = null!;
    public ScrollCarouselBulbsSet scrollBulbsSet = null!;
    public GameObject scrollerArrows = null!;
    public GameObject idleText = null!, readyText = null!, timerText = null!, wonderfulText = null!, touchText = null!;
    public Label timerCounterText = null!;
    public GameObject btnInfo = null!, btnSubmit = null!;

    /// <summary>That of the current bed, -1 for none.</summary>
    int activePageNum;

    static Grow Garden => MechanicsAssistant.main.grow;

    public static void Show(bool isSeedFound)
    {
        // Outlives the page and is read only in OnClose, so whoever opens the page has to set it
        // anew through here.
        s_isSeedFound = isSeedFound;
        UIAssistant.main.ShowPage(PageType.GrowableProgressPopup);
    }

    protected override void OnEnable()
    {
        FadeOutFrame.IgnorePreviousPageFlag();
        Refresh();
    }

    void Refresh()
    {
        // The old views go at once, so that they don't stand among the new pages.
        scrollCarousel.content!.Object.DestroyChilds(immediate: true);
        activePageNum = -1;
        var current = Garden.FindCurrentGrowable();
        foreach (var growable in Garden.FindGrowables())
        {
            // Pages are added in the order of FindGrowables but addressed by growable.Index, so
            // the two have to agree.
            growable.GetSlotParameters.prefabEnvironment!.Copy(scrollCarousel.content.Object).Get<GrowableEnvironmentView>()!.Initialize(growable, this);
            if (growable == current)
                activePageNum = growable.Index;
        }
        if (current == null)
        {
            Display(GrowState.Idle);
            return;
        }
        scrollCarousel.SetPageNumber(activePageNum);
        Display(current.GetState);
        // Fills the counter now; it would otherwise keep its earlier text until the next time
        // update.
        if (current.GetState == GrowState.Active)
            OnGrowableTimeUpdated(current.SlotId, current.Duration);
        else if (current.GetState == GrowState.Idle && current.SetState(GrowState.Start))
        {
            // Reached only when SetState accepts the change from Idle, so opening the page again
            // on a growing plant reports no second planting.
            AudioAssistant.main?.Shot("SeedPlant");
            MechanicsAssistant.main.analytics.SendDesignEvent("growable_seed", current.Index);
            ProfileAssistant.main.SaveUserInventory();
        }
    }

    public void OnGrowableStateUpdated(string slotId, GrowState state)
    {
        // Display switches wonderfulText off, so a completed flower goes to the routine, which
        // calls Display only after the praise.
        if (state == GrowState.Complete)
            StartRoutine(NextSlotRoutine());
        else
            Display(state);
    }

    void Display(GrowState state)
    {
        var isReady = state == GrowState.Ready;
        idleText.IsActive = state == GrowState.Idle && Garden.FindCurrentGrowable() != null;       // else no bed is empty
        readyText.IsActive = touchText.IsActive = isReady;
        timerText.IsActive = timerCounterText.Object.IsActive = state == GrowState.Active;
        wonderfulText.IsActive = false;
        scrollBulbsSet.SetUnlockedCount(Garden.FindGrowables().Count(static bed => bed.GetState == GrowState.Complete));
        // A ready plant holds the player at its page: the buttons and arrows go, switching is
        // locked and the carousel turns to it. Any other state passed in here gives them back.
        btnSubmit.IsActive = scrollerArrows.IsActive = btnInfo.IsActive = scrollCarousel.EnabledPageSwitching = !isReady;
        if (isReady && activePageNum >= 0)
            scrollCarousel.SetPageNumber(activePageNum);
    }

    public void OnGrowableInTransition(bool isInTransition)
    {
        // The end of a transition brings nothing back here; the parts return with the next
        // Display, and the praise with NextSlotRoutine.
        if (isInTransition)
            foreach (var part in new[] { readyText, timerText, timerCounterText.Object, wonderfulText, touchText, btnSubmit })
                part.IsActive = false;
    }

    public void OnGrowableTimeUpdated(string slotId, float seconds)
        => timerCounterText.Text = TimeFormatter.SimpleFormatTimeSpan(TimeSpan.FromSeconds(seconds), ":", withSeconds: true);

    IEnumerator NextSlotRoutine()
    {
        wonderfulText.IsActive = true;
        // Saved before the wait, so that leaving during the three seconds of praise doesn't skip
        // it.
        ProfileAssistant.main.SaveUserInventory();
        yield return Wait.Seconds(Praise);
        // With no growable left the carousel stays at the last flower, and Display then keeps
        // idleText hidden too.
        if (Garden.FindCurrentGrowable() is { } next)
            scrollCarousel.SetPageNumber(activePageNum = next.Index);
        // Only the display turns idle: the next seed is planted by Refresh, when the page is
        // enabled again.
        Display(GrowState.Idle);
    }

    public void OnInfoClicked() => GrowableInfoPopup.Show();

    public void OnClose()
    {
        if (s_isSeedFound)
            Location.main?.AdvanceRewardChain();
        else
            UIAssistant.main.ShowPreviousPage();
    }
}
