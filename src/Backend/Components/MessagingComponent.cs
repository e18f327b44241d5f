using com.kelvo.gameserver.protobuf;
using KelvoDeskSDK.Packages;

namespace KelvoDeskSDK.Components;

/// <summary>Letters from support, until the game takes them.</summary>
public sealed class MessagingComponent : BaseComponent, IPackage
{
    readonly Queue<SupportMessageData> income = [];

    public int IncomeCount => income.Count;

    /// <summary>The oldest; null when there is none.</summary>
    public SupportMessageData? PullOneIncome() => income.TryDequeue(out var message) ? message : null;

    public void Parse(GenericPackage genericPackage)
    {
        foreach (var package in genericPackage.Support)
            if (package.Message != "")
                income.Enqueue(new(package.Id, package.Message));
    }
}

/// <param name="Message">Base64 of a text with tags, as the server sent it</param>
public sealed record SupportMessageData(string Id, string Message);
