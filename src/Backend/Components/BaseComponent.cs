namespace KelvoDeskSDK.Components;

/// <summary>A feature of the server, as the game uses it.</summary>
public abstract class BaseComponent;

public sealed class ComponentResponse
{
    public ResponseCode Code { get; init; }

    public bool IsSuccess => Code == ResponseCode.Ok;
}
