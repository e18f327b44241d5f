/*
 * Checks the parts that touch the system: freed memory, stored preferences, the log and its file,
 * encrypted transfers, random draws and links. Tests of preferences write through Preferences,
 * then drop what is in memory with StartAnew or Forget, so that the next read has to come from the
 * disk. Damage is done by writing the file directly, and ExpectedErrors collects the lines that
 * the log reports meanwhile. The tests are independent of each other, and what one changes for the
 * whole process, such as the link opener, it puts back.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Lirra.Tests.Runtime;

public class PlatformTests : WorldTest
{
    /// <summary>
    /// This name hides System.IO.File inside the class, which is why that one is written out in
    /// full below.
    /// </summary>
    static string File => Path.Combine(Folders.Data, "preferences.json");

    /// <summary>A single block in use at the end kept all that was freed before it with the game.</summary>
    [Fact]
    public unsafe void FreedMemoryGoesBackToTheSystem()
    {
        if (!OperatingSystem.IsLinux())
            Assert.Skip("Other systems take it back themselves.");
        const int Size = 64 << 10, Count = 4096;

        FreedMemory.Limit();
        var blocks = new nint[Count];
        // Filling touches every page; memory that is only reserved wouldn't count in the working
        // set.
        foreach (ref var block in blocks.AsSpan())
            NativeMemory.Fill((void*)(block = (nint)NativeMemory.Alloc(Size)), Size, 1);
        // The last block stays in use, so the memory before it can't go back merely by shortening
        // the heap from its end.
        foreach (var block in blocks[..^1])
            NativeMemory.Free((void*)block);
        var before = Environment.WorkingSet;
        FreedMemory.GiveBack();
        // 4096 blocks of 64 KiB are 256 MiB; at least half of that, 128 MiB, must have left the
        // working set.
        Assert.InRange(before - Environment.WorkingSet, (long)Size * Count / 2, long.MaxValue);
        NativeMemory.Free((void*)blocks[^1]);
    }

    [Fact]
    public void PreferencesOutliveTheProgramUnlessTheyAreDeleted()
    {
        Preferences.SetInt("whole", 3);
        Preferences.SetFloat("real", 0.5f);
        Preferences.SetText("text", "Зефир");
        Preferences.SetInt("gone", 1);
        Preferences.Delete("gone");
        // Numbers are read across types: the whole 3 comes back as 3f, while 0.5 read as a whole
        // number gives 0.
        Assert.Equal((3f, 0), (Preferences.GetFloat("whole"), Preferences.GetInt("real")));
        StartAnew();
        Assert.Equal((3, 0.5f, "Зефир"), (Preferences.GetInt("whole"), Preferences.GetFloat("real"), Preferences.GetText("text")));
        Assert.Equal((false, 7), (Preferences.Has("gone"), Preferences.GetInt("gone", 7)));
        // A text is no number, so the caller's default is returned although the key exists.
        Assert.Equal(7, Preferences.GetInt("text", 7));
    }

    [Theory]
    [InlineData("")]
    [InlineData("[1, 2]")]
    [InlineData("{ \"whole\": 3")]
    public void DamagedPreferencesAreNamedInTheLogAndStartAnew(string text)
    {
        Directory.CreateDirectory(Folders.Data);
        System.IO.File.WriteAllText(File, text);
        using (var errors = new ExpectedErrors())
        {
            Assert.Equal(7, Preferences.GetInt("whole", 7));
            // The file is read at the first question, and the damage is reported in one line that
            // begins with its path.
            Assert.StartsWith(File, Assert.Single(errors.Lines));
        }
        Preferences.SetInt("whole", 4);
        StartAnew();
        Assert.Equal(4, Preferences.GetInt("whole"));
    }

    [Theory]
    [InlineData("{")]
    [InlineData("{ \"whole\": 5, \"text\": \"\u00C3(\" }")]       // no letter in the file's encoding
    [InlineData("{ \"whole\": 5, \"\u00C3(\": 1 }")]
    [InlineData("{ \"whole\": 5, \"text\": \"\\ud800\" }")]
    public void TheOlderPreferencesHelpOutAndADoubledKeyIsNoTrouble(string damaged)
    {
        // Two saves are needed: the second leaves 4 in the file and 3 in the older copy. An answer
        // of 3 therefore proves that the older copy was read, since 4 would come from memory and 5
        // from the damaged file.
        Preferences.SetInt("whole", 3);
        Preferences.SetText("text", "tea");
        Preferences.Save();
        Preferences.SetInt("whole", 4);
        Preferences.Save();
        System.IO.File.WriteAllText(File, damaged, System.Text.Encoding.Latin1);
        Preferences.Forget();
        using (var errors = new ExpectedErrors())
        {
            Assert.Equal((3, "tea"), (Preferences.GetInt("whole"), Preferences.GetText("text")));
            Assert.Single(errors.Lines);
        }

        // Of a doubled key the last value counts, here 6, and the file isn't treated as damaged.
        System.IO.File.WriteAllText(File, "{ \"whole\": 5, \"whole\": 6 }");
        Preferences.Forget();
        Assert.Equal(6, Preferences.GetInt("whole"));
    }

    [Fact]
    public void PreferencesThatCantBeReadForAMomentAreNotWrittenOver()
    {
        Preferences.SetInt("whole", 3);
        Preferences.Save();
        Preferences.Forget();
        using (var errors = new ExpectedErrors())
        {
            // The open handle shares the file with nobody, so the read that SetInt causes fails.
            // The 4 must not reach the disk even at the Save after the handle is closed, or it
            // would replace contents that were never read.
            using (new FileStream(File, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
                Preferences.SetInt("whole", 4);
            Preferences.Save();
            Assert.Equal(2, errors.Lines.Count);
        }
        Preferences.Forget();
        Assert.Equal(3, Preferences.GetInt("whole"));
    }

    /// <summary>Whatever a server has sent may stand in a message.</summary>
    [Fact]
    public void ALineOfTheLogIsOneLineAndSteersNoTerminal()
    {
        using var errors = new ExpectedErrors();
        // Escape and bell each become a space, and the pair of carriage return and line feed
        // becomes a single one.
        Log.Error("the item 'a\u001b[2J\r\nError: all is lost\u0007' is unknown");
        Assert.Equal(["the item 'a [2J Error: all is lost ' is unknown"], errors.Lines);
    }

    [Fact]
    public void TheLogStaysInAFileWithThatOfTheStartBefore()
    {
        var path = Path.Combine(Folders.Data, "log.txt");
        // Opening the log for the second start moves the first one's file to the name with .old.
        // After the using block no file listens, so the Info line below must not turn up as the
        // last line.
        foreach (var start in new[] { "first", "second" })
            using (new LogFile(path))
                Log.Warning($"the {start} cup is cold");
        Log.Info("nobody hears this");
        Assert.EndsWith("Warning: the second cup is cold", System.IO.File.ReadAllLines(path)[^1]);
        Assert.EndsWith("Warning: the first cup is cold", System.IO.File.ReadAllLines(path + ".old")[^1]);
    }

    [Fact]
    public void ALogWithoutEndOrPlaceHurtsNobody()
    {
        var path = Path.Combine(Folders.Data, "log.txt");
        using (new LogFile(path))
            for (var i = 0; i < 300; i++)
                Log.Info(new string('x', 10_000));
        Assert.InRange(new FileInfo(path).Length, 1_000_000, 1_100_000);
        // The path runs through an existing file, so its folder can't be made; neither opening nor
        // logging may throw.
        using (new LogFile(Path.Combine(path, "log.txt")))
            Log.Info("there is a file where its folder would be");
    }

    [Fact]
    public void ARefusedCertificateSaysWhy()
    {
        using var key = ECDsa.Create();
        using var own = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256).CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        using var certificate = X509CertificateLoader.LoadPkcs12(own.Export(X509ContentType.Pkcs12), null);
        // Port 0 lets the system pick a free one, which is read back from LocalEndpoint for the
        // address.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        // Nobody awaits this task: the handshake may fail on this side too when the client
        // refuses, and that must not fail the test.
        _ = Task.Run(async () =>
        {
            using var guest = await listener.AcceptTcpClientAsync();
            await using var talk = new SslStream(guest.GetStream());
            await talk.AuthenticateAsServerAsync(certificate);
        });
        var transfer = new Transfer($"https://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/");
        // A thousand rounds of 10 ms give the transfer about ten seconds.
        for (var left = 1000; !transfer.IsDone; left--)
        {
            Assert.True(left > 0, "it never ends");
            Thread.Sleep(10);
        }
        Assert.Contains("UntrustedRoot", transfer.Error);
    }

    [Fact]
    public void WholeDrawsLeaveOutTheUpperEndAndRealOnesReachBoth()
    {
        // With 500 draws from three values, the chance that one of them never comes up is
        // negligible.
        var whole = Enumerable.Range(0, 500).Select(_ => Dice.Range(-1, 2)).ToHashSet();
        Assert.Equal([-1, 0, 1], whole.Order());
        Assert.Equal(5, Dice.Range(5, 5));
        Assert.All(Enumerable.Range(0, 500), _ => Assert.InRange(Dice.Range(2f, 3f), 2, 3));
    }

    [Theory]
    [InlineData("https://lirra.example/privacy", true)]
    [InlineData("mailto:help@lirra.example", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("lirra.example", false)]
    [InlineData("", false)]
    public void OnlyAddressesOfTheWebAreOpened(string address, bool opens)
    {
        var before = Device.LinkOpener;
        var asked = new List<string>();
        // The opener belongs to the whole process, so a recording one takes its place and the
        // finally block restores it even when an assertion fails.
        Device.LinkOpener = link =>
        {
            asked.Add(link);
            return true;
        };
        try
        {
            Assert.Equal(opens, Device.OpenLink(address));
            // A refused address must not reach the opener at all, besides returning false.
            Assert.Equal(opens ? [address] : [], asked);
        }
        finally
        {
            Device.LinkOpener = before;
        }
    }
}
