namespace Lirra.Game;

// What can be said, by whom, and when.
public sealed partial class Dialogues
{
    public enum DialogueEvent
    {
        Idle = 0,
        Tapped = 1,
        LostAllLifes = 2,
        GotInventoryItem = 3,
        PurchasedLot = 4,
        CustsceneFinished = 5,
        LevelComplete = 6,
        LevelFailed = 7,

        /// <summary>A script wanted it.</summary>
        Other = -1,
    }

    [Flags]
    public enum DialogueCondition
    {
        None = 0,
        WinStreak = 1,
        LoseStreak = 2,
        LevelSpan = 4,
        Location = 8,
        CharactersTalking = 16,
        LevelComplete = 32,
        HasInventoryItem = 64,
    }

    public sealed class DialogueParameters : IHaveWeight
    {
        [Authored] string _guid = "";

        [Authored] public float Weight { get; set; } = 1;

        /// <summary>Its bubbles stay whole where the talker stands at the edge of the screen or is left behind.</summary>
        public bool keepQuotesInViewport = true;

        /// <summary>What can start it, each with its own conditions.</summary>
        public List<DialogueEventParameters> dialogueEventsSettings = [];

        /// <summary>Ids of characters.</summary>
        public List<string> participants = [];

        public List<QuoteInfo> quotes = [];

        public string Guid => _guid != "" ? _guid : _guid = System.Guid.NewGuid().ToString();
    }

    public sealed class QuoteInfo
    {
        public string talkerId = "";
        public LocalizedString quoteText;

        /// <summary>One of them is played.</summary>
        public List<string> talkingAnimations = [];

        public List<ListenAction> listenActions = [];
    }

    public sealed class ListenAction
    {
        [Flags]
        public enum ActionType { None = 0, PlayAnimation = 1 }

        public string listenerId = "";
        public ActionType actionType;
        public List<string> animations = [];
    }

    public sealed class DialogueEventParameters
    {
        public DialogueEvent dialogueEvent;

        /// <summary>Names that the event has to tell; which list counts depends on the event.</summary>
        public List<string> tappedObjects = [], cutsceneNames = [], boosterIds = [];

        public DialogueConditions eventConditions = new();

        internal List<string> NamesFor(DialogueEvent told) => told switch
        {
            DialogueEvent.Tapped => tappedObjects,
            DialogueEvent.GotInventoryItem => boosterIds,
            DialogueEvent.CustsceneFinished => cutsceneNames,
            _ => [],
        };
    }

    public sealed class DialogueConditions
    {
        /// <summary>Which of the following count.</summary>
        public DialogueCondition conditions;

        public List<LevelSpan> levels = [];
        public List<string> locations = [];
        public int levelNumber;
        public bool notComplete, strictMatch;

        /// <summary>At most so many in a row.</summary>
        public int winStreak, loseStreak;

        public List<TalkingCondition> charactersTalking = [];
        public List<HasItemCondition> hasItemConditions = [];
    }

    /// <summary>Both ends belong to it.</summary>
    public struct LevelSpan
    {
        public int levelFrom, levelUpTo;
        public bool not;
    }

    public sealed class TalkingCondition
    {
        public string characterId = "";
        public bool not;
    }

    public struct HasItemCondition
    {
        public string item;
        public bool not;
    }
}
