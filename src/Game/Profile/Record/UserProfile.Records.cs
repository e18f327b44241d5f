/*
 * Holds the records that make up a profile's state: items, levels, quests, races, safes, messages
 * and so on. Each record names its saved fields in ISaved.Describe, and a field left out there
 * lasts only as long as the object. Plain fields go in by ref so that the call can assign them as
 * well as read them, while a ProtectedLong is a readonly object and is passed as it is.
 * UserProfile finds items, levels, locations and named values through dictionaries and other
 * records by searching its lists, so an id must stay the one under which its record was entered.
 */
namespace Lirra.Game;

// The records inside a profile. Features read and change them in place.
public sealed partial class UserProfile
{
    /// <summary>
    /// One item of the player. Only name and count are saved: IsTimer and MaxValue are set again
    /// from the InventoryObject definition on load or in GetInventory, while Sink starts at 0 with
    /// each new object. Writing Count directly skips the cap, the Sink and the listeners, which
    /// belong to the profile's indexer.
    /// </summary>
    public sealed class InventoryItemData : ISaved
    {
        string name = "";
        readonly ProtectedLong count = new();
        readonly ProtectedLong _prev = new();

        public string Name { get => name; set => name = value; }
        public long Count { get => count.Value; set => count.Value = value; }

        /// <summary>The count is a remaining time in ticks.</summary>
        public bool IsTimer { get; set; }

        /// <summary>Cap of the count; 0 = none.</summary>
        public int MaxValue { get; set; }

        /// <summary>How much was spent since the level session last reset it.</summary>
        public long Sink { get; set; }

        /// <summary>
        /// The count before the last change: the profile's indexer copies Count here just before it
        /// writes the new one, so the difference of the two is what was gained or lost, after the
        /// cap.
        /// </summary>
        public long PrevCount { get => _prev.Value; set => _prev.Value = value; }

        /// <summary>
        /// A timer's count is in ticks of 100 ns, so 900,000,000 shows as 00:01:30; another item
        /// shows its plain number.
        /// </summary>
        public string GetStringValue() => IsTimer ? new TimeSpan(Count).ToString(@"hh\:mm\:ss") : Count.ToString();

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("name", ref name);
            // For a timer this number is a remaining time only in the live record.
            // SaveSerializedFields writes a copy that holds the end time instead, and loading
            // turns it back.
            fields.Value("count", count);
        }
    }

    /// <summary>
    /// Progress on one level. The same object stands in the live dictionary and, after a save, in
    /// the saved list, so changes made in place need no copying back.
    /// </summary>
    public sealed class LevelItemData : ISaved
    {
        /// <summary>
        /// The values are combined bit by bit, so a new flag needs a free power of two, the next
        /// being 2. The number is part of the saved state and must keep its meaning.
        /// </summary>
        [System.Flags]
        public enum Flags
        {
            None = 0,
            BoosterPrompted = 1,
        }

        public string levelId = "";
        public int score;
        public bool rewarded;
        public int wins;
        public int loses;
        public int attemptsCount;
        /// <summary>
        /// Starts at -1, so a level that nobody has graded can be told from one with grade 0.
        /// </summary>
        public int grade = -1;
        public int ads;
        public int movesAds;
        public long timeSpentAll;
        public Flags flags;
        public int boughtMoves;

        public void SetFlag(Flags flag) => flags |= flag;
        /// <summary>
        /// Clears only the given bits: 1 &amp; ~1 gives 0, and removing a flag that isn't set
        /// changes nothing.
        /// </summary>
        public void RemoveFlag(Flags flag) => flags &= ~flag;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("levelId", ref levelId);
            fields.Value("score", ref score);
            fields.Value("rewarded", ref rewarded);
            fields.Value("wins", ref wins);
            fields.Value("loses", ref loses);
            fields.Value("attemptsCount", ref attemptsCount);
            fields.Value("grade", ref grade);
            fields.Value("ads", ref ads);
            fields.Value("movesAds", ref movesAds);
            fields.Value("timeSpentAll", ref timeSpentAll);
            fields.Value("flags", ref flags);
            fields.Value("boughtMoves", ref boughtMoves);
        }
    }

    public sealed class LocationItemData : ISaved
    {
        public string name = "";
        public bool opened;

        /// <summary>Ids of the location's cutscenes that were watched.</summary>
        public List<string> playables = [];

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("name", ref name);
            fields.Value("opened", ref opened);
            fields.List("playables", ref playables);
        }
    }

    /// <summary>
    /// Progress of one quest. GetQuestData searches the list by questId and adds a record when
    /// there is none, so merely asking for a quest makes it part of the next save.
    /// </summary>
    public sealed class QuestItemData : ISaved
    {
        public string questId = "";
        public Quests.QuestState state;
        public int progress;
        public bool needsPresentation;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("questId", ref questId);
            fields.Value("state", ref state);
            fields.Value("progress", ref progress);
            fields.Value("needsPresentation", ref needsPresentation);
        }
    }

    public sealed class ActivityData : ISaved
    {
        public string id = "";
        public ActivityState state;
        public long duration;
        public long activated;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("id", ref id);
            fields.Value("state", ref state);
            fields.Value("duration", ref duration);
            fields.Value("activated", ref activated);
        }
    }

    public sealed class GameEventData : ISaved
    {
        /// <summary>
        /// The id of the event, as given to GetGameEventData. It has nothing to do with the
        /// profile's own guid, which changes with every save.
        /// </summary>
        public string guid = "";

        /// <summary>-1 = not started.</summary>
        public int stage = -1;
        public int progress;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("guid", ref guid);
            fields.Value("stage", ref stage);
            fields.Value("progress", ref progress);
        }
    }

    public sealed class EpisodeRaceData : ISaved
    {
        public string raceId = "";
        public EpisodeRaces.RaceState state;

        /// <summary>The player first, then the opponents.</summary>
        public List<RaceParticipantData> participantsData = [];

        /// <summary>
        /// Throws on an empty list, as a race just made by GetEpisodeRaceData has: ask
        /// HasParticipants first.
        /// </summary>
        public RaceParticipantData PlayerData => participantsData[0];
        /// <summary>
        /// A new list on every call, so adding to it or removing from it doesn't change the race,
        /// though the records in it are the race's own. Of four participants it holds those at 1, 2
        /// and 3; with the player alone it is empty, and without participants it throws.
        /// </summary>
        public List<RaceParticipantData> OpponentsData => participantsData[1..];
        public bool HasParticipants => participantsData.Count > 0;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("raceId", ref raceId);
            fields.Value("state", ref state);
            fields.List("participantsData", ref participantsData);
        }
    }

    public sealed class RaceParticipantData : ISaved
    {
        public string id = "";
        public EpisodeRaces.ParticipantType participantType;
        public List<long> timeData = [];

        /// <summary>
        /// The constructor with arguments takes away the implicit one. This one keeps the record
        /// creatable without values, to be filled through Describe afterwards.
        /// </summary>
        public RaceParticipantData() { }
        public RaceParticipantData(string id, EpisodeRaces.ParticipantType participantType) => (this.id, this.participantType) = (id, participantType);

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("id", ref id);
            fields.Value("participantType", ref participantType);
            fields.List("timeData", ref timeData);
        }
    }

    /// <summary>
    /// One safe, found by its type instead of an id: GetSafeData returns the first record of that
    /// type, so a second one of the same type would never be reached.
    /// </summary>
    public sealed class SafeData : ISaved
    {
        public sealed class SafeItem : ISaved
        {
            public string id = "";
            public long count;

            void ISaved.Describe(SavedFields fields)
            {
                fields.Value("id", ref id);
                fields.Value("count", ref count);
            }
        }

        public SafeType type;
        public Safe.State state;
        public int lvlIdx;
        public List<SafeItem> content = [];

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("type", ref type);
            fields.Value("state", ref state);
            fields.Value("lvlIdx", ref lvlIdx);
            fields.List("content", ref content);
        }
    }

    public sealed class GrowableData : ISaved
    {
        public string slotId = "";

        /// <summary>Game clock ticks at which it is grown.</summary>
        public readonly ProtectedLong finishAt = new();
        /// <summary>
        /// Goes into DescribeGarden together with slotId, so changing it makes the garden count as
        /// different; changing finishAt doesn't.
        /// </summary>
        public int state;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("slotId", ref slotId);
            fields.Value("finishAt", finishAt);
            fields.Value("state", ref state);
        }
    }

    public sealed class PlayerData : ISaved
    {
        public List<WearData> wear = [];

        void ISaved.Describe(SavedFields fields) => fields.List("wear", ref wear);
    }

    public sealed class WearData : ISaved
    {
        public string itemId = "";

        void ISaved.Describe(SavedFields fields) => fields.Value("itemId", ref itemId);
    }

    /// <summary>
    /// A message with its gifts. These reuse NodeLong as a pair: name is the item id, value the
    /// count.
    /// </summary>
    public sealed class MessageData : ISaved
    {
        public string id = "";
        public string message = "";

        /// <summary>The message's gifts: item ids with counts.</summary>
        public List<NodeLong> inventory = [];
        public bool done;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("id", ref id);
            fields.Value("message", ref message);
            fields.List("inventory", ref inventory);
            fields.Value("done", ref done);
        }
    }

    /// <summary>
    /// The player's part in one test. GetABTestingData hands out the list itself, so records that a
    /// caller adds or removes there are added to or removed from the saved state.
    /// </summary>
    public sealed class ABTestData : ISaved
    {
        public string testId = "";
        public string variantId = "";
        public bool started;
        public bool sended;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("testId", ref testId);
            fields.Value("variantId", ref variantId);
            fields.Value("started", ref started);
            fields.Value("sended", ref sended);
        }
    }

    public sealed class SecretData : ISaved
    {
        public string id = "";
        /// <summary>
        /// Only found secrets are named in DescribeGarden; whether the reward was given makes no
        /// difference there.
        /// </summary>
        public bool found;
        public bool rewarded;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("id", ref id);
            fields.Value("found", ref found);
            fields.Value("rewarded", ref rewarded);
        }
    }

    /// <summary>
    /// A single record instead of a list entry: the profile passes the object itself to
    /// fields.Record, without ref, so it is filled in place and not replaced.
    /// </summary>
    public sealed class AppUpdatesData : ISaved
    {
        public string ver = "";
        public List<string> devices = [];
        public bool rewarded;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("ver", ref ver);
            fields.List("devices", ref devices);
            fields.Value("rewarded", ref rewarded);
        }
    }

    public sealed class SpinWheelData : ISaved
    {
        public int seed;

        /// <summary>The won sector + 1; 0 = none.</summary>
        public int collectIdx;
        public long nextSpin;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("seed", ref seed);
            fields.Value("collectIdx", ref collectIdx);
            fields.Value("nextSpin", ref nextSpin);
        }
    }

    /// <summary>For which level the item "bonus_moves" is meant.</summary>
    public sealed class BonusMovesData : ISaved
    {
        public const string INV_ID = "bonus_moves";

        /// <summary>-1 = for none.</summary>
        public long levelNumber;

        /// <summary>
        /// Not stored here: the number is the count of the item INV_ID and is saved with the
        /// inventory. It goes through the indexer of the current local_profile, so setting it keeps
        /// it at 0 or above, applies the item's cap and tells the listeners.
        /// </summary>
        public long MovesCount
        {
            get => ProfileAssistant.main.local_profile[INV_ID];
            set => ProfileAssistant.main.local_profile[INV_ID] = value;
        }

        void ISaved.Describe(SavedFields fields) => fields.Value("levelNumber", ref levelNumber);
    }

    /// <summary>
    /// A named number. For the profile's named values these pairs are only the saved form: the live
    /// ones are in a dictionary, and the pairs are made anew at each save, so changing a pair after
    /// loading has no effect on them.
    /// </summary>
    public sealed class NodeLong : ISaved
    {
        public string name = "";
        public long value;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("name", ref name);
            fields.Value("value", ref value);
        }
    }

    public sealed class NodeString : ISaved
    {
        public string name = "";
        public string value = "";

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("name", ref name);
            fields.Value("value", ref value);
        }
    }

    public sealed class NodeDouble : ISaved
    {
        public string name = "";
        public double value;

        void ISaved.Describe(SavedFields fields)
        {
            fields.Value("name", ref name);
            fields.Value("value", ref value);
        }
    }
}
