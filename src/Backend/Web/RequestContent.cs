using System.Text;

namespace KelvoDeskSDK.Web;

/// <summary>What a request carries; the member of its type is filled.</summary>
public sealed class RequestContent
{
    public enum ContentType { Binary = 0, String = 1, Multipart = 2, Url = 3 }

    public ContentType Type { get; init; }
    public byte[] Binary { get; init; } = [];

    /// <summary>Sent as ASCII.</summary>
    public string String { get; init; } = "";

    public List<AbstractPart> Multipart { get; init; } = [];

    /// <summary>Joined to the address: "?name=value".</summary>
    public string Url { get; init; } = "";

    public abstract class AbstractPart;

    public sealed class FormDataPart : AbstractPart
    {
        public string Name { get; init; } = "";
        public string Value { get; init; } = "";
    }

    public sealed class FormFilePart : AbstractPart
    {
        public string Name { get; init; } = "";
        public byte[] Data { get; init; } = [];
        public string Filename { get; init; } = "";
        public string ContentType { get; init; } = "";
    }
}

public sealed class BinaryContentBuilder
{
    byte[] data = [];

    public BinaryContentBuilder SetData(byte[] bytes)
    {
        data = bytes;
        return this;
    }

    public RequestContent Build() => new() { Type = RequestContent.ContentType.Binary, Binary = data };
}

public sealed class StringContentBuilder
{
    readonly StringBuilder text = new();

    public StringContentBuilder AddString(string more)
    {
        text.Append(more);
        return this;
    }

    public RequestContent Build() => new() { Type = RequestContent.ContentType.String, String = text.ToString() };
}

public sealed class MultipartContentBuilder
{
    readonly List<RequestContent.AbstractPart> parts = [];

    public MultipartContentBuilder AddSection(RequestContent.AbstractPart part)
    {
        parts.Add(part);
        return this;
    }

    public RequestContent Build() => new() { Type = RequestContent.ContentType.Multipart, Multipart = parts };
}

public sealed class UrlContentBuilder
{
    readonly Dictionary<string, string> parameters = [];

    /// <summary>Each name once. Both go into the address as they are.</summary>
    public UrlContentBuilder AddParameter(string name, string value)
    {
        parameters.Add(name, value);
        return this;
    }

    public RequestContent Build() => new()
    {
        Type = RequestContent.ContentType.Url,
        Url = parameters.Count > 0 ? "?" + string.Join('&', parameters.Select(pair => $"{pair.Key}={pair.Value}")) : "",
    };
}
