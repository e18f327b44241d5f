/*
 * Defines the shape of a report record: the outer `AWSEvent` tells of device, player and level,
 * and its `data` holds one of the `IBaseData` classes for what happened. `CreateEvent` fills the
 * outer part, and `PutRecord` writes the whole as JSON through `RecordFormat`. The values are
 * fields, which the serializer skips unless `IncludeFields` is set, and with no naming policy a
 * field's name is its key in the report. A new data class needs its own `JsonSerializable` line,
 * or writing it throws.
 */
using System.Text.Json.Serialization;

namespace Lirra.Game;

public sealed partial class Analytics
{
    /// <summary>One thing that happened. The names are those of the report.</summary>
    public sealed class AWSEvent
    {
        public sealed class User
        {
            public string user_id = "";
        }

        public string app_version = "";
        /// <summary>
        /// Declared as `object` so that the serializer goes by the runtime type; declared as
        /// `IBaseData`, only `category` would be written.
        /// </summary>
        public object? data;

        /// <summary>Installed from a store.</summary>
        public bool is_production;

        public string locale = "";
        public long session_id;

        /// <summary>Seconds since 1970.</summary>
        public long timestamp;

        public User? user;
        public string operating_system = "", battery_status = "";

        /// <summary>Percent; -1 when the device doesn't tell.</summary>
        public int battery_level;

        public string device_model = "", device_type = "", device_id = "", platform_id = "";

        /// <summary>Dollars.</summary>
        public float total_spent;

        public int level_id;
        public string level_name = "";
        public int level_version;
        public string loc_id = "";
        public string[] tests = [];

        /// <summary>
        /// Shallow: `user`, `tests` and `data` are shared with the source, so a copy must be given
        /// new objects, as `CreateEvent` does, rather than have the old ones changed.
        /// </summary>
        internal AWSEvent Copy() => (AWSEvent)MemberwiseClone();

        public abstract class IBaseData(string category)
        {
            /// <summary>
            /// Set through the constructor, so each subclass fixes its own value. Both level
            /// classes give "level"; their `type` tells start from finish.
            /// </summary>
            public string category = category;
        }

        /// <summary>
        /// Text, whole numbers and fractions have a class each, so that a number stays a number in
        /// the JSON instead of becoming text.
        /// </summary>
        public sealed class DesignStringData() : IBaseData("design")
        {
            public string event_id = "", value = "", ui = "";
        }

        public sealed class DesignLongData() : IBaseData("design")
        {
            public string event_id = "";
            public long value;
            public string ui = "";
        }

        public sealed class DesignFloatData() : IBaseData("design")
        {
            public string event_id = "";
            public float value;
            public string ui = "";
        }

        public sealed class ResourceData() : IBaseData("resource")
        {
            /// <summary>"source" or "sink".</summary>
            public string flow_type = "";

            /// <summary>
            /// Holds the id of the item gained or spent; `item_type` and `item_id` take
            /// `sourceType` and `sourceData`, so they tell of the other side of the exchange.
            /// </summary>
            public string currency = "";
            public long amount;
            public string item_type = "", item_id = "";
        }

        public sealed class BusinessData() : IBaseData("business")
        {
            public string currency = "";
            /// <summary>
            /// `amount` is in `currency`, `usd_amount` is the price from the `IAP`. Without a store
            /// product both are that price and `currency` is "USD".
            /// </summary>
            public float amount, usd_amount;
            public string item_type = "", item_id = "", cart_type = "", receipt = "";
            public int index;
            public Inventory? inventory;
        }

        public sealed class LevelStartData() : IBaseData("level")
        {
            public string type = "start";
            public Inventory? inventory;
            /// <summary>
            /// Read from the booster bag when `StartLevelEvent` runs, so boosters put there later
            /// don't show.
            /// </summary>
            public bool is_used_bomb, is_used_doublepetard, is_used_colorbomb;
            public int moves;
        }

        /// <summary>The story of one played level, filled while it is played.</summary>
        public sealed class LevelFinishData() : IBaseData("level")
        {
            public string type = "finish";

            /// <summary>Seconds: of all attempts, and of this one.</summary>
            public long time_spent_all, time_spent;

            /// <summary>At the end.</summary>
            public Inventory? inventory;

            public int gold_spent, gold_gained, cheshires_spent;
            public int win_moves, added_moves;

            /// <summary>"won", "lost" or "exit".</summary>
            public string? status;

            public bool is_skip_burn;
            public int sessions, reshuffles, wrong_moves;
            public int activated_crossbomb, activated_bomb, activated_colorbomb, activated_petard;
            public int combo_crossbomb, combo_bomb, combo_colorbomb, combo_petard;
            public int combo_colorbomb_crossbomb, combo_colorbomb_bomb, combo_colorbomb_petard;
            public int combo_crossbomb_bomb, combo_petard_crossbomb, combo_petard_bomb;
        }

        /// <summary>What the player has.</summary>
        public sealed class Inventory
        {
            public long cur_gold;
            public bool is_unlim_life, is_unlim_bomb, is_unlim_doublepetard, is_unlim_colorbomb;
            /// <summary>
            /// Narrowed from the profile's counts; `cur_doublepetard` is stored there as
            /// "doublebird".
            /// </summary>
            public int cur_life, cur_cheshire, cur_bomb, cur_doublepetard, cur_colorbomb;
            public int cur_mood;

            /// <summary>Stage of the dress-up event; -1 without one.</summary>
            public int cur_event_rabbit;
        }
    }

    [JsonSourceGenerationOptions(IncludeFields = true)]
    [JsonSerializable(typeof(AWSEvent))]
    [JsonSerializable(typeof(AWSEvent.DesignStringData))]
    [JsonSerializable(typeof(AWSEvent.DesignLongData))]
    [JsonSerializable(typeof(AWSEvent.DesignFloatData))]
    [JsonSerializable(typeof(AWSEvent.ResourceData))]
    [JsonSerializable(typeof(AWSEvent.BusinessData))]
    [JsonSerializable(typeof(AWSEvent.LevelStartData))]
    [JsonSerializable(typeof(AWSEvent.LevelFinishData))]
    sealed partial class RecordFormat : JsonSerializerContext;
}
