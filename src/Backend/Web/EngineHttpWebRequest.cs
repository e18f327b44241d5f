using System.Net.Http;
using System.Net.Http.Headers;
using System.Text;

namespace KelvoDeskSDK.Web;

/// <summary>
/// Sends over the network. Credentials and all else go only over a protected connection or to this machine, and each request ends:
/// with an answer, or when none comes.
/// </summary>
public sealed class EngineHttpWebRequest : HttpWebRequest
{
    /// <summary>Bytes. No honest answer that is kept in memory comes near it.</summary>
    const long LongestAnswer = 8 << 20, LongestFile = 256 << 20;

    /// <summary>Without a server the same trouble comes again every few seconds: the log needs it once.</summary>
    string lastTrouble = "";

    public override void SendWebRequest(RequestMessage requestMessage)
    {
        if (SdkInitializer.Instance is not { } host || !host.Exists())
            return;
        var content = requestMessage.Content;
        var address = requestMessage.Uri + content?.Url;
        var isPost = requestMessage.Method == HttpMethod.Post || content?.Type == RequestContent.ContentType.Multipart;
        var file = (requestMessage.Handler as FileHandler)?.Path;
        var transfer = new Transfer(address, file, isPost ? System.Net.Http.HttpMethod.Post : System.Net.Http.HttpMethod.Get,
            content == null ? null : MakeBody(content), requestMessage.Auth?.AuthString ?? "", file == null ? LongestAnswer : LongestFile);
        host.StartRoutine(RequestRoutine(transfer, address, requestMessage));
    }

    static HttpContent? MakeBody(RequestContent content) => content.Type switch
    {
        RequestContent.ContentType.Binary => new ByteArrayContent(content.Binary),
        RequestContent.ContentType.String => new ByteArrayContent(Encoding.ASCII.GetBytes(content.String)),
        RequestContent.ContentType.Multipart => MakeForm(content.Multipart),
        _ => null,
    };

    static MultipartFormDataContent MakeForm(List<RequestContent.AbstractPart> parts)
    {
        var form = new MultipartFormDataContent();
        foreach (var part in parts)
            if (part is RequestContent.FormDataPart data)
                form.Add(new StringContent(data.Value), data.Name);
            else if (part is RequestContent.FormFilePart file)
                form.Add(new ByteArrayContent(file.Data) { Headers = { ContentType = new MediaTypeHeaderValue(file.ContentType) } }, file.Name, file.Filename);
        return form;
    }

    IEnumerator RequestRoutine(Transfer request, string address, RequestMessage requestMessage)
    {
        var handler = requestMessage.Handler;
        while (!request.IsDone)
        {
            handler?.OnProgress(request.Progress);
            if (requestMessage.Async)
                yield return null;
            else
                Thread.Sleep(1);
        }
        NoteTrouble(request.Succeeded ? "" : $"{nameof(EngineHttpWebRequest)}: {request.Error} with url: {address}");
        handler?.OnResponse(request.Succeeded, request.Code, request.ContentType, handler is MemoryBufferHandler ? request.Body : null);
    }

    void NoteTrouble(string trouble)
    {
        if (trouble != "" && trouble != lastTrouble)
            Log.Warning(trouble);
        lastTrouble = trouble;
    }
}
