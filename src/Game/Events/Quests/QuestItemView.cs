namespace Lirra.Game;

/// <summary>One of the things that a quest needs: bright when it was found.</summary>
public sealed class QuestItemView : Component
{
    const string SHOW_ANIMATION = "PumpShow", HIDE_ANIMATION = "RewardHide";

    /// <summary>What its counter takes.</summary>
    const string s_dropName = "QuestItem";

    /// <summary>The first of a collection was found: there is no counter to fly to yet.</summary>
    static bool s_isFirstItem;

    public Image image = null!;

    /// <summary>The light behind it.</summary>
    public GameObject? VFX;

    public Sprite? enabledSprite, disabledSprite;

    /// <summary>What the quest's picture gets once it is found, and where, from the picture's middle.</summary>
    public Sprite? mark;
    public Vector2 markPlace;

    static Quests Quests => MechanicsAssistant.main.quests;

    public static void OnFirstItemReceived() => s_isFirstItem = true;
    public bool IsFirstItemInACollection() => s_isFirstItem;
    public bool IsLastItemInACollection() => Quests.GetActiveQuestParameters() is { } quest && Quests.GetActiveQuestProgress() == quest.questItems.Count;

    protected override void OnDisable() => Object.Destroy();

    public void SetEnabledState() => Show(isFound: true);
    public void SetDisabledState() => Show(isFound: false);

    void Show(bool isFound)
    {
        image.Sprite = isFound ? enabledSprite : disabledSprite;
        VFX?.IsActive = isFound;
    }

    public void AddMark(GameObject picture)
    {
        if (mark == null)
            return;
        var view = Assets.Copy("QuestMark", picture);
        view.Get<Image>()!.Sprite = mark;
        view.Box!.AnchoredPosition = markPlace;
    }

    public void ShowWithAnimation(float delay) => StartRoutine(ShowRoutine(delay));

    IEnumerator ShowRoutine(float delay)
    {
        var clips = Get<ClipPlayer>()!;
        clips.Sample(SHOW_ANIMATION, 0);
        yield return Wait.Seconds(delay);
        clips.Play(SHOW_ANIMATION);
    }

    /// <summary>Leaves its window: flies to the quest's counter, or is gone.</summary>
    public new void Animate()
    {
        Object.SetParent(this.Surface());
        Object.MoveToFront();
        var clips = Get<ClipPlayer>()!;
        if (IsFirstItemInACollection() || IsLastItemInACollection() || DropTarget.FindDropTarget(s_dropName) is not { } target)
        {
            s_isFirstItem = false;
            clips.Play(HIDE_ANIMATION);
            Object.Destroy(clips.Length(HIDE_ANIMATION));
            return;
        }
        var flight = Get<DropAnimation>()!;
        flight.SetDropTarget(target);
        flight.onFlyFinished += () =>
        {
            target.OrNone()?.PlayAnimation();
            Object.Destroy(1);
        };
        flight.StartFly();
    }
}
