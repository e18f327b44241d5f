using KelvoDeskSDK.API;

namespace KelvoDeskSDK.Components;

public sealed class PlayerComponent(KelvoPlayer player, KelvoExternal external) : BaseComponent
{
    /// <param name="accountName">one of <see cref="AccountType"/></param>
    /// <param name="accountValue">the player's id there</param>
    public void SetExternalAccount(string accountName, string accountValue, Action<ResponseExternalSet>? responseHandler)
        => external.Set(accountName, accountValue, responseHandler);

    public void RemoveExternalAccount(string accountName, Action<ResponseExternalRemove>? responseHandler) => external.Remove(accountName, responseHandler);

    public void SetTags(string[] tags, Action<ResponsePlayerSetTags>? responseHandler) => player.SetTags(tags, responseHandler);
    public void RemoveTags(string[] tags, Action<ResponsePlayerRemoveTags>? responseHandler) => player.RemoveTags(tags, responseHandler);
}
