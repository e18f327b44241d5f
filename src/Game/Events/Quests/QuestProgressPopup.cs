/*
 * Shows how much of a collection has been found. Show opens the page for an active CollectItems
 * quest and passes the quest along; OnEnable hands it to Refresh, which builds a view for each
 * piece and works out _completePercentage. That share, from nothing to 1, decides the button's
 * text, whether the page can be closed, how far the slider runs and where the button leads.
 */
namespace Lirra.Game;

/// <summary>What has been found for a quest, and the way to what is missing.</summary>
public sealed class QuestProgressPopup : Component
{
    public KelvoButton button = null!;
    public Image previewImage = null!;
    public GameObject? buttonArrow, buttonClose;
    public Slider progressSlider = null!;
    public Label progressText = null!, title = null!, buttonTextObject = null!;
    public GameObject questItemsGroup = null!;

    /// <summary>Keeps taps from the map while there is only one thing to do.</summary>
    public Image? _bgLock;

    TouchMe? _buttonGlitterEffect;

    /// <summary>Share of what was found.</summary>
    float _completePercentage;

    static Quests.QuestParameters? Shown => Windows.Arguments<Quests.QuestParameters>(PageType.QuestProgressPopup);

    /// <summary>For the collection that is under way; else nothing.</summary>
    public static void Show()
    {
        if (MechanicsAssistant.main.quests.GetActiveQuestParameters() is { type: Quests.QuestType.CollectItems } quest)
            Windows.Show(PageType.QuestProgressPopup, quest);
    }

    public static void Hide() => UIAssistant.main.Leave(PageType.QuestProgressPopup);

    protected override void OnCreate() => _buttonGlitterEffect = button.Get<TouchMe>();

    protected override void OnEnable()
    {
        _buttonGlitterEffect?.Enabled = false;
        // Emptied at once, because Refresh puts the new copies into the same group right
        // afterwards.
        questItemsGroup.DestroyChilds(immediate: true);
        if (Shown is { } quest)
            Refresh(quest);
        // Read after Refresh, which sets the share.
        _bgLock?.Enabled = _completePercentage == 1;
        buttonClose?.IsActive = _completePercentage != 1;
    }

    void Refresh(Quests.QuestParameters quest)
    {
        previewImage.Sprite = quest.questPreview;
        previewImage.Object.DestroyChilds(immediate: true);
        title.Text = quest.Title;
        title.PlayAnimation();
        var (found, count) = (ProfileAssistant.main.local_profile.GetQuestData(quest.Guid).progress, quest.questItems.Count);
        for (var i = 0; i < count; i++)
        {
            var view = quest.questItems[i].prefabUi?.Copy(questItemsGroup).Get<QuestItemView>();
            view?.ShowWithAnimation(0.4f + i * 0.1f);
            // Progress is a count, and pieces are found in the order of the list: with 2 of 5,
            // views 0 and 1 are bright and 2 to 4 are not.
            if (i < found)
            {
                view?.SetEnabledState();
                view?.AddMark(previewImage.Object, i);
            }
            else
                view?.SetDisabledState();
        }
        progressText.Text = $"{found}/{count}";
        // 3 of 4 gives 0.75. An empty collection counts as done, which also avoids dividing by
        // zero. Equal numbers divide to exactly 1, so the comparisons with 1 hold.
        _completePercentage = count > 0 ? (float)found / count : 1;
        var isDone = _completePercentage == 1;
        buttonTextObject.Text = (isDone ? quest.itemsDoneBtnTxt : quest.itemsInProgressBtnTxt).GetLocalizedString();
        _buttonGlitterEffect?.Enabled = isDone;
        progressSlider.FillBox?.Object.IsActive = _completePercentage != 0;
        progressSlider.Share = 0;
        if (_completePercentage != 0)
            StartRoutine(ProgressRoutine());
    }

    IEnumerator ProgressRoutine()
    {
        yield return Wait.Seconds(0.5f);
        while (progressSlider.Share < _completePercentage)
        {
            // The speed grows with the goal, so the bar takes about a second for any share:
            // towards 0.4 it moves 0.4 a second. Min keeps the last step from passing the goal.
            progressSlider.Share = MathF.Min(_completePercentage, progressSlider.Share + Clock.Delta * _completePercentage);
            yield return null;
        }
        AudioAssistant.main.Shot(_completePercentage == 1 ? "QuestDone" : "QuestFits");
    }

    public void OnTargetButtonClicked()
    {
        // A finished collection only closes the page; an unfinished one also leads to the target.
        if (_completePercentage != 1)
            MechanicsAssistant.main.quests.FollowToTarget();
        Hide();
    }
}
