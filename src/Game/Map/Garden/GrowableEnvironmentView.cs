/*
 * Shows one bed's Growable and passes its events on to a listener. Initialize subscribes and draws
 * the current state; later state changes come back through OnStateChanged to RefreshProductView.
 * Start sends a seed flying, whose landing sets Active, and a touch on a Ready bed plays the
 * opening, whose end sets Complete. The Growable holds the state, and the view changes it only
 * from those two callbacks.
 */
namespace Lirra.Game;

/// <summary>Hears what happens in a bed.</summary>
public interface IGrowableListener
{
    void OnGrowableTimeUpdated(string slotId, float seconds);
    void OnGrowableStateUpdated(string slotId, GrowState state);

    /// <summary>A flower is about to open.</summary>
    void OnGrowableInTransition(bool isInTransition);
}

/// <summary>A bed with its place around it: the seed flies in, the plant stands here and is touched when it is ready.</summary>
public sealed class GrowableEnvironmentView : Component
{
    public GameObject growablePlaceholder = null!;
    public GameObject flyingSeedPrefab = null!;

    /// <summary>Marks an empty bed.</summary>
    public SkeletonGraphic? skeletonFlag;

    public GameObject seedStart = null!, seedTarget = null!;

    Growable? growable;
    FlyingSeed? flyingSeed;
    GrowableProductView? productView;
    IGrowableListener? listener;
    bool isOpening;

    public void Initialize(Growable newGrowable, IGrowableListener newListener)
    {
        (growable, listener) = (newGrowable, newListener);
        growable.OnStateChanged += OnStateChanged;
        growable.OnTimeChanged += OnTimeChanged;
        RefreshProductView(isInTransition: false);
    }

    /// <summary>
    /// Grow keeps the Growable when this view goes, so a handler left on it would still call the
    /// view.
    /// </summary>
    protected override void OnDisable()
    {
        growable?.OnStateChanged -= OnStateChanged;
        growable?.OnTimeChanged -= OnTimeChanged;
    }

    void RefreshProductView(bool isInTransition)
    {
        var state = growable!.GetState;
        skeletonFlag?.Object.IsActive = state == GrowState.Idle;
        if (state == GrowState.Idle)
            return;
        productView ??= growable.GetSlotParameters.prefabProduct!.Copy(growablePlaceholder).Get<GrowableProductView>()!;
        if (state == GrowState.Start)
        {
            // The seed is yet to land, so the plant is shown as Idle. A bed saved in Start gets
            // here from Initialize too: the flight is played again, but no second seed is taken.
            productView.SetGrowState(GrowState.Idle, isInTransition);
            Sow();
        }
        else
            productView.SetGrowState(state, isInTransition);
    }

    void Sow()
    {
        // Start may be drawn again while the seed is in the air; a second flight would set Active
        // twice and start the growing time over.
        if (flyingSeed.Exists())
            return;
        flyingSeed = flyingSeedPrefab.Copy(Object).Get<FlyingSeed>()!;
        flyingSeed.Object.Position = seedStart.Position;
        if (growable!.GetSlotParameters.growableSource?.icon is { } picture)
            flyingSeed.GetBelow<Image>()?.Sprite = picture;
        flyingSeed.DropTo(seedTarget, () =>
        {
            // This already shows Active by way of OnStateChanged. The Start picture is asked for
            // after it, and in the other order Active would have the last word.
            growable.SetState(GrowState.Active);
            productView!.SetGrowState(GrowState.Start, isInTransition: true);
        });
    }

    void OnStateChanged(string slotId, GrowState state)
    {
        if (slotId == growable!.SlotId)
            RefreshProductView(isInTransition: true);
        listener!.OnGrowableStateUpdated(slotId, state);
    }

    void OnTimeChanged(string slotId, float seconds) => listener!.OnGrowableTimeUpdated(slotId, seconds);

    /// <summary>The bed was touched.</summary>
    public void OnButtonClicked()
    {
        if (growable is not { GetState: var state } || isOpening)
            return;
        if (state == GrowState.Idle)
            GrowableInfoPopup.Show();
        if (state != GrowState.Ready)
            return;
        // The state stays Ready until the animation ends, so it is this flag that keeps a second
        // touch from starting the opening again.
        isOpening = true;
        listener!.OnGrowableInTransition(true);
        AudioAssistant.main?.Shot("SeedGrow");
        productView!.StartGrowAnimation(() =>
        {
            isOpening = false;
            growable.SetState(GrowState.Complete);
            MechanicsAssistant.main.analytics.SendDesignEvent("growable_ready", growable.Index);
        });
    }
}
