using KelvoDeskSDK.Platform;

namespace KelvoDeskSDK.Components;

/// <summary>The help pages of the platform, where it has any.</summary>
public sealed class SupportComponent : BaseComponent
{
    /// <param name="credentials">the value of the header "Authorization"</param>
    public void Initialize(string host, int port, string credentials) => PlatformWrapper.KelvoDeskInitialize(host, port, credentials);

    public void ShowHelpCenter() => PlatformWrapper.ShowHelpCenter();
    public void ShowArticle(string articleId) => PlatformWrapper.ShowArticle(articleId);
}
