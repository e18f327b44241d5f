namespace KelvoDeskSDK.Web;

public enum HttpMethod { Get = 0, Post = 1 }

/// <summary>One request; it belongs to the caller until the answer has come.</summary>
public sealed class RequestMessage
{
    /// <summary>The whole address.</summary>
    public string Uri { get; set; } = "";

    public HttpMethod Method { get; set; }
    public RequestContent? Content { get; set; }
    public Auth? Auth { get; set; }

    /// <summary>False holds the frame until the answer is there.</summary>
    public bool Async { get; set; } = true;

    public ResponseHandler? Handler { get; set; }
}
