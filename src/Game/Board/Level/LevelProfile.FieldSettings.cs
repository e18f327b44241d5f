namespace Lirra.Game;

public sealed partial class LevelProfile
{
    /// <summary>One whole board: its size and place, every slot, what is generated on it, and its groups of slots.</summary>
    public sealed partial class FieldSettings
    {
        public int colorCount = 6;
        public int width = 9;
        public int height = 9;

        /// <summary>The part that is seen at once; smaller than the field it makes a panorama.</summary>
        public int viewport_width = 9;
        public int viewport_height = 9;

        /// <summary>The side that the view of a panorama moves towards, starting opposite; <c>None</c> follows the anchors.</summary>
        public FieldSide camera_origin;

        /// <summary>A position without a setting is a hole. The order is the order in which slots are served.</summary>
        public List<SlotSettings> slots = [];

        public List<Anchor> anchors = [];
        public List<DifficultySetting> difficultySettings = [];
        public List<ObjectWithRules> generatedChips = [];
        public List<ObjectWithRules> generatedWears = [];
        public List<LimitsItem> simpleLimits = [];
        public List<LimitsItem> complexLimits = [];
        public List<SurpiseHatRule> allHatsRules = [];
        public ForcedGeneration forcedGeneration = new();
        public OrderGenerationItems generatedChipsInOrder = new();
        public OrderGenerationItems generatedWearsInOrder = new();

        /// <summary>Walls on the left side of a coordinate, with their level (0 to 2).</summary>
        public SDictionary partitions_vertical = new();

        /// <summary>Walls on the bottom side of a coordinate, with their level (0 to 2).</summary>
        public SDictionary partitions_horizontal = new();

        /// <summary>Where the field's centre lies, in world units.</summary>
        public Vector2 offset;

        public int startWaterLevel;
        public List<GroupsHolder> groupsHolder = [];

        public int difficultyIndex { get; set; }

        /// <summary>Groups of slots that a mechanic treats as one; packed into <see cref="groupsHolder"/> in the file.</summary>
        public List<Group> groups { get; set; } = [];

        DifficultySetting? Step => Selected(difficultySettings, difficultyIndex);

        public List<ObjectWithRules> GetGeneratedChips() => Step?.generatedChips ?? generatedChips;
        public List<ObjectWithRules> GetGeneratedWears() => Step?.generatedWears ?? generatedWears;
        public List<LimitsItem> GetSimpleLimits() => Step?.simpleLimits ?? simpleLimits;
        public List<LimitsItem> GetComplexLimits() => Step?.complexLimits ?? complexLimits;

        public List<T> GetGroups<T>() where T : Group => [.. groups.OfType<T>()];

        public void SaveGroups()
        {
            groupsHolder.Clear();
            if (groups.Count == 0)
                return;
            var holder = new GroupsHolder();
            holder.SetGroups(groups);
            groupsHolder.Add(holder);
        }

        public void LoadGroups() => groups = groupsHolder.Count > 0 ? groupsHolder[0].GetAllGroups() : [];

        /// <summary>A copy that shares every list and record.</summary>
        public FieldSettings GetClone() => (FieldSettings)MemberwiseClone();

        public sealed class DifficultySetting
        {
            public List<ObjectWithRules> generatedChips = [];
            public List<ObjectWithRules> generatedWears = [];
            public List<LimitsItem> simpleLimits = [];
            public List<LimitsItem> complexLimits = [];
        }

        /// <summary>Stored as two lists, <c>keys</c> and <c>values</c>.</summary>
        public sealed class SDictionary : DictionarySerializable<int2, int>;
    }
}
