namespace Lirra.Game;

/// <summary>A plant: the sprout, and the flower that it becomes.</summary>
public sealed class GrowableProductView : Component
{
    public SkeletonGraphic skeletonSprout = null!, skeletonFlower = null!;

    /// <summary>Shines while it waits to be touched.</summary>
    public GameObject? readyFX;

    public string sproutBornAnimation = "", sproutIdleAnimation = "", sproutReadyAnimation = "", sproutDecayAnimation = "";

    /// <summary>The stem shoots up, the bud opens, the flower sways.</summary>
    public string flowerGrowAnimation = "", flowerOpenAnimation = "", flowerIdleAnimation = "";

    /// <summary>Seconds from the bed to the stage, and back.</summary>
    const float Way = 0.5f;

    bool isAway;

    public void SetFlowerVisible(bool visible) => (skeletonFlower.Object.IsActive, skeletonSprout.Object.IsActive) = (visible, !visible);

    /// <param name="isInTransition">it has just come to be so</param>
    public void SetGrowState(GrowState state, bool isInTransition)
    {
        readyFX?.IsActive = state == GrowState.Ready;
        switch (state)
        {
            case GrowState.Idle:
                (skeletonFlower.Object.IsActive, skeletonSprout.Object.IsActive) = (false, false);
                break;
            case GrowState.Start when isInTransition:
                SetFlowerVisible(false);
                SpineUtils.Play(skeletonSprout, sproutBornAnimation, isLoop: false);
                SpineUtils.Next(skeletonSprout, sproutIdleAnimation, isLoop: true);
                break;
            case GrowState.Start or GrowState.Active or GrowState.Ready:
                SetFlowerVisible(false);
                // What is being born goes on with it.
                if (!SpineUtils.IsPlaying(skeletonSprout, sproutBornAnimation))
                    SpineUtils.Play(skeletonSprout, state == GrowState.Ready ? sproutReadyAnimation : sproutIdleAnimation, isLoop: true);
                break;
            case GrowState.Complete when !isInTransition:
                SetFlowerVisible(true);
                SpineUtils.Play(skeletonFlower, flowerIdleAnimation, isLoop: true);
                break;
        }
    }

    public void StartGrowAnimation(Action onComplete) => StartRoutine(FlowerGrowRoutine(onComplete));

    /// <summary>The sprout bows, the flower opens before all eyes and goes back into its bed when it has been admired.</summary>
    public IEnumerator FlowerGrowRoutine(Action onComplete)
    {
        readyFX?.IsActive = false;
        UIAssistant.main.ShowPage(PageType.GrowableCompletePopup);
        var stage = UIAssistant.main.GetPanel(PageType.GrowableCompletePopup)!.GetBelow<GrowableCompletePopup>(inactive: true)!;
        var hasBowed = false;
        SpineUtils.Play(skeletonSprout, sproutDecayAnimation, isLoop: false, news =>
        {
            hasBowed |= news is { type: SpineEventType.Event, e.Name: "event" } or { type: SpineEventType.Complete };
            if (news.type == SpineEventType.Complete)
                skeletonSprout.Object.IsActive = false;
        });
        while (!hasBowed)
            yield return null;

        var (flower, bed) = (skeletonFlower.Object, skeletonFlower.Object.Parent!);
        isAway = true;
        flower.SetParent(stage.place, keepWorld: true);
        flower.IsActive = true;
        var isOpen = false;
        SpineUtils.Play(skeletonFlower, flowerGrowAnimation, isLoop: false);
        AudioAssistant.main?.Shot("PlantBlooms");
        SpineUtils.Next(skeletonFlower, flowerOpenAnimation, isLoop: false, news => isOpen |= news.type == SpineEventType.Complete);
        SpineUtils.Next(skeletonFlower, flowerIdleAnimation, isLoop: true);
        Tween.MoveLocal(flower, Vector3.Zero, Way);
        Tween.Scale(flower, 1, Way);
        while (!isOpen)
            yield return null;

        var isAdmired = false;
        stage.ShowSkipButton();
        stage.onClickListener = () => isAdmired = true;
        while (!isAdmired)
            yield return null;
        stage.onClickListener = static () => { };
        UIAssistant.main.ShowPreviousPage();
        onComplete();
        yield return GoHome(flower, bed);
    }

    /// <summary>In front of the stage, which goes meanwhile, but with the garden's window when that goes or turns. Its bed would cut it off on the way.</summary>
    IEnumerator GoHome(GameObject flower, GameObject bed)
    {
        flower.SetParent(bed.GetAbove<CPanel>()!.Object, keepWorld: true);
        flower.Add<Canvas>().Order = 1;
        foreach (var words in flower.GetAllBelow<ClipPlayer>())
            words.Play("FlowerIsKnown");
        var (from, size) = (bed.ToLocal(flower.Position), flower.WorldScale.X / bed.WorldScale.X);
        yield return Tween.Value(flower, 1, 0, Way, left =>
        {
            flower.Position = bed.ToWorldPoint(from * left);
            flower.WorldScale = bed.WorldScale * (1 + (size - 1) * left);
        }).Wait();
        flower.Get<Canvas>()!.Destroy();
        flower.SetParent(bed, keepWorld: true);
        isAway = false;
    }

    /// <summary>Whatever ended the page: no flower is left hanging in the air. The next time all beds are made anew.</summary>
    protected override void OnDisable()
    {
        if (isAway && skeletonFlower.Exists())
            skeletonFlower.Object.Destroy();
    }
}
