namespace Lirra.Game;

public sealed partial class LevelProfile
{
    /// <summary>Slots of a field that one of its mechanics treats together.</summary>
    public abstract class Group
    {
        public abstract GroupType groupType { get; }
        public abstract bool IsContainSlot(int2 coord);

        public enum GroupType
        {
            LanternGroup = 0,
            ThimblesGroup = 1,
            RiverGroup = 2,
            RoseBushGroup = 3,
            TreasuresGroup = 4,
        }
    }

    public abstract class GroupOfSlots : Group
    {
        public List<int2> slots = [];

        public override bool IsContainSlot(int2 coord) => slots.Contains(coord);
    }

    /// <summary>A part of the field that lies in the dark until its lanterns burn.</summary>
    public sealed class LanternGroup : GroupOfSlots
    {
        public int lanternsCount;

        public override GroupType groupType => GroupType.LanternGroup;
    }

    /// <summary>Slots over which some thimbles are spread, a few of them with a prize.</summary>
    public sealed class ThimblesGroup : GroupOfSlots
    {
        public int boxesCount;
        public int prizesCount;

        public override GroupType groupType => GroupType.ThimblesGroup;
    }

    /// <summary>A river that carries the pieces of its slots one slot on with every move.</summary>
    public sealed class RiverGroup : Group
    {
        public List<RiverSlot> slots = [];

        public override GroupType groupType => GroupType.RiverGroup;
        public override bool IsContainSlot(int2 coord) => GetRiverSlot(coord) != null;

        public RiverSlot? GetRiverSlot(int2 coord) => slots.Find(slot => slot.coord == coord);

        public sealed class RiverSlot
        {
            public int2 coord = new(0, 0);

            /// <summary>Where the water flows; <c>Null</c> for still water.</summary>
            public Side direction;
        }
    }

    public sealed class RoseBushGroup : GroupOfSlots
    {
        public int level;

        public override GroupType groupType => GroupType.RoseBushGroup;
    }

    /// <summary>Treasures of one size, hidden somewhere under these slots.</summary>
    public sealed class TreasuresGroup : GroupOfSlots
    {
        public Treasures.Kind kind;
        public int count;

        /// <summary>Places side by side, as many as there is room for. Where treasures lie is drawn from them.</summary>
        public List<Treasures.TreasurePosition> maxTreasures = [];

        public override GroupType groupType => GroupType.TreasuresGroup;
    }

    public sealed partial class FieldSettings
    {
        /// <summary>The groups as the level file has them: one list a class.</summary>
        public sealed class GroupsHolder
        {
            public List<LanternGroup> lanterns = [];
            public List<RoseBushGroup> rosesBush = [];
            public List<TreasuresGroup> treasures = [];
            public List<ThimblesGroup> thimbles = [];
            public List<RiverGroup> rivers = [];

            public void SetGroups(List<Group> groups)
            {
                foreach (var group in groups)
                    switch (group)
                    {
                        case LanternGroup lantern: lanterns.Add(lantern); break;
                        case RoseBushGroup roseBush: rosesBush.Add(roseBush); break;
                        case TreasuresGroup treasure: treasures.Add(treasure); break;
                        case ThimblesGroup thimble: thimbles.Add(thimble); break;
                        case RiverGroup river: rivers.Add(river); break;
                        default: Log.Error($"Unknown group in LevelProfile.FieldSettings.GroupsHolder.SetGroups: {group.groupType}"); break;
                    }
            }

            public List<Group> GetAllGroups() => [.. lanterns, .. rosesBush, .. treasures, .. thimbles, .. rivers];
        }
    }
}
