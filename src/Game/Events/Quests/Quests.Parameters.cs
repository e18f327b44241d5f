namespace Lirra.Game;

// What an author says of a quest, in the settings of its place.
public sealed partial class Quests
{
    public enum QuestState
    {
        Idle = 0,
        Active = 1,

        /// <summary>Done and paid.</summary>
        Complete = 2,

        /// <summary>Done; its reward waits.</summary>
        Reward = 3,
    }

    public enum QuestType { Simple = 0, CollectItems = 1 }

    /// <summary>When the map's queue looks after a quest.</summary>
    public enum ProcessType { BeforeCutscene = 0, AfterCutscene = 1 }

    public enum ToTargetType { None = 0, CameraToTarget = 1 }

    public sealed class QuestParameters
    {
        public string guid = "";
        public LocalizedString title;
        public QuestType type;
        public ProcessType processType;
        public Condition startCondition = new(), completeCondition = new();
        public Sprite? questPreview;

        /// <summary>What has to be found, in this order.</summary>
        public List<QuestItem> questItems = [];

        public LocalizedString itemsDoneBtnTxt, itemsInProgressBtnTxt;

        /// <summary>Where the player is led; the first whose condition holds.</summary>
        public List<ToTarget> toTargetsList = [];

        public SharedReward reward = new() { rewardTitleType = RewardPopup.Title.QuestComplete };

        /// <summary>Names it in the player's profile.</summary>
        public string Guid => guid != "" ? guid : guid = System.Guid.NewGuid().ToString();

        public string Title => title.GetLocalizedString();
    }

    public sealed class QuestItem
    {
        /// <summary>The template with its <see cref="QuestItemView"/>.</summary>
        public GameObject? prefabUi;

        /// <summary>It counts as found while this holds.</summary>
        public Condition condition = new();
    }

    public sealed class ToTarget
    {
        public ToTargetType type;

        /// <summary>Name of an object on the map.</summary>
        public string parameter = "";

        /// <summary>Where the arrow stands.</summary>
        public Side direction = Side.Top;

        public Condition condition = new();
    }

    public sealed class QuestEntity(QuestParameters parameters, QuestState state)
    {
        public readonly QuestParameters parameters = parameters;
        public QuestState state = state;
    }
}
