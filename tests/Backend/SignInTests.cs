/*
 * Drives the way from StartClient to a signed-in player against the practice server, through
 * registration, later logins, interruptions, broken answers and refusals. Trouble sets how the
 * server misbehaves, StartAnew puts the client back to its start while the stored account stays,
 * and Asked lists the calls that reached the server, in order. States are awaited with Until,
 * which runs the frames. Leaving and coming back is played by Suspend and Resume together with
 * Frame.IsFocused.
 */
using Lirra.Server;

namespace Lirra.Tests.Backend;

public class SignInTests : ClientTest
{
    [Fact]
    public void TheFirstStartRegistersAndLaterOnesLogIn()
    {
        StartClient();
        Until(() => KelvoDesk.IsLoggedIn);
        Assert.Equal("registration login", Asked);
        var id = KelvoDesk.SupportId;
        Assert.Equal(id, Assert.Single(server.Api.Players).SupportId);

        StartAnew();
        Assert.Equal("", KelvoDesk.SupportId);
        StartClient();
        Until(() => KelvoDesk.IsLoggedIn);
        Assert.Equal((id, "registration login login"), (KelvoDesk.SupportId, Asked));
    }

    [Fact]
    public void CredentialsAreForThisUserAloneAndStandInNoLog()
    {
        var log = new List<string>();
        Log.Written += Note;
        StartClient();
        Until(() => KelvoDesk.IsLoggedIn);
        var password = KelvoDesk.Database!.Password;
        // The log is followed through a failing server too, since a line about an error could also
        // carry a secret.
        server.Trouble = Trouble.Fails;
        Frame.IsFocused = false;
        KelvoDesk.Suspend();
        Frame.IsFocused = true;
        Until(() => !KelvoDesk.IsLoggedIn);
        Log.Written -= Note;
        // AuthString begins with "Basic ", 6 characters. The rest is searched for on its own,
        // because it can be turned back into the password.
        var secrets = new[] { password, new KelvoDeskSDK.Web.BasicAuth(KelvoDesk.SupportId, password).AuthString[6..] };
        Assert.NotEmpty(log);
        Assert.DoesNotContain(log, line => secrets.Any(line.Contains));

        var files = Directory.GetFiles(Folders.Data).Where(file => File.ReadAllText(file).Contains(password)).ToArray();
        // Outside Windows at least one file has to hold the password, which keeps the check of
        // file modes below from passing on an empty list.
        Assert.Equal(OperatingSystem.IsWindows(), files.Length == 0);           // there it is enciphered
        Assert.All(files, file => Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, new FileInfo(file).UnixFileMode));
        Assert.DoesNotContain(password, File.ReadAllText(Path.Combine(served, "players.json")));

        void Note(LogLevel level, string line) => log.Add(line);
    }

    [Theory]
    [InlineData("http://192.0.2.1")]
    [InlineData("ftp://127.0.0.1")]
    [InlineData("nonsense")]
    public void NothingGoesOverAnUnprotectedWay(string host)
    {
        SdkInitializer.AttachToHost(new GameObject("Host"));
        KelvoDesk.Initialize(host, server.Port, "game");
        Until(() => KelvoDesk.SignInErrors == 1);
        Assert.Empty(server.Asked);
    }

    /// <summary>It goes in the clear, which is fine here and nowhere else.</summary>
    [Fact]
    public void WhatStaysOnThisMachineGoesThroughNoProxy()
    {
        using var proxy = new LocalServer(Path.Combine(served, "proxy"));
        var usual = System.Net.Http.HttpClient.DefaultProxy;
        System.Net.Http.HttpClient.DefaultProxy = new System.Net.WebProxy(proxy.Address);
        try
        {
            StartClient();
            Until(() => KelvoDesk.IsLoggedIn || KelvoDesk.SignInErrors > 0);
            Assert.Equal(("registration login", 0), (Asked, proxy.Asked.Count));
        }
        finally
        {
            // The default proxy holds for the whole process, so it is put back even after a
            // failure.
            System.Net.Http.HttpClient.DefaultProxy = usual;
        }
    }

    /// <summary>At each moment of signing in, the player leaves and comes back: sooner or later than the answers.</summary>
    [Fact]
    public void WhoeverLeavesAndComesBackEndsSignedIn()
    {
        // The fixed seed repeats the same choices of frames and pauses, though how the answers
        // fall between them still depends on the threads.
        var random = new Random(4);
        StartClient();
        for (var round = 0; round < 40; round++)
        {
            for (var frames = random.Next(4); frames > 0; frames--)
            {
                Frames(1);
                Thread.Sleep(random.Next(2));
            }
            Focus(false);
            if (random.Next(2) == 0)
                Thread.Sleep(random.Next(6));
            Frames(random.Next(3));
            Focus(true);
        }
        for (var rest = 0; rest < 60; rest++)                   // two seconds in which nothing more is to happen
        {
            Until(() => KelvoDesk.IsLoggedIn && Transfer.UnderWay == 0);
            Frames(1);
        }
        Assert.True(KelvoDesk.IsLoggedIn);
        // A registration interrupted halfway must not lead to a second account.
        Assert.Single(server.Api.Players);
        Assert.Equal(0, KelvoDesk.SignInErrors);

        static void Focus(bool focused)
        {
            Frame.IsFocused = focused;
            if (focused)
                KelvoDesk.Resume();
            else
                KelvoDesk.Suspend();
        }
    }

    [Theory]
    [InlineData(Trouble.Silent)]
    [InlineData(Trouble.Half)]
    [InlineData(Trouble.Nonsense)]
    [InlineData(Trouble.Huge)]
    [InlineData(Trouble.Fails)]
    public void WhateverTheServerDoesThereIsOneClearEndAndAnotherTry(Trouble trouble)
    {
        StartClient();
        Until(() => KelvoDesk.IsLoggedIn);
        StartAnew();
        server.Trouble = trouble;
        StartClient();
        Until(() => KelvoDesk.SignInErrors == 1, $"it ends when the server is {trouble}");
        // There is no new StartClient from here: the client tries again by itself, and its count
        // of errors stays at 1.
        server.Trouble = Trouble.None;
        Until(() => KelvoDesk.IsLoggedIn);
        Assert.Equal(1, KelvoDesk.SignInErrors);
    }

    [Fact]
    public void AServerThatRefusesEverybodyIsNotFlooded()
    {
        StartClient();
        Until(() => KelvoDesk.IsLoggedIn);
        StartAnew();
        server.Trouble = Trouble.Refuses;
        StartClient();
        // The first registration and login are from the good start. The second login is refused,
        // the client tries a new registration, and after that 30 frames have to pass without
        // another request.
        Until(() => Asked.EndsWith("registration login login registration"));
        Answered();
        Frames(30);
        Assert.EndsWith("registration login login registration", Asked);
        server.Trouble = Trouble.None;
        Until(() => KelvoDesk.IsLoggedIn);
        // The first account remains on the server, and the client, once let in, has a second.
        Assert.Equal(2, server.Api.Players.Count);
    }

    [Fact]
    public void TheNewsOfAVersionHasAnEnd()
    {
        var news = new AppUpdatesComponent();
        // 1 << 20 is 1048576 signs. A version of that length is dropped altogether, a description
        // is cut to 5000.
        news.Parse(new() { AppUpdate = new() { Version = new('9', 1 << 20), Description = new('!', 1 << 20) } });
        Assert.Equal(("", 5000), (news.Version, news.Description.Length));
    }

    [Fact]
    public void ALoginBringsWhatTheServerHasScheduled()
    {
        File.WriteAllText(Path.Combine(served, "schedule.json"), """
            { "gameEvents": [ { "gameId": "fair", "condition": { "type": "LevelFinished", "parameter": "12" }, "active": 60, "finish": 5, "first": 2, "open": 3, "every": 10 } ],
              "support": [ { "id": "1", "message": "<en>Hello</en>" } ],
              "abTests": [ { "testId": "t", "variantId": "v", "parameter": "p" } ],
              "appUpdate": { "version": "9.0", "description": "New", "reward": "gold : 100;;life:x;box:0;bonus_moves:3:1;bonus_moves:3" } }
            """);
        server.Trouble = Trouble.Twice;
        StartClient();
        Until(() => KelvoDesk.IsLoggedIn);
        Assert.Equal(GameEventStateType.Off, KelvoDesk.GameEvents!.FindGameEvent("fair")!.State);
        Assert.Equal("p", Assert.Single(KelvoDesk.ABTesting!.GetVariants()).Parameter);
        Assert.True(KelvoDesk.ABTesting.HasTest("t"));
        Assert.Equal(("9.0", 2), (KelvoDesk.AppUpdates!.Version, KelvoDesk.Messaging!.IncomeCount));
        // Only gold and one bonus_moves come through: the spaces around the colon do no harm,
        // while the empty entry, the amount x and the amount 0 fall away.
        Assert.Equal([new("gold", 100), new("bonus_moves", 3)], KelvoDesk.AppUpdates.Reward);
        Assert.True(KelvoDesk.IsComponentsEnabled(KelvoDesk.Components.Storage | KelvoDesk.Components.User));

        var stamps = new HashSet<long>();
        // The event opens on day 2 for 3 days, and again every 10. Day 4 is in round 0 and below 2
        // + 3, so On; day 5 is not below 5, so Off; day 12 is in round (12 - 2) / 10 = 1, which
        // opens on day 12, so On again.
        foreach (var (day, state) in new[] { (4, GameEventStateType.On), (5, GameEventStateType.Off), (12, GameEventStateType.On) })
        {
            server.Api.DaysAhead = day;
            KelvoDesk.Suspend();
            KelvoDesk.Resume();
            // While the old session still counts as signed in, the next line would pass at once
            // and the old plan would be read.
            Until(() => !KelvoDesk.IsLoggedIn);
            Until(() => KelvoDesk.IsLoggedIn);
            var planned = KelvoDesk.GameEvents.FindGameEvent("fair")!;
            Assert.Equal((state, 60, 5, "12"), (planned.State, planned.Active, planned.Finishing, planned.Condition.Parameter));
            stamps.Add(planned.ActivationDate);
        }
        // Days 4 and 5 belong to the opening on day 2, day 12 to the next one, so three logins
        // give two dates.
        Assert.Equal(2, stamps.Count);
    }
}
