namespace Lirra.Game;

/// <summary>One of the things that a quest needs: bright when it was found.</summary>
public sealed class QuestItemView : Component
{
    const string SHOW_ANIMATION = "PumpShow", HIDE_ANIMATION = "RewardHide";

    /// <summary>What its counter takes.</summary>
    const string s_dropName = "QuestItem";

    /// <summary>The first of a collection was found: there is no counter to fly to yet.</summary>
    static bool s_isFirstItem;

    static QuestItemView? s_flying;

    public Image image = null!;

    /// <summary>The light behind it.</summary>
    public GameObject? VFX;

    public Sprite? enabledSprite, disabledSprite;

    /// <summary>What the quest's picture gets once it is found, and how wide.</summary>
    public Sprite? mark;
    public float markSize = 64;

    /// <summary>Where: for each piece of the collection, or for this one alone.</summary>
    public List<Mark> marks = [];

    public sealed class Mark
    {
        /// <summary>The middle as the picture is drawn, y down.</summary>
        public Vector2 place;

        /// <summary>Degrees clockwise.</summary>
        public float turn;
    }

    static Quests Quests => MechanicsAssistant.main.quests;

    /// <summary>One is on its way to the quest's counter, in front of every window.</summary>
    public static bool IsAnyFlying => s_flying.Exists();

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

    /// <param name="index">of the piece in its collection</param>
    public void AddMark(GameObject picture, int index)
    {
        if (mark == null || marks.Count == 0)
            return;
        var (place, size) = (marks[Math.Min(index, marks.Count - 1)], picture.Box!.Size);
        var view = Assets.Copy("QuestMark", picture);
        view.Get<Image>()!.Sprite = mark;
        view.Box!.SizeDelta = new(markSize);
        view.Box.AnchoredPosition = new(place.place.X - size.X / 2, size.Y / 2 - place.place.Y);
        view.Angle = -place.turn;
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
            s_flying = null;
            target.OrNone()?.PlayAnimation();
            Object.Destroy(1);
        };
        s_flying = this;
        flight.StartFly();
    }
}
