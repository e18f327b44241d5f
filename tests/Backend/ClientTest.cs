/*
 * Gives each test a practice server on a fresh temporary folder and clears both away afterwards.
 * The constructor starts no client: a test prepares its server, calls StartClient and then waits
 * with Until, which runs frames by hand so that answers from other threads can arrive.
 */
using Lirra.Server;

namespace Lirra.Tests.Backend;

/// <summary>The client library in an empty world, with a server of its own.</summary>
public abstract class ClientTest : WorldTest
{
    protected readonly string served = Directory.CreateTempSubdirectory("lirra-server").FullName;
    protected readonly LocalServer server;
    /// <summary>
    /// Patience is static, so the value found here is put back in Dispose for later tests.
    /// </summary>
    readonly float patience = Transfer.Patience;

    protected ClientTest()
    {
        server = new(served);
        Transfer.Patience = 1;
    }

    protected void StartClient()
    {
        SdkInitializer.AttachToHost(new GameObject("Host"));
        KelvoDesk.Initialize("http://127.0.0.1", server.Port, "game");
    }

    /// <summary>Frames that leave the other threads time.</summary>
    protected static void Until(Func<bool> condition, string what = "it happened")
    {
        // Gives up after 3000 frames, so a condition that never holds fails instead of hanging.
        for (var left = 3000; !condition(); left--)
        {
            Assert.True(left > 0, $"waited in vain until {what}");
            Frames(1);
            Thread.Sleep(1);
        }
    }

    protected static void Answered() => Until(() => Transfer.UnderWay == 0, "all is answered");

    /// <summary>The last part of each path asked for.</summary>
    protected string Asked
    {
        get
        {
            lock (server.Asked)
                return string.Join(' ', server.Asked.Select(path => path.Split('/')[^1]));
        }
    }

    public override void Dispose()
    {
        Transfer.Patience = patience;
        base.Dispose();
        // The server goes before the folder it serves from.
        server.Dispose();
        Directory.Delete(served, recursive: true);
    }
}
