/*
 * Shows a gift as a small state machine that runs from closed to shown to hiding, one step for
 * each accepted tap. Show hands the gift over as the page's argument, and Shown reads it back
 * wherever it is needed. OnEnable sets the closed state, Open builds one hidden view for each
 * thing and starts a staggered routine that reveals it, and Take closes the page and sends the
 * views off. The _rewards list links these steps and is emptied when the page is disabled.
 */
namespace Lirra.Game;

/// <summary>The gift page: a tap opens the gift, its things fly out, and another tap sends them to their counters.</summary>
public sealed class BonusesPopup : Component
{
    public enum Title { None = 0, Comeback = 1, SecretWin = 2, SecretGift = 3 }

    enum State
    {
        /// <summary>The gift is closed.</summary>
        Preshowed = 0,

        /// <summary>Its things are shown.</summary>
        Postshowed = 1,

        Hiding = 2,
    }

    public sealed class BonusTexts
    {
        public LocalizedString title, subtitle;
    }

    sealed record Bonus(Title Title, Gift Gift);

    const string s_defaultSkin = "standart";

    /// <summary>
    /// Static, so it outlasts the page: each opening applies it again, though OnDisable puts the
    /// default skin back on the skeleton.
    /// </summary>
    static string? s_customSkin;

    public GameObject inventoryItemViewPrefab = null!;

    /// <summary>Carries a thing out of the gift, and bursts halfway.</summary>
    public GameObject bonusGlowPrefab = null!, sparklingExplosionPrefab = null!;

    public SkeletonGraphic giftSkeleton = null!;
    public ParticleView? stars;

    /// <summary>Hears the taps.</summary>
    public Button trigger = null!;

    public Label titleText = null!, subtitleText = null!;

    /// <summary>They say that a tap is waited for: the one that opens the gift, and the one that takes what was in it.</summary>
    public GameObject? tapToOpen, tapToTake;
    public GameObject rewardsContainer = null!;
    public BonusTexts returnBonusTexts = new(), secretBonusTexts = new(), secretGiftTexts = new();

    readonly List<InventoryItemView> _rewards = [];
    State _state;

    public static bool Show(Title bonusType, Reward reward) => Show(new Bonus(bonusType, new(reward)));

    /// <summary>
    /// True when Windows.Show returned a page.
    /// </summary>
    static bool Show(Bonus bonus) => Windows.Show(PageType.BonusesPopup, bonus, bonus.Gift.Release) != null;

    /// <summary>How gifts are wrapped from now on.</summary>
    public static void SetSkin(string skin) => s_customSkin = skin;

    /// <summary>
    /// Without an argument the page falls back to no title and an empty gift, so callers need no
    /// null check.
    /// </summary>
    static Bonus Shown => Windows.Arguments<Bonus>(PageType.BonusesPopup) ?? new(Title.None, new([]));

    protected override void OnEnable()
    {
        _state = State.Preshowed;
        trigger.Interactable = true;
        AskForTap(tapToOpen);
        var texts = Shown.Title switch
        {
            Title.Comeback => returnBonusTexts,
            Title.SecretWin => secretBonusTexts,
            Title.SecretGift => secretGiftTexts,
            _ => null,
        };
        // Title.None has no texts, which leaves both labels empty.
        titleText.Text = texts?.title.GetLocalizedString() ?? "";
        subtitleText.Text = texts?.subtitle.GetLocalizedString() ?? "";

        if (s_customSkin != null)
            SpineUtils.SetSkin(giftSkeleton, s_customSkin);
        // Pose and tracks may still be those of the last opening, where the gift ended open; both
        // are reset before "appear" is played and the closed idle is queued behind it.
        giftSkeleton.SetupPose();
        giftSkeleton.State.Clear();
        stars?.Stop(clear: true);
        stars?.Play();
        SpineUtils.Play(giftSkeleton, "appear", isLoop: false);
        SpineUtils.Next(giftSkeleton, "idle_close", isLoop: true);
        AudioAssistant.main.Shot("GiftAppears");
    }

    protected override void OnDisable()
    {
        _rewards.Clear();
        rewardsContainer.DestroyChilds();
        SpineUtils.SetSkin(giftSkeleton, s_defaultSkin);
    }

    /// <summary>
    /// The state moves on before the work is done, and Hiding has no case, so a third tap does
    /// nothing.
    /// </summary>
    public void OnInteraction()
    {
        switch (_state)
        {
            case State.Preshowed:
                _state = State.Postshowed;
                Open();
                break;
            case State.Postshowed:
                _state = State.Hiding;
                Take();
                break;
        }
    }

    /// <summary>
    /// Shows the given hint and hides the other; null hides both.
    /// </summary>
    void AskForTap(GameObject? hint)
    {
        tapToOpen.OrNone()?.IsActive = hint == tapToOpen;
        tapToTake.OrNone()?.IsActive = hint == tapToTake;
    }

    void Open()
    {
        // Taps are off until the "open" animation raises an event named "event". Nothing else
        // turns them on again before the next OnEnable, so an animation without that event would
        // leave the gift impossible to take.
        trigger.Interactable = false;
        AskForTap(null);
        stars?.Stop();
        SpineUtils.Play(giftSkeleton, "open", isLoop: false, e =>
        {
            if (e.e?.Name != "event")
                return;
            trigger.Interactable = true;
            AskForTap(tapToTake);
        });
        SpineUtils.Next(giftSkeleton, "idle_open", isLoop: true);
        AudioAssistant.main.Shot("GiftOpens");
        foreach (var element in Shown.Gift.Goods)
        {
            var view = inventoryItemViewPrefab.Copy(rewardsContainer).Get<InventoryItemView>()!;
            view.Initialize(element);
            // Transparent rather than inactive, so that the view still has its place in the layout
            // while its glow is on the way.
            view.Get<FadeGroup>()!.Alpha = 0;
            _rewards.Add(view);
        }
        // Places the views at once, since each glow steers for the position of its view.
        Layout.RebuildNow(rewardsContainer.Box!);
        for (var i = 0; i < _rewards.Count; i++)
            StartRoutine(PresentRoutine(_rewards[i], i * 0.1f));
    }

    /// <summary>
    /// The third view (i = 2) waits 0.2 + 1.4 = 1.6 seconds, then its glow flies for 0.7 seconds.
    /// The thing appears at t = 0.9, about 0.63 seconds into the flight, just before the glow
    /// arrives.
    /// </summary>
    IEnumerator PresentRoutine(InventoryItemView view, float delay)
    {
        yield return Wait.Seconds(delay + 1.4f);
        var glow = bonusGlowPrefab.Copy(Object);
        var isShown = false;
        var hasBurst = false;
        // The loop also ends when the view is destroyed, as OnDisable does with what is in the
        // container.
        for (var t = 0f; t < 1 && view.Exists(); t += Clock.Delta / 0.7f)
        {
            // Fast at first, then slow: at t = 0.5 the glow has already covered 0.875 of the way,
            // and it grows by the same measure.
            var way = EasingFunctions.easeOutCubic(t);
            glow.Position = Vector3.Lerp(giftSkeleton.Object.Position, view.Object.Position, way);
            glow.LocalScale = new(way);
            if (t > 0.5f && !hasBurst)
            {
                hasBurst = true;
                sparklingExplosionPrefab.Copy(glow).Destroy(0.5f);
                glow.GetBelow<FadeOutParticles>()?.BeginFadeOut(0.5f);
            }
            if (t >= 0.9f && !isShown)
            {
                isShown = true;
                Reveal(view);
            }
            yield return null;
        }
        glow.Destroy();
        // A long frame can carry t from below 0.9 past 1, which skips the reveal in the loop; it
        // is made up for here.
        if (view.Exists() && !isShown)
            Reveal(view);
    }

    static void Reveal(InventoryItemView view)
    {
        view.Get<FadeGroup>()!.Alpha = 1;
        view.ShowAnimation();
        AudioAssistant.main.Shot("GiftItem");
    }

    /// <summary>The page goes first: what flies has to outlive it.</summary>
    void Take()
    {
        // A copy, because OnDisable clears _rewards once the page is left. The gift, too, is taken
        // while the page's argument can still be read.
        var views = _rewards.ToArray();
        var isFirst = Shown.Gift.Take();
        StopRoutines();
        UIAssistant.main.Leave(PageType.BonusesPopup);
        // Only the first taking lets the things fly.
        if (!isFirst)
            return;
        foreach (var view in views)
        {
            // The tap may come before each thing was revealed, and StopRoutines has ended the
            // routines that would have done it.
            view.Get<FadeGroup>()!.Alpha = 1;
            view.PlayDropAnimation();
        }
    }
}
