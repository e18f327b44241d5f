namespace KelvoDeskSDK.Web;

/// <summary>Carries requests to the server. Tests put their own in its place.</summary>
public abstract class HttpWebRequest
{
    public static HttpWebRequest? Current { get; set; }

    /// <summary>Returns at once; the answer comes to the message's handler on a later frame.</summary>
    public abstract void SendWebRequest(RequestMessage requestMessage);
}
