/*
 * Checks where Keyring keeps secrets and how it deals with a vault that is missing, closed or slow
 * to answer. The first test swaps in a Drawer through the static OtherVault and follows a secret
 * from the file into the vault. The other two use SecretService, once against real daemons on a
 * private bus and once against a socket that never replies. Throughout, a vault that isn't there
 * gives null or false, while one that can't be read for now throws ClosedException, so that
 * callers can tell the two apart.
 */
using System.Diagnostics;
using System.Net.Sockets;

namespace Lirra.Tests.Runtime;

public class KeyringTests : WorldTest
{
    /// <summary>
    /// A vault in memory whose two flags a test switches at will. A closed one throws on reading
    /// even if it isn't there, and in either state writing returns false and keeps the old text.
    /// </summary>
    sealed class Drawer : Vault
    {
        public string? Kept;
        public bool IsThere = true, IsClosed;

        public override string? Read() => IsClosed ? throw new ClosedException() : IsThere ? Kept : null;

        public override bool TryWrite(string text)
        {
            if (IsThere && !IsClosed)
                Kept = text;
            return IsThere && !IsClosed;
        }
    }

    /// <summary>
    /// The text of all files in the data folder, to see whether a secret lies there readable.
    /// </summary>
    static string Files => string.Concat(Directory.GetFiles(Folders.Data).Select(File.ReadAllText));

    [Fact]
    public void TheSystemTakesOverWhatLayInTheFile()
    {
        var drawer = new Drawer { IsThere = false };
        Keyring.OtherVault = drawer;
        Assert.Equal("", Keyring.Get("password"));
        Keyring.Set(("password", "secret-1"));
        Keyring.Set(("password", "secret-2"));
        Assert.Equal("secret-2", Keyring.Get("password"));
        // On Windows the file isn't expected to hold the secret as plain text, so this check is
        // left out there.
        Assert.True(OperatingSystem.IsWindows() || Files.Contains("secret-2"));

        drawer.IsThere = true;
        // Reading is what moves the secret: once the vault is there, this call hands it over and
        // the file loses it. The second Get below must then find it in the vault.
        Assert.Equal("secret-2", Keyring.Get("password"));
        Assert.DoesNotContain("secret", Files);
        Assert.Equal("secret-2", Keyring.Get("password"));
        Keyring.Set(("password", "secret-3"));
        Assert.DoesNotContain("secret", Files);

        drawer.IsClosed = true;
        // A closed vault must not look like an empty one, or the caller would take the secret for
        // missing.
        Assert.ThrowsAny<IOException>(() => Keyring.Get("password"));
        (drawer.IsClosed, drawer.IsThere) = (false, false);
        Keyring.Set(("password", "secret-4"));                  // it has gone: what comes now counts, also when it is back
        drawer.IsThere = true;
        Assert.Equal("secret-4", Keyring.Get("password"));
        // The vault still held the third secret; the newer one from the file had to replace it.
        Assert.Contains("secret-4", drawer.Kept);
    }

    /// <summary>On a bus of its own, with a keyring that nobody else uses.</summary>
    [Fact]
    public async Task TheKeyringOfALinuxDesktopKeepsSecrets()
    {
        Assert.SkipUnless(File.Exists("/usr/bin/dbus-daemon") && File.Exists("/usr/bin/gnome-keyring-daemon"), "there is no keyring on this machine");
        Directory.CreateDirectory(Folders.Data);
        using var bus = Start("dbus-daemon", "--session --nofork --print-address", "");
        // The daemon prints its address as its first line, and everything after this needs it.
        var address = (await bus.StandardOutput.ReadLineAsync())!;
        using var keyring = Start("gnome-keyring-daemon", "--foreground --unlock --components=secrets", address);
        try
        {
            keyring.StandardInput.Write("open");
            // The daemon reads the password for unlocking up to the end of its input, so it would
            // wait on without this.
            keyring.StandardInput.Close();
            await Task.WhenAny(keyring.StandardOutput.ReadLineAsync(), Task.Delay(3000));       // it is ready when it has said something
            var text = "";
            // The service may still refuse at first, so there are up to 50 tries with pauses of 20
            // ms. Two writes show that the later one replaces the earlier, and a new SecretService
            // reads, so the text can't come from the instance that wrote it.
            for (var left = 50; text != "Зефир" && left > 0; left--)
            {
                var service = new SecretService(address);
                text = service.TryWrite("tea") && service.TryWrite("Зефир") ? new SecretService(address).Read() : "";
                await Task.Delay(20);
            }
            Assert.Equal("Зефир", text);
        }
        finally
        {
            // Disposing a Process only lets go of its handle; without Kill the daemons would
            // outlive the test.
            keyring.Kill();
            bus.Kill();
            keyring.WaitForExit();
            bus.WaitForExit();
        }
        // With the bus gone there is no keyring at all, which is null and false rather than an
        // exception.
        Assert.Null(new SecretService(address).Read());
        Assert.False(new SecretService(address).TryWrite("tea"));
    }

    /// <summary>Right after the login it may only be starting. Whoever took that for "there is none" would get a new account for good.</summary>
    [Fact]
    public void AKeyringThatDoesntAnswerYetIsNotAnEmptyOne()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "only Linux asks over a bus");
        Directory.CreateDirectory(Folders.Data);
        var path = Path.Combine(Folders.Data, "bus");
        using var bus = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        bus.Bind(new UnixDomainSocketEndPoint(path));
        // The system accepts connections for a listening socket by itself, so the service gets
        // through but waits for an answer in vain.
        bus.Listen();
        var service = new SecretService($"unix:path={path}");
        // The second round uses the same service: one failure must not make it report an empty
        // keyring from then on.
        for (var i = 0; i < 2; i++)
            Assert.Throws<ClosedException>(service.Read);
        bus.Close();
        Assert.Null(new SecretService($"unix:path={path}").Read());
    }

    /// <summary>
    /// Home, data and runtime folders all point to the test's folder, which keeps the daemons away
    /// from the user's own keyring.
    /// </summary>
    static Process Start(string program, string arguments, string address) => Process.Start(new ProcessStartInfo(program, arguments)
    {
        RedirectStandardInput = true,
        RedirectStandardOutput = true,
        RedirectStandardError = true,
        Environment = { ["DBUS_SESSION_BUS_ADDRESS"] = address, ["HOME"] = Folders.Data, ["XDG_DATA_HOME"] = Folders.Data, ["XDG_RUNTIME_DIR"] = Folders.Data },
    })!;

    public override void Dispose()
    {
        // The field is static, so a drawer left in it would serve later tests as well.
        Keyring.OtherVault = null;
        base.Dispose();
    }
}
