/*
 * Checks what the client library sends and how it turns an answer into a status or code. Where the
 * answer itself is the subject, Prepare lets the first sign-in fail, plants an account and puts
 * Answering in place of the web request, so that a call has its answer before it returns and no
 * frames have to pass. What was sent is then read from Answering.Sent, in order of sending. The
 * tests of downloads, uploads and the practice server use real connections instead.
 */
using com.kelvo.gameserver.protobuf;
using CsCheck;
using Google.Protobuf;
using KelvoDeskSDK.API;
using KelvoDeskSDK.Web;
using HttpMethod = KelvoDeskSDK.Web.HttpMethod;

namespace Lirra.Tests.Backend;

public class CallTests : ClientTest
{
    /// <summary>Answers at once with what the test wants.</summary>
    sealed class Answering(Func<RequestMessage, (long Code, string Type, byte[] Body)> answer) : HttpWebRequest
    {
        public readonly List<RequestMessage> Sent = [];

        public override void SendWebRequest(RequestMessage requestMessage)
        {
            Sent.Add(requestMessage);
            var (code, type, body) = answer(requestMessage);
            // Only 200 counts as success. The handler runs inside the send, so the callbacks are
            // done when the caller gets control back.
            requestMessage.Handler!.OnResponse(code == 200, code, type, body);
        }
    }

    static readonly LoginResponse login = new()
    {
        Response = new() { Message = "hello" },
        Components = 5,
        ServerTime = 1234567,
        GenericPackage = new()
        {
            Support = { new SupportPackage { Id = "1", Message = "PGVuPkhlbGxvPC9lbj4=" } },
            GameEvents =
            {
                new GameEventPackage
                {
                    GameId = "fair", State = GameEventStateProto.On, Active = 7,
                    Condition = new() { Type = ConditionTypeProto.LevelFinished, Parameter = "12" },
                },
            },
            AbTests = { new ABTestPackage { TestId = "t", VariantId = "v" } },
            AppUpdate = new() { Version = "3.1", Reward = "gold:5" },
        },
        StoragePackage = new() { Key = "k", Data = ByteString.CopyFromUtf8("a save") },
    };

    /// <summary>Registered and not signed in, with answers of the test's own.</summary>
    Answering Prepare(Func<RequestMessage, (long, string, byte[])> answer)
    {
        // The client has to be through with its own attempt before the web request is exchanged.
        // With the server away that attempt ends in one error and registers nobody, so the calls
        // carry the account planted below.
        server.IsThere = false;
        StartClient();
        Until(() => KelvoDesk.SignInErrors == 1);
        (KelvoDesk.Database!.SupportId, KelvoDesk.Database.Password) = ("me", "secret");
        var answering = new Answering(answer);
        HttpWebRequest.Current = answering;
        return answering;
    }

    [Fact]
    public void AnyBytesForAnAnswerGiveOneStatusAndNoError()
    {
        var whole = login.ToByteArray();
        var body = whole;
        Prepare(_ => (200, "application/protobuf", body));
        var statuses = new HashSet<KelvoAuth.AuthStatus>();
        // One thread, because the rounds share body and the static client.
        Gen.Select(Gen.Int[0, whole.Length], Gen.Select(Gen.Int[0, whole.Length - 1], Gen.Byte).Array[0, 6], Gen.Byte.Array[0, 8]).Sample((cut, changes, more) =>
        {
            // With an even number of changes the message stays whole, with an odd one it ends
            // after the first cut bytes; up to 8 random bytes follow. No changes and no extra
            // bytes leave the good answer as it was, so Success can turn up among the statuses.
            body = [.. whole[..(changes.Length % 2 == 0 ? whole.Length : cut)], .. more];
            foreach (var (at, value) in changes)
                if (at < body.Length)
                    body[at] = value;
            var told = new List<KelvoAuth.AuthStatus>();
            KelvoDesk.ApiFactory!.Auth.Login(told.Add);
            // Each login has to call back exactly once, whatever the bytes: silence and a second
            // call both fail here.
            statuses.Add(Assert.Single(told));
        }, iter: 3000, threads: 1);
        Assert.Contains(KelvoAuth.AuthStatus.Success, statuses);
        Assert.Contains(KelvoAuth.AuthStatus.ProtoParsingFault, statuses);
    }

    /// <summary>
    /// The same bytes, 0A00, give Success under the plain type and WrongMimeType with a charset
    /// behind it, so the type has to match as a whole. 401 has a status of its own, while 500 and 0
    /// share one.
    /// </summary>
    [Theory]
    [InlineData(401, "", "", KelvoAuth.AuthStatus.Forbidden)]
    [InlineData(500, "", "", KelvoAuth.AuthStatus.CennectionFault)]
    [InlineData(0, "", "", KelvoAuth.AuthStatus.CennectionFault)]
    [InlineData(200, "application/protobuf; charset=utf-8", "0A00", KelvoAuth.AuthStatus.WrongMimeType)]
    [InlineData(200, "application/protobuf", "0A", KelvoAuth.AuthStatus.ProtoParsingFault)]
    [InlineData(200, "application/protobuf", "", KelvoAuth.AuthStatus.ProtoParsingFault)]          // without the status
    [InlineData(200, "application/protobuf", "0A020809", KelvoAuth.AuthStatus.ServerFault)]
    [InlineData(200, "application/protobuf", "0A00", KelvoAuth.AuthStatus.Success)]
    public void SigningInTellsWhatWentWrong(int code, string type, string body, KelvoAuth.AuthStatus expected)
    {
        Prepare(_ => (code, type, Convert.FromHexString(body)));
        var told = new List<KelvoAuth.AuthStatus>();
        KelvoDesk.ApiFactory!.Auth.Login(told.Add);
        KelvoDesk.ApiFactory.Auth.Logout(told.Add);
        Assert.Equal([expected, expected], told);
        KelvoDesk.ApiFactory.Auth.Registration(told.Add);
        // With 0A00 login and logout succeed, yet registration ends in ProtoParsingFault. In the
        // other rows all three agree.
        Assert.Equal(expected == KelvoAuth.AuthStatus.Success ? KelvoAuth.AuthStatus.ProtoParsingFault : expected, told[^1]);         // it brings no account
    }

    [Fact]
    public void OtherCallsGoWhereTheyBelongAndEndWithACode()
    {
        // Both variables are captured, so setting them later changes what the same Answering
        // replies.
        var body = Array.Empty<byte>();
        var status = 200;
        var sent = Prepare(_ => (status, "application/protobuf", body)).Sent;
        var codes = new List<ResponseCode>();
        void CallAll()
        {
            codes.Clear();
            KelvoDesk.Player!.SetTags(["A", "B"], answer => codes.Add(answer.Code));
            KelvoDesk.Player.RemoveTags([], answer => codes.Add(answer.Code));
            KelvoDesk.Player.SetExternalAccount("facebook", "7", answer => codes.Add(answer.Code));
            KelvoDesk.Player.RemoveExternalAccount("facebook", answer => codes.Add(answer.Code));
            KelvoDesk.Storage!.RequestStorage("me", answer => codes.Add(answer.Code));
            KelvoDesk.ABTesting!.Start("t", answer => codes.Add(answer.Code));
            KelvoDesk.ApiFactory!.Articles.GetList("en", answer => codes.Add(answer.Code));
        }
        CallAll();
        // Compared after the first round only, since Sent keeps growing and a second CallAll would
        // double the list.
        Assert.Equal("player/settags player/removetags external/set external/add storage/get abtesting/start articles/list",
            string.Join(' ', sent.Select(request => request.Uri.Split("/api/2.0/")[1])));
        // The header is made from the account that Prepare plants: change it there and this string
        // changes too.
        Assert.All(sent, request => Assert.Equal((HttpMethod.Post, "Basic bWU6c2VjcmV0"), (request.Method, request.Auth!.AuthString)));
        Assert.Equal("0A01410A0142", Convert.ToHexString(sent[0].Content!.Binary));
        Assert.Empty(sent[1].Content!.Binary);
        Assert.All(codes, code => Assert.Equal(ResponseCode.ParseError, code));

        // Each row goes through all seven calls, which have to agree. An empty body gave
        // ParseError above and gives HttpError with 404, so the HTTP status outweighs the body.
        // The cast to 9 shows that a code is handed on as its number.
        foreach (var (next, bytes, expected) in new[]
        {
            (200, "0A00", ResponseCode.Ok), (200, "0A020803", ResponseCode.LogicError), (200, "0A020809", (ResponseCode)9),
            (200, "FF", ResponseCode.ParseError), (404, "", ResponseCode.HttpError),
        })
        {
            (status, body) = (next, Convert.FromHexString(bytes));
            CallAll();
            Assert.Equal(Enumerable.Repeat(expected, 7), codes);
        }
    }

    [Fact]
    public void ALogoutCarriesProgressAndTheSaveOfThisDeviceOnly()
    {
        var sent = Prepare(_ => (200, "application/protobuf", login.ToByteArray())).Sent;
        KelvoDesk.ApiFactory!.Auth.Login(_ => { });
        Assert.True(KelvoDesk.Storage!.HasRemoteStorage);
        Assert.Equal(("k", "a save"), (KelvoDesk.Storage.Key, System.Text.Encoding.UTF8.GetString(KelvoDesk.Storage.GetStorageData())));
        // The save has just come from the server, so a logout without changes has nothing to send.
        Assert.Empty(Logout());

        KelvoDesk.Progression.SetValue("gold", 12);
        KelvoDesk.Progression.SetValue("life", 4);
        KelvoDesk.Progression.SetValue("gold", 13);
        KelvoDesk.Progression.TotalProgress = 10;
        KelvoDesk.Storage.SetStorageData([1, 2]);
        Assert.False(KelvoDesk.Storage.HasRemoteStorage);
        var told = LogoutRequest.Parser.ParseFrom(Logout());
        // A value set twice is sent once, with the later number: gold is 13 and not 12.
        Assert.Equal("gold=13 life=4", string.Join(' ', told.Progression.Select(entry => $"{entry.Key}={entry.Value}")));
        // The expected package has data and no key: the k from the login does not go out with a
        // save made on this device.
        Assert.Equal((10, new StoragePackage { Data = ByteString.CopyFrom(1, 2) }), (told.Progress, told.StoragePackage));
        KelvoDesk.Storage.SetStorageData(null);
        Assert.Null(LogoutRequest.Parser.ParseFrom(Logout()).StoragePackage);

        byte[] Logout()
        {
            KelvoDesk.ApiFactory!.Auth.Logout(_ => { });
            return sent[^1].Content!.Binary;
        }
    }

    [Fact]
    public void UnknownFieldsOfAMessageStay()
    {
        // These bytes carry more than ConditionProto has fields for. The rest is kept, written out
        // again unchanged and counted in equality, so a message with the same known fields still
        // differs.
        byte[] bytes = [0x08, 0x01, 0x12, 0x02, 0x31, 0x32, 0x7A, 0x01, 0x05];
        var condition = ConditionProto.Parser.ParseFrom(bytes);
        Assert.Equal((ConditionTypeProto.LevelFinished, "12", false), (condition.Type, condition.Parameter, condition.Not));
        Assert.Equal(bytes, condition.ToByteArray());
        Assert.NotEqual(new ConditionProto { Type = ConditionTypeProto.LevelFinished, Parameter = "12" }, condition);
        Assert.Equal("com.kelvo.gameserver.protobuf.EventsMessage.EventMessage", EventsMessage.Types.EventMessage.Descriptor.FullName);
    }

    [Fact]
    public void AFileComesWholeOrNotAtAll()
    {
        Directory.CreateDirectory(Path.Combine(served, "Meadow", "levels"));
        File.WriteAllText(Path.Combine(served, "Meadow", "levels", "1.xml"), "<Level/>");
        StartClient();
        Until(() => KelvoDesk.IsLoggedIn);
        var target = Path.Combine(Folders.Cache, "meadow.part");
        Assert.Equal(ResponseCode.Ok, Download("meadow"));
        var good = File.ReadAllBytes(target);
        // Makes sure that the break after 50 bytes falls inside the file.
        Assert.True(good.Length > 100);
        server.BreaksAfter = 50;
        Assert.Equal(ResponseCode.HttpError, Download("meadow"));
        server.BreaksAfter = 0;
        Assert.Equal(ResponseCode.HttpError, Download("nowhere"));
        // Last of the failures, because the wrong password stays for every later call.
        KelvoDesk.Database!.Password = "wrong";
        Assert.Equal(ResponseCode.HttpError, Download("meadow"));
        Assert.Equal(good, File.ReadAllBytes(target));
        Assert.Single(Directory.GetFiles(Folders.Cache));

        ResponseCode Download(string asset)
        {
            ResponseAssetDownload? last = null;
            KelvoDesk.Assets!.Download(asset, target, answer => last = answer);
            Until(() => last is { IsDone: true });
            return last!.Code;
        }
    }

    [Theory]
    [InlineData("auth/registration", "", 400)]
    [InlineData("auth/registration", "0A", 400)]
    [InlineData("auth/registration", "0A0161", 200)]
    [InlineData("auth/login", "", 401)]
    [InlineData("player", "", 404)]
    [InlineData("../x", "", 404)]
    public async Task ThePracticeServerSaysWhatIsWrong(string path, string body, int expected)
    {
        using var client = new System.Net.Http.HttpClient();
        using var answer = await client.PostAsync($"{server.Address}api/2.0/{path}", new System.Net.Http.ByteArrayContent(Convert.FromHexString(body)));
        // Only a 200 makes a player. No client is started here, so the count comes from this one
        // request.
        Assert.Equal((expected, expected == 200 ? 1 : 0), ((int)answer.StatusCode, server.Api.Players.Count));
    }

    [Fact]
    public void BodiesAreSentAsTheyWereBuilt()
    {
        Assert.Equal("", new UrlContentBuilder().Build().Url);
        // The builder does not escape: a space or an ampersand in a value goes in as given.
        Assert.Equal("?a=1 2&b=3&4", new UrlContentBuilder().AddParameter("a", "1 2").AddParameter("b", "3&4").Build().Url);

        using var listener = new System.Net.HttpListener();
        var address = server.Address.Replace($"{server.Port}", $"{server.Port + 1}");
        listener.Prefixes.Add(address);
        listener.Start();
        var request = listener.GetContextAsync();
        StartClient();
        KelvoDesk.InitializeTokenAPI("http://127.0.0.1", server.Port + 1, "token");
        var file = Path.Combine(served, "some file.bin");
        File.WriteAllText(file, "content");
        // The upload holds the calling thread until it is answered, so the request has to be
        // served from another one. On a single thread both would wait for each other.
        var reader = Task.Run(async () =>
        {
            var context = await request;
            var text = new StreamReader(context.Request.InputStream).ReadToEnd();
            // Closing sends a 200 without a body, which is enough for Ok.
            context.Response.Close();
            return (context.Request.Url!.AbsolutePath, context.Request.Headers["Authorization"], text);
        });
        ResponseAssetUpload? answer = null;
        KelvoDesk.TokenAPI!.AssetUpload(file, "meadow", PlatformType.Android, "1.2", told => answer = told);
        Assert.Equal(ResponseCode.Ok, answer!.Code);                    // at once: it holds the frame
        Until(() => reader.IsCompleted);
#pragma warning disable xUnit1031                                       // it has ended
        var (path, authorization, text) = reader.Result;
#pragma warning restore xUnit1031
        Assert.Equal(("/api/2.0/token/assets/upload", "Bearer token"), (path, authorization));
        // (?s) lets the dots run over line ends. The pattern also fixes the order of the parts:
        // assetId, platform, version, file.
        Assert.Matches("(?s)name=\"?assetId.*meadow.*name=\"?platform.*Android.*name=\"?version.*1\\.2.*name=\"?file.*filename=\"some file.bin\".*content", text);
    }
}
