/*
 * Checks how a player's profile is saved and read back: its JSON text, the deflated and enciphered
 * bytes around it, the files on disk and the game clock put right on reading. WithGold makes saves
 * that can be told apart, while FromText and ToText pack and unpack the text, so that a test can
 * feed or see the bare JSON. To play the passing of time, tests move now, uptime and the
 * DeviceClock settings between a save and a read. FileAt(0) is the newest save and FileAt(1) the
 * one before, so the order of writes decides what a test finds.
 */
using System.IO.Compression;
using System.Text;
using System.Text.Json;

namespace Lirra.Tests.Profile;

public class SavingTests : ProfileTest
{
    static UserProfile Read() => UserProfileUtils.ReadProfileFromDevice();

    /// <summary>
    /// The gold marks a save: tests write different amounts and tell by the amount which save came
    /// back.
    /// </summary>
    static UserProfile WithGold(long gold)
    {
        var profile = UserProfileUtils.GetDefaultProfile();
        profile["gold"] = gold;
        return profile;
    }

    /// <summary>
    /// Packs any text the way a save is packed, so the reader can be handed bad JSON in good
    /// wrapping.
    /// </summary>
    static byte[] FromText(string text) => UserProfileUtils.CompressBytes(Encoding.UTF8.GetBytes(text));

    static string ToText(UserProfile profile) => Encoding.UTF8.GetString(UserProfileUtils.DecompressBytes(UserProfileUtils.WriteProfileToMemory(profile)));

    [Fact]
    public void TheTextHasItsKeysInOrderAndNothingElse()
    {
        var profile = WithGold(7);
        // Asking for a level makes its entry, which is why L1 turns up in the text below.
        profile.GetLevel("L1").grade = 3;
        var text = ToText(profile);
        using var json = JsonDocument.Parse(text);
        // The literal's line breaks become single spaces, like those that join the names. A
        // missing, extra or moved key fails, so a new field of the save must be written here at
        // its place.
        Assert.Equal(
            """
            systemUptime timeBias deviceId lastSave lastSyncTime name sessionId guid appVersion currentLevel nextTvBonus nextLifeTime
            nextDailyReward nextFreeLot dailyRewardStep inventory levels locations quests activities dailySpans nodeLong nodeString
            nodeDouble messages tutorial ratedAppVersion lastPurchaseDate purchaseIndex purchaseAmount playableScheduled appUpdatesData
            bonusMovesData likeTheGameRewardReceived connectedFB player mood moodPopupCount growables abTests secrets gameEvents
            episodeRaces spinWheel safesData
            """.ReplaceLineEndings(" "),
            string.Join(" ", json.RootElement.EnumerateObject().Select(key => key.Name)));
        // A ProtectedLong is saved by its _value. The expected text makes a fresh one from the
        // same number, so equal numbers must give equal _values.
        Assert.Contains($"\"currentLevel\":{{\"_value\":{new ProtectedLong(1)._value}}}", text);
        Assert.Contains($"\"inventory\":[{{\"name\":\"gold\",\"count\":{{\"_value\":{new ProtectedLong(7)._value}}}}}]", text);
        Assert.Contains("\"levels\":[{\"levelId\":\"L1\",\"score\":0,\"rewarded\":false,\"wins\":0,\"loses\":0,\"attemptsCount\":0,\"grade\":3,", text);
        Assert.Contains("\"playableScheduled\":\"\"", text);
    }

    /// <summary>Deciphers by the format's own description, bit by bit.</summary>
    [Fact]
    public void BytesAreDeflatedAndEncipheredAsTold()
    {
        var packed = UserProfileUtils.CompressBytes(Encoding.UTF8.GetBytes("tea"));
        // The starting state of the traditional ZIP stream cipher. The key bytes go through Update
        // before the first packed byte, and from then on the state depends on all bytes deciphered
        // so far.
        uint[] keys = [0x12345678, 0x23456789, 0x34567890];
        foreach (var value in "Wq7e#Lm2p[Rv;Hs-Yb49uo"u8)
            Update(value);
        for (var i = 0; i < packed.Length; i++)
        {
            // The mask is bits 8 to 15 of the product below. The product can pass the range of
            // int, but wrapping leaves those bits as they are.
            var mixed = (ushort)(keys[2] | 2);
            // The assignment yields the deciphered byte, and that one goes into Update, not the
            // enciphered one. The mask must come from the state before this byte.
            Update(packed[i] ^= (byte)(mixed * (mixed ^ 1) >> 8));
        }
        using var plain = new StreamReader(new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress));
        Assert.Equal("tea", plain.ReadToEnd());

        // Each key is fed with the new value of the one before, so these lines can't change
        // places. The multiplication relies on wrapping at 32 bits.
        void Update(byte value)
        {
            keys[0] = Crc(keys[0], value);
            keys[1] = (keys[1] + (keys[0] & 255)) * 134775813 + 1;
            keys[2] = Crc(keys[2], (byte)(keys[1] >> 24));
        }

        // One byte's step of CRC-32, bit by bit in place of a table: the product is the polynomial
        // if the lowest bit is set, else 0. The cipher uses it without the usual inversions.
        static uint Crc(uint crc, byte value)
        {
            crc ^= value;
            for (var bit = 0; bit < 8; bit++)
                crc = crc >> 1 ^ (crc & 1) * 0xEDB88320;
            return crc;
        }
    }

    [Fact]
    public void EverythingComesBack()
    {
        Assert.Equal([1, 2], UserProfileUtils.DecompressObject<int[]>(UserProfileUtils.CompressObject(new[] { 1, 2 }))!);
        var profile = WithGold(12);
        profile.CurrentLevel = 8;
        profile.Mood = 3;
        profile["unlimited_lifes"] = TimeSpan.FromMinutes(10).Ticks;
        profile.SetLong("n", long.MinValue);
        profile.SetString("s", "Täglich ☕ \"\\\n");
        profile.SetDouble("d", double.MaxValue);
        profile.GetLocation("Garden").playables.Add("hello");
        profile.GetQuestData("q").state = Quests.QuestState.Reward;
        profile.GetEpisodeRaceData("r").participantsData.Add(new("me", EpisodeRaces.ParticipantType.Player) { timeData = { 4, 5 } });
        profile.GetGrowableData().Add(new() { slotId = "bed", finishAt = { Value = 99 } });
        profile.GetSafeData(SafeType.PiggyBank).content.Add(new() { id = "gold", count = 4 });
        profile.NextDailyReward = now.AddDays(1);
        profile.SetTutorialDone("First");
        UserProfileUtils.WriteProfileOnDevice(profile);
        // Comparing whole texts also covers fields not set above. The guid is cut out, so it may
        // differ between the two.
        Assert.Equal(WithoutGuid(ToText(profile)), WithoutGuid(ToText(Read())));

        // Clock and uptime go on by the same amount, so the four minutes count as truly passed: of
        // ten minutes six are left.
        now += TimeSpan.FromMinutes(4);
        uptime += TimeSpan.FromMinutes(4);
        var read = Read();
        Assert.Equal((12, 8, TimeSpan.FromMinutes(6).Ticks), (read["gold"], read.CurrentLevel, read["unlimited_lifes"]));

        static string WithoutGuid(string text) => System.Text.RegularExpressions.Regex.Replace(text, "\"guid\":\"[^\"]{36}\"", "");
    }

    [Fact]
    public void TheNewestReadableSaveCountsAndUnreadableOnesAreKept()
    {
        Assert.Equal((1, 0), (Read().CurrentLevel, Directory.GetFiles(Folders.Data).Length));
        byte[]? told = null;
        UserProfileUtils.OnProfileSaved += Note;
        UserProfileUtils.WriteProfileOnDevice(WithGold(1));
        UserProfileUtils.WriteProfileOnDevice(WithGold(2));
        UserProfileUtils.OnProfileSaved -= Note;
        Assert.Equal(File.ReadAllBytes(FileAt(0)), told);

        // After two writes gold 2 lies at 0 and gold 1 at 1. With the newest spoiled, the older
        // one is read and put back at 0, and the spoiled file is kept under a numbered name.
        File.WriteAllText(FileAt(0), "spilled tea");
        Assert.Equal(1, Read()["gold"]);
        Assert.Equal(File.ReadAllBytes(FileAt(1)), File.ReadAllBytes(FileAt(0)));
        Assert.Equal("spilled tea", File.ReadAllText(FileAt(0) + ".unreadable-1"));

        File.WriteAllText(FileAt(0), "spilled");
        File.WriteAllText(FileAt(1), "again");
        Assert.Equal(0, Read()["gold"]);
        UserProfileUtils.WriteProfileOnDevice(WithGold(3));
        // One file was kept from the first spoiling and two from the second, which makes three.
        Assert.Equal((3, 3), (Read()["gold"], Directory.GetFiles(Folders.Data, "*.unreadable-*").Length));

        void Note(byte[] bytes) => told = bytes;
    }

    /// <summary>The device's id lies among the preferences. One letter of it has lost a bit.</summary>
    [Fact]
    public void ADamagedNeighbourCostsNoSave()
    {
        UserProfileUtils.WriteProfileOnDevice(WithGold(5));
        // 0xB1 is a UTF-8 continuation byte with nothing before it to continue, so this file is
        // not valid text.
        File.WriteAllBytes(Path.Combine(Folders.Data, "preferences.json"), [.. "{ \"DeviceId\": \"6b"u8, 0xB1, .. "\" }"u8]);
        // Drops the preferences held in memory and the device name set for tests, so the id has to
        // come from the damaged file.
        Preferences.Forget();
        DeviceClock.Device = null;
        using (var errors = new ExpectedErrors())
        {
            Assert.Equal(5, Read()["gold"]);
            Assert.Contains("preferences.json", Assert.Single(errors.Lines));
        }
        Assert.Empty(Directory.GetFiles(Folders.Data, "*.unreadable-*"));
    }

    [Fact]
    public void AFailedSaveIsToldAndCostsNothing()
    {
        UserProfileUtils.WriteProfileOnDevice(WithGold(1));
        UserProfileUtils.WriteProfileOnDevice(WithGold(2));
        string? told = null;
        EventsAssistant.main.Event.Attention.Add(message => told = message);
        Directory.CreateDirectory(Path.Combine(Folders.Data, "data.new"));             // no file can be written there
        using var errors = new ExpectedErrors();
        // A save goes to data.new first, so failing there leaves gold 1 and gold 2 on disk as they
        // were.
        UserProfileUtils.WriteProfileOnDevice(WithGold(3));
        UserProfileUtils.WriteProfileOnDevice(WithGold(4));
        Assert.NotNull(told);
        Assert.Equal(2, errors.Lines.Count);
        Assert.Equal(2, Read()["gold"]);
        Directory.Delete(Path.Combine(Folders.Data, "data.new"));
        UserProfileUtils.WriteProfileOnDevice(WithGold(5));                            // else the next game would tell of it
        Assert.Equal(5, Read()["gold"]);
    }

    public static TheoryData<Exception> Elsewhere
        => [new AssetException("settings/profile.xml", 1, "no password"), new UnauthorizedAccessException("locked"), new OutOfMemoryException()];

    [Theory]
    [MemberData(nameof(Elsewhere))]
    public void TroubleElsewhereTouchesNoSave(Exception trouble)
    {
        UserProfileUtils.WriteProfileOnDevice(WithGold(1));
        UserProfileUtils.WriteProfileOnDevice(WithGold(2));
        using (var errors = new ExpectedErrors())
        {
            // These exceptions tell nothing about the save's own bytes. After such a read the
            // writes are refused, or gold 0 would replace a good save the game hasn't seen. The
            // successful read further down lets writing go on.
            Assert.Null(ProfileFiles.Read<string>(_ => throw trouble));
            UserProfileUtils.WriteProfileOnDevice(WithGold(0));
            UserProfileUtils.WriteProfileOnDevice(WithGold(0));
            Assert.Equal(3, errors.Lines.Count);
        }
        Assert.Equal(2, Read()["gold"]);
        UserProfileUtils.WriteProfileOnDevice(WithGold(3));
        Assert.Equal(3, Read()["gold"]);
    }

    [Fact]
    public async Task WhoReadsWhileAnotherSavesFindsTheNewestSave()
    {
        ProfileFiles.Write(BitConverter.GetBytes(1));          // who reads between the first two would put the older one back
        // The numbers rise with each write, so a lower one than the last would mean that an older
        // save passed for the newest. A null from Read would make ToInt32 throw.
        var writer = Task.Run(() =>
        {
            for (var save = 2; save <= 150; save++)
                ProfileFiles.Write(BitConverter.GetBytes(save));
        });
        var (last, reads) = (1, 0);
        for (; !writer.IsCompleted; reads++)
        {
            var save = BitConverter.ToInt32(ProfileFiles.Read(bytes => bytes));
            Assert.InRange(save, last, 150);
            last = save;
        }
        // Brings up an exception of the writer, which the loop above would take for a normal end.
        await writer;
        // With few reads the two would hardly have overlapped, and the test would show nothing.
        Assert.True(reads > 20, $"only {reads} reads");
    }

    /// <summary>
    /// Each text is well packed, so the refusal must come from reading the JSON, and as null, not
    /// as an exception. Among the numbers, -1 and the largest long lie outside the ticks of a
    /// DateTime, 1e999 is beyond double and 99999999999 beyond int.
    /// </summary>
    public static TheoryData<string> Broken => new()
    {
        "", "[]", "null", "7", "{", "{\"levels\":[7]}", "{\"levels\":{}}", "{\"inventory\":[null]}", "{\"currentLevel\":5}",
        "{\"nextLifeTime\":-1}", "{\"nextLifeTime\":9223372036854775807}", "{\"deviceId\":\"this device\",\"timeBias\":9223372036854775807}",
        "{\"purchaseAmount\":1e999}", "{\"mood\":{\"_value\":99999999999}}", "{\"dailySpans\":[\"a\"]}",
        "{\"messages\":" + new string('[', 100_000), "{\"name\":\"\\ud800\"}" + new string('x', 1000),
    };

    [Theory]
    [MemberData(nameof(Broken))]
    public void WhatIsNoProfileIsRefused(string text) => Assert.Null(UserProfileUtils.ReadProfileFromMemory(FromText(text)));

    [Fact]
    public void DoubledEntriesAndNullsCostNoSave()
    {
        // Of two entries with one id the first counts. A null list reads as an empty one, and an
        // unknown key is passed over.
        var read = UserProfileUtils.ReadProfileFromMemory(FromText(
            "{\"levels\":[{\"levelId\":\"a\",\"score\":1},{\"levelId\":\"a\",\"score\":2}],\"quests\":null,\"name\":null,\"what\":[{}]}"));
        Assert.Equal(1, read!.GetLevel("a").score);
        Assert.Equal("", read.GetQuestData("q").questId[1..]);
    }

    [Fact]
    public void CutAndDamagedBytesAreRefusedOrRead()
    {
        var whole = UserProfileUtils.WriteProfileToMemory(WithGold(5));
        var random = new Random(3);
        for (var i = 0; i < 2000; i++)
        {
            // Even rounds cut the save short and flip up to three bits; odd rounds flip one to
            // three bits in a full copy. The copy keeps whole unharmed for later rounds.
            byte[] damaged = i % 2 == 0 ? whole[..random.Next(whole.Length)] : [.. whole];
            for (var hits = random.Next(i % 2, 4); hits > 0 && damaged.Length > 0; hits--)
                damaged[random.Next(damaged.Length)] ^= (byte)(1 << random.Next(8));
            // Nothing is asserted, for the test fails by an exception. Damage may go unnoticed,
            // but what was read must be fit to be saved again.
            if (UserProfileUtils.ReadProfileFromMemory(damaged) is { } read)
                UserProfileUtils.WriteProfileToMemory(read);
        }
    }

    /// <summary>A few kilobytes may unpack to anything; the reader stops early.</summary>
    [Fact]
    public void ABombOfBytesTakesNoMemory()
    {
        var bomb = UserProfileUtils.CompressBytes(new byte[400 << 20]);
        var before = GC.GetTotalAllocatedBytes(precise: true);
        Assert.Null(UserProfileUtils.ReadProfileFromMemory(bomb));
        File.WriteAllBytes(FileAt(0), new byte[ProfileCipher.MostBytes + 1]);
        Assert.Equal(1, Read().CurrentLevel);
        // This counts memory that was freed again too. The 400 MiB array is left out because it
        // was made before the first count.
        Assert.InRange(GC.GetTotalAllocatedBytes(precise: true) - before, 0, 100 << 20);
    }

    [Theory]
    [InlineData(60, 0, "this device", -60)]                     // the clock was set an hour on
    [InlineData(-60, 0, "this device", 60)]
    [InlineData(0.3, 0, "this device", 0)]                      // within the tolerance
    [InlineData(60, -300, "this device", 0)]                    // switched on anew since
    [InlineData(60, 0, "another", 0)]
    public void TheGameClockMindsOnlyTimeThatPassed(double clockMoved, int uptimeMoved, string device, double bias)
    {
        UserProfileUtils.WriteProfileOnDevice(WithGold(1));
        // In the first case the clock goes on by 70 minutes and the uptime by 10, so 60 never
        // passed and the bias is -60. With -300 the uptime ends 290 minutes lower than at the
        // save, which means a restart, and no bias can be worked out.
        now += TimeSpan.FromMinutes(10 + clockMoved);
        uptime += TimeSpan.FromMinutes(10 + uptimeMoved);
        DeviceClock.Device = device;
        Assert.Equal(TimeSpan.FromMinutes(bias), Read().TimeBias);
    }

    /// <summary>What the computer tells as its uptime stands still then, so it isn't asked.</summary>
    [Fact]
    public void TheGameClockRunsOnWhileTheComputerSleeps()
    {
        UserProfileUtils.WriteProfileOnDevice(WithGold(1));
        (now, DeviceClock.Uptime) = (now.AddHours(8), null);
        Assert.Equal(now, Read().SyncTime);

        // An earlier version took the sleep for a wrong clock, and saved that.
        DeviceClock.Uptime = () => uptime;
        var wronged = WithGold(1);
        // SyncTime is the clock plus this bias, so if it still held, the read below would lie
        // eight hours back.
        wronged.TimeBias = TimeSpan.FromHours(-8);
        UserProfileUtils.WriteProfileOnDevice(wronged);
        DeviceClock.Uptime = null;
        Assert.Equal(now, Read().SyncTime);

        // What the server has told of the time stays.
        wronged.TimeBias = TimeSpan.FromHours(3);
        UserProfileUtils.WriteProfileOnDevice(wronged);
        Assert.Equal(now.AddHours(3), Read().SyncTime);
    }

    /// <summary>In the night between, the clocks of Berlin go on by an hour.</summary>
    [Theory]
    [InlineData("Europe/Berlin", false)]
    [InlineData("Europe/Berlin", true)]
    [InlineData("America/New_York", false)]
    public void NeitherSummerTimeNorAJourneyIsTimeThatPassed(string destination, bool isSavedByOlderVersion)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "there only the player can choose the zone");
        var home = Environment.GetEnvironmentVariable("TZ");
        // This is 21:00 in Berlin. Eleven hours later it is 9:00 there, twelve hours on by the
        // wall, and 3:00 in New York, six hours on. Eleven have truly passed, so one of the twelve
        // is left.
        var moment = new DateTimeOffset(2026, 3, 28, 20, 0, 0, TimeSpan.Zero);
        (DeviceClock.Source, DeviceClock.Uptime) = (() => TimeZoneInfo.ConvertTime(moment, TimeZoneInfo.Local), null);
        try
        {
            GoTo("Europe/Berlin");
            var profile = WithGold(1);
            profile["unlimited_lifes"] = TimeSpan.FromHours(12).Ticks;
            var saved = ToText(profile);
            // The pattern stops before the closing bracket, so the list is emptied and the text
            // stays valid JSON.
            if (isSavedByOlderVersion)                          // which knew the clock on the wall alone
                saved = System.Text.RegularExpressions.Regex.Replace(saved, "\"nodeLong\":\\[[^]]+", "\"nodeLong\":[");
            moment = moment.AddHours(11);
            GoTo(destination);
            Assert.Equal(TimeSpan.FromHours(1).Ticks, UserProfileUtils.ReadProfileFromMemory(FromText(saved))!["unlimited_lifes"]);
        }
        finally
        {
            GoTo(home);
        }

        static void GoTo(string? place)
        {
            // A null place removes the variable. .NET remembers the local zone, so without
            // clearing the cache the change wouldn't show.
            Environment.SetEnvironmentVariable("TZ", place);
            TimeZoneInfo.ClearCachedData();
        }
    }

    /// <summary>
    /// Versions are compared number by number; as text, 2.0.10 would come before 2.0.2 and count as
    /// old. The first two cases have their gold multiplied by ten, the others keep 150. In all
    /// four, flamingo becomes cheshire and 12 lives become 5.
    /// </summary>
    [Theory]
    [InlineData("", "gold", 1500, "cheshire")]
    [InlineData("2.0.2", "gold", 1500, "cheshire")]
    [InlineData("2.0.10", "gold", 150, "cheshire")]
    [InlineData("10.0", "gold", 150, "cheshire")]
    public void OldProfilesAreBroughtUpToDateOnce(string version, string gold, int expected, string booster)
    {
        var read = UserProfileUtils.ReadProfileFromMemory(FromText(
            $"{{\"appVersion\":\"{version}\",\"inventory\":[{Item(gold, 150)},{Item("flamingo", 2)},{Item("life", 12)}]}}"))!;
        // Saved and read a second time, the gold must still be 1500 and not 15000.
        UserProfileUtils.WriteProfileOnDevice(read);
        read = Read();
        Assert.Equal((expected, 2, 5), (read["gold"], read[booster], read["life"]));

        static string Item(string name, long count) => $"{{\"name\":\"{name}\",\"count\":{{\"_value\":{new ProtectedLong(count)._value}}}}}";
    }
}
