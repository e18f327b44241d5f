namespace KelvoDeskSDK.Web;

/// <summary>Keeps the outcome of one request and tells the caller.</summary>
public abstract class ResponseHandler
{
    public bool IsSuccess { get; protected set; }

    /// <summary>Of HTTP; 0 when nobody answered.</summary>
    public long StatusCode { get; protected set; }

    public string ContentType { get; protected set; } = "";

    /// <summary>Of the download, 0 to 1.</summary>
    public float Progress { get; protected set; }

    public bool IsDone { get; protected set; }

    public abstract void OnProgress(float progress);

    public abstract void OnResponse(bool success, long statusCode, string contentType, byte[]? content);
}

/// <summary>Keeps the answer's body; calls once, at the end.</summary>
public sealed class MemoryBufferHandler(Action<MemoryBufferHandler> responseEvent) : ResponseHandler
{
    public byte[] Buffer { get; private set; } = [];

    public override void OnProgress(float progress) { }

    public override void OnResponse(bool success, long statusCode, string contentType, byte[]? content)
    {
        (IsSuccess, StatusCode, ContentType, Buffer, IsDone) = (success, statusCode, contentType, content ?? [], true);
        responseEvent(this);
    }
}

/// <summary>Has the answer written into a file; calls once a frame while it comes, and at the end.</summary>
public sealed class FileHandler(string path, Action<FileHandler> responseEvent) : ResponseHandler
{
    public string Path { get; } = path;

    public override void OnProgress(float progress)
    {
        Progress = progress;
        responseEvent(this);
    }

    public override void OnResponse(bool success, long statusCode, string contentType, byte[]? content)
    {
        (IsSuccess, StatusCode, ContentType, IsDone) = (success, statusCode, contentType, true);
        responseEvent(this);
    }
}
