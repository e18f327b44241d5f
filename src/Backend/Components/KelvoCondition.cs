using com.kelvo.gameserver.protobuf;

namespace KelvoDeskSDK;

public sealed class KelvoCondition
{
    public ConditionTypeProto Type { get; init; }

    /// <summary>A level's number or a scene's id.</summary>
    public string Parameter { get; init; } = "";

    public bool Not { get; init; }
}
