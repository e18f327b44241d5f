/*
 * Builds a tile for each part of the reward, then sends coins and a star flying to the counters
 * and lets the map go on. OnEnable attaches the tiles and starts RewardRoutine, which runs the
 * gold and mood flights side by side, waits until _rewardRoutine is back at zero and calls Close.
 * The counters lag behind until something lands: _goldLeft and _isMoodCompleted keep track of what
 * is still owed. OnDisable settles that, also when a skip has cut the flights off. AttachReward
 * may be called before the page opens; _attached keeps it from adding the tiles twice.
 */
namespace Lirra.Game;

/// <summary>Hands out what a won level has brought: coins and a star fly from the window into their counters on the map.</summary>
public sealed class WinPopup : Component
{
    const int MostCoins = 8;

    /// <summary>Tiles of the reward, copied for each.</summary>
    public GameObject? goldTile, moodTile;

    /// <summary>Where the coins go.</summary>
    public Image? goldTargetIcon;

    /// <summary>Darkens the map but for the heroine.</summary>
    public UiSmoothHole2D? smoothHole;

    /// <summary>Beside the heroine on a wide screen: to her left where the map ends and she stands far to the right.</summary>
    public Box? prizes;

    public GameObject rewardContainer = null!;

    bool _skipping, _isQuitting, _attached, _isMoodCompleted;
    /// <summary>
    /// Flights under way, counted up and down by GoldRoutine and MoodRoutine; RewardRoutine waits
    /// for zero.
    /// </summary>
    int _rewardRoutine;
    Image? _goldSourceIcon;
    Label? _goldSourceText;
    GameObject? _moodSourceObject;
    MoodCounter? __moodCounter;
    QuestItemView? _unlockedItem;
    readonly List<DropAnimation> _dropAnimations = [];

    /// <summary>Gold of this reward, and what of it the counter on the map doesn't show yet.</summary>
    int _goldCount, _goldLeft;

    static Mood Mood => MechanicsAssistant.main.mood;

    MoodCounter? MoodCounter => __moodCounter.Exists() ? __moodCounter : __moodCounter = LevelListUI.main?.GetSidebarLeftItem<MoodCounter>(Mood.Guid);

    protected override void OnEnable()
    {
        AttachReward();
        _skipping = false;
        _rewardRoutine = 0;
        AudioAssistant.main.Shot("YouWin");
        PlayerController.main?.BeginWinAnimation();
        if (LevelListUI.main is { } hud)
        {
            hud.TouchesEnabled = false;
            hud.ShowCorner(false);
        }
        StartRoutine(HoleRoutine());
        UIAssistant.onScreenResize += OnScreenResize;
        ProcessReward();
    }

    /// <summary>Makes a tile for everything that the level has brought.</summary>
    public void AttachReward()
    {
        // Dropped even when the tiles are there already, so that each opening looks the counter up
        // anew.
        __moodCounter = null;
        if (_attached)
            return;
        _goldCount = (int)SessionAssistant.main.CurrentReward.GetInventory("gold").count;
        if (_goldCount > 0 && goldTile.Exists())
        {
            _goldLeft = _goldCount;
            var tile = AddTile(goldTile);
            _goldSourceIcon = tile.GetBelow<Image>();
            _goldSourceText = tile.GetBelow<Label>();
            _goldSourceText!.Text = _goldCount.ToString();
        }
        if (Mood.HasMoodReward)
        {
            _isMoodCompleted = false;
            if (MoodCounter is { } counter && moodTile.Exists())
            {
                if (Mood.IsFirstActivation)
                    counter.SetVisible(false);
                // Holds the counter one back until the star lands; CompleteMood ends this with
                // ResetDiff.
                counter.SubtractDiff(1);
                _moodSourceObject = AddTile(moodTile);
            }
        }
        if (MechanicsAssistant.main.quests.GetQuestItemReward()?.prefabUi is { } found)
        {
            _unlockedItem = AddTile(found).Get<QuestItemView>();
            _unlockedItem?.SetEnabledState();
        }
        SetLayout(true);
        _attached = true;
    }

    GameObject AddTile(GameObject template)
    {
        var tile = template.Copy(rewardContainer);
        tile.IsActive = true;
        return tile;
    }

    void SetLayout(bool enabled)
    {
        if (rewardContainer.Get<LineLayout>() is { } layout)
            layout.Enabled = enabled;
        if (enabled && rewardContainer.Get<Box>() is { } box)
            Layout.MarkForRebuild(box);
    }

    public void RemoveReward()
    {
        rewardContainer.DestroyChilds();
        _attached = false;
    }

    public void ProcessReward() => StartRoutine(RewardRoutine());

    IEnumerator HoleRoutine()
    {
        for (var t = 0f; t < 1; t += Clock.Delta)
        {
            PlaceAroundHer();
            yield return null;
        }
    }

    void PlaceAroundHer()
    {
        if (PlayerController.main is not { } heroine || Location.CameraOf(heroine.Object) is not { } camera)
            return;
        if (smoothHole.Exists())
            smoothHole.HoleTo(heroine.Object, camera);
        // The sign is put on the absolute value, so repeated calls don't flip the side: with X =
        // 300 and the heroine at .7 of the view it becomes -300 and stays there, and at .5 it is
        // 300 again.
        if (prizes.Exists())
            prizes.AnchoredPosition = prizes.AnchoredPosition with { X = MathF.Abs(prizes.AnchoredPosition.X) * (camera.ToViewport(heroine.Object.Position).X > .6f ? -1 : 1) };
    }

    public void OnScreenResize() => StartRoutine(PlaceLater());

    IEnumerator PlaceLater()
    {
        yield return null;
        yield return null;
        PlaceAroundHer();
    }

    IEnumerator RewardRoutine()
    {
        yield return Wait.Seconds(2);
        // Freezes the tiles: the mood tile is switched off later, and the others mustn't move up
        // while coins start from the gold tile.
        SetLayout(false);
        StartRoutine(GoldRoutine());
        StartRoutine(MoodRoutine());
        // Both routines must have raised the counter before this first looks, or the window goes
        // on to close with flights still under way.
        while (_rewardRoutine >= 1)
            yield return null;
        yield return Wait.Seconds(1);
        Close();
    }

    IEnumerator GoldRoutine()
    {
        _rewardRoutine++;
        var gold = _goldCount;
        if (gold >= 1)
        {
            // With 20 gold, 8 coins stand for 2 each, and the tile counts down 18, 16 and so on to
            // 6, then goes blank. With 5 gold there are 5 coins of 1, so part is at least 1.
            var split = Math.Min(MostCoins, gold);
            var part = gold / split;
            var flying = 0;
            for (var i = 1; i <= split; i++)
            {
                var coin = Content.GetItem<DropAnimation>("GoldDropOut")!;
                coin.Object.SetParent(Object, keepWorld: false);
                coin.Object.Position = _goldSourceIcon!.Object.Position;
                coin.SetDropTarget(goldTargetIcon!.Object);
                coin.onFlyFinished += () =>
                {
                    flying--;
                    AudioAssistant.main.Shot("CoinIntoCounter");
                    // A coin that leaves none in the air pays out all of _goldLeft, and with it
                    // what the division left over: of 20 gold, seven coins bring 14 and the last
                    // one 6.
                    ReleaseGold(flying > 0 ? part : _goldLeft, animate: true);
                };
                coin.StartFly();
                _dropAnimations.Add(coin);
                flying++;
                gold -= part;
                _goldSourceText!.Text = i == split ? "" : gold.ToString();
                if (i == split)
                    _goldSourceIcon.Enabled = false;
                yield return Wait.Seconds(.2f);
            }
            yield return Utils.WaitFor(() => flying == 0, 0);
        }
        _rewardRoutine--;
    }

    void ReleaseGold(int amount, bool animate)
    {
        // What the counter is given leaves _goldLeft at the same time, so OnDisable can release
        // just the rest.
        _goldLeft -= amount;
        if (amount > 0)
            DropTarget.InflateCounterFor("gold", amount, animate);
    }

    IEnumerator MoodRoutine()
    {
        // Leaves before raising _rewardRoutine, so nothing waits for a star that can't fly; a mood
        // reward that is due is then completed in OnDisable.
        if (!Mood.HasMoodReward || Mood.Level <= 0 || MoodCounter is not { } counter || !_moodSourceObject.Exists())
            yield break;
        _rewardRoutine++;
        _moodSourceObject.IsActive = false;
        var star = moodTile!.Copy(Object.Parent);
        star.IsActive = true;
        star.Position = _moodSourceObject.Position;
        var flight = star.Get<DropAnimation>()!;
        var flying = 1;
        flight.SetDropTarget(counter.Object);
        flight.onFlyFinished += () =>
        {
            flying--;
            CompleteMood();
            AudioAssistant.main.Shot("StarIntoCounter");
        };
        flight.StartFly();
        _dropAnimations.Add(flight);
        yield return Utils.WaitFor(() => flying == 0, 0);
        _rewardRoutine--;
    }

    void CompleteMood()
    {
        // Reached from the landing star or from OnDisable. The flag keeps OnDisable from doing it
        // again, and it is set even when there is no counter to update.
        _isMoodCompleted = true;
        if (MoodCounter is not { } counter)
            return;
        if (Mood.IsFirstActivation)
        {
            counter.SetVisible(true);
            Mood.ActivateTimer();
        }
        counter.ResetDiff();
    }

    public void OnSkipClick()
    {
        if (_skipping)
            return;
        _skipping = true;
        // Also stops RewardRoutine, whose own Close would otherwise advance the reward chain a
        // second time. What hasn't been paid out yet is left to OnDisable.
        StopRoutines();
        Close();
    }

    public void SkipRewarding() => Close();

    /// <summary>Lets the map go on; the page itself is closed from there.</summary>
    public void Close()
    {
        _unlockedItem.OrNone()?.Animate();
        Location.main?.AdvanceRewardChain();
    }

    /// <summary>
    /// Gold alone doesn't count: an inventory of only gold gives false, gold together with a
    /// booster gives true.
    /// </summary>
    public bool IsPresentExtraReward()
        => SessionAssistant.main.CurrentReward is { IsPresent: true } reward && reward.GetInventory().Keys.Any(static id => id != "gold");

    protected override void OnDisable()
    {
        // Comes before the check for quitting: the event is static and would go on holding this
        // component.
        UIAssistant.onScreenResize -= OnScreenResize;
        if (_isQuitting)
            return;
        RemoveReward();
        if (Mood.HasMoodReward && !_isMoodCompleted)
            CompleteMood();
        // The flights go first, so that none is left to land after the rest of the gold has been
        // released in one sum.
        foreach (var flight in _dropAnimations)
            flight.OrNone()?.Object.Destroy();
        _dropAnimations.Clear();
        ReleaseGold(_goldLeft, animate: true);
        LevelListUI.main?.ShowCorner(true);
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.WinPopupClosed);
    }

    protected override void OnQuit() => _isQuitting = true;
}
