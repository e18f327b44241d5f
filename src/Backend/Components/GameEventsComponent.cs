using com.kelvo.gameserver.protobuf;
using KelvoDeskSDK.Packages;

namespace KelvoDeskSDK.Components;

/// <summary>The events that the server has scheduled, as the last login told.</summary>
public sealed class GameEventsComponent : BaseComponent, IPackage
{
    readonly Dictionary<string, GameEvent> events = [];

    public GameEvent? FindGameEvent(string gameId) => events.GetValueOrDefault(gameId);

    /// <summary>Of an id that stands there twice the last counts.</summary>
    public void Parse(GenericPackage genericPackage)
    {
        events.Clear();
        foreach (var package in genericPackage.GameEvents)
            events[package.GameId] = new()
            {
                GameId = package.GameId,
                Condition = new()
                {
                    Type = package.Condition?.Type ?? ConditionTypeProto.None,
                    Parameter = package.Condition?.Parameter ?? "",
                    Not = package.Condition?.Not ?? false,
                },
                State = (GameEventStateType)package.State,
                Active = package.Active,
                Announce = package.Announce,
                Finishing = package.Finish,
                ActivationDate = package.ActivationDate,
            };
    }
}

public enum GameEventStateType { Off = 0, On = 1 }

public sealed class GameEvent
{
    public string GameId { get; init; } = "";

    /// <summary>When it starts.</summary>
    public KelvoCondition Condition { get; init; } = new();

    public GameEventStateType State { get; init; }

    /// <summary>Minutes.</summary>
    public int Active { get; init; }

    /// <summary>Minutes.</summary>
    public int Announce { get; init; }

    /// <summary>Minutes.</summary>
    public int Finishing { get; init; }

    /// <summary>Another value stands for another run of the event.</summary>
    public long ActivationDate { get; init; }
}
