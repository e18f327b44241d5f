/*
 * Follows the profile manager through time, loss of focus, restarts and failed saves, with a clock
 * that moves when the test moves it. Most tests set items, run enough frames for the manager to
 * notice, then close or unfocus the game, let time pass and compare what is left. Losing focus and
 * closing both write the profile, and coming back reads it again, so time away must be counted
 * exactly once and nothing newer than the file may be lost.
 */
namespace Lirra.Tests.Profile;

public class ManagerTests : ProfileTest
{
    static readonly TimeSpan step = TimeSpan.FromMinutes(30);

    /// <summary>
    /// With one life due 70 minutes ago, the steps at 70, 40 and 10 minutes ago give three lives,
    /// and the next is due 20 minutes from now. A due time further off than one step is pulled back
    /// to 30 minutes.
    /// </summary>
    [Theory]
    [InlineData(1, -70, 4, 20)]                                 // due 70, 40 and 10 minutes ago
    [InlineData(2, -70, 5, 30)]
    [InlineData(0, 10, 0, 10)]
    [InlineData(5, 10, 5, 30)]                                  // full: always a whole step away
    [InlineData(0, 3000, 0, 30)]                                // the clock was set back
    public void LivesRefillByWholeSteps(int lifes, int dueIn, int expected, int nextIn)
    {
        var game = StartGame();
        Profile["life"] = lifes;
        Profile.NextLifeTime = now + TimeSpan.FromMinutes(dueIn);
        Frames(32);
        Assert.Equal((expected, now + TimeSpan.FromMinutes(nextIn)), (Profile["life"], Profile.NextLifeTime));
        game.Object.DestroyNow();
    }

    [Fact]
    public void ALifeSpentAndTheWindowClosedTheCountdownGoesOn()
    {
        var game = StartGame();
        Profile["life"] = 5;
        Profile["gold"] = 40;
        Frames(32);
        Profile["life"]--;
        game.Object.DestroyNow();

        Pass(TimeSpan.FromMinutes(10));
        StartGame();
        Frames(2);
        Assert.Equal((4, 40, Start + step, 2), (Profile["life"], Profile["gold"], Profile.NextLifeTime, Profile.SessionId));
        // Together with the 10 minutes while closed this makes 31, just past the step that began
        // at Start.
        Pass(TimeSpan.FromMinutes(21));
        Assert.Equal(5, Profile["life"]);
    }

    [Fact]
    public void UnlimitedLivesRunDownByTimeThatPassedOnly()
    {
        StartGame();
        Profile["unlimited_lifes"] = TimeSpan.FromMinutes(60).Ticks;
        Frames(32);
        Assert.Equal(5, Profile["life"]);
        // A clock that goes back neither gives nor takes time; the next 10 minutes are counted
        // from the new hour.
        Pass(TimeSpan.FromMinutes(-20));                        // summer time ends
        Assert.Equal(60, Left);
        Pass(TimeSpan.FromMinutes(10));
        Assert.Equal(50, Left);

        (now, uptime) = (now + step, uptime + step);            // the computer sleeps, and wakes up locked
        Frame.IsFocused = false;                                // the save counts this time, and nobody counts it twice
        Pass(TimeSpan.FromMinutes(15));
        Frame.IsFocused = true;
        Frames(32);
        // 50 minutes less 30 asleep and 15 without focus.
        Assert.Equal(5, Left);
        Pass(TimeSpan.FromMinutes(40));
        Assert.Equal(0, Profile["unlimited_lifes"]);

        Profile["unlimited_lifes"] = TimeSpan.TicksPerMinute;
        Frame.IsFocused = false;                                // to watch a video, say
        Pass(TimeSpan.FromMinutes(5));
        Frame.IsFocused = true;
        Profile["unlimited_lifes"] += 10 * TimeSpan.TicksPerMinute;
        // The one minute must have run out before the ten are added; charging the five minutes
        // afterwards would leave 6.
        Assert.Equal(10, Left);
    }

    /// <summary>
    /// Whole minutes; a started one is dropped.
    /// </summary>
    static long Left => Profile["unlimited_lifes"] / TimeSpan.TicksPerMinute;

    [Fact]
    public void FocusSavesOnceAndReadsAgain()
    {
        StartGame();
        Profile["gold"] = 9;
        var saves = 0;
        UserProfileUtils.OnProfileSaved += Count;
        var first = Profile;
        Frame.IsFocused = false;
        Frame.IsFocused = true;
        // One save for losing focus and none for regaining it, but the profile is read into a new
        // object, which counts as a second session.
        Assert.Equal((9, 2, 1), (Profile["gold"], Profile.SessionId, saves));
        Assert.NotSame(first, Profile);

        // A directory of this name stands in the way of the save. The file still says 9, so on
        // return the profile in memory has to be kept.
        Directory.CreateDirectory(Path.Combine(Folders.Data, "data.new"));
        Profile["gold"] = 10;
        using var errors = new ExpectedErrors();
        Frame.IsFocused = false;                                // can't be saved
        Assert.Single(errors.Lines);
        Frame.IsFocused = true;
        Assert.Equal(10, Profile["gold"]);
        UserProfileUtils.OnProfileSaved -= Count;
        Directory.Delete(Path.Combine(Folders.Data, "data.new"));

        void Count(byte[] bytes) => saves++;
    }

    /// <summary>More time is offered then, by a feature that listens only after the profile is there.</summary>
    [Fact]
    public void TimeThatRanOutWhileTheGameWasClosedIsToldToThoseWhoComeLater()
    {
        var game = StartGame();
        Profile["unlimited_lifes"] = TimeSpan.FromMinutes(10).Ticks;
        game.Object.DestroyNow();
        Pass(TimeSpan.FromMinutes(20));
        StartGame();
        var heard = new List<(string, long)>();
        // The listener joins after the manager has started, so the news of the empty item must
        // come in a later frame.
        EventsAssistant.main.Event.InventoryChanged.Add((id, count) => heard.Add((id, count)));
        Frames(32);
        Assert.Contains(("unlimited_lifes", 0), heard);
    }

    /// <summary>The player opens another window, for which this one makes room, just as a gift is on its way.</summary>
    [Fact]
    public void WhatComesWhileTheWindowIsResizedStays()
    {
        var game = StartGame();
        Profile["unlimited_lifes"] = TimeSpan.FromMinutes(60).Ticks;
        Frames(32);
        // The gift arrives after focus was lost and the profile saved; reading that save on return
        // would wipe it out.
        game.StartRoutine(Give());
        Frame.IsFocused = false;
        Screen.Set(600, 800);
        Pass(TimeSpan.FromMinutes(15));
        Frame.IsFocused = true;
        Assert.Equal((9, 45), (Profile["gold"], Left));

        // 45 minutes less 10, and 10 again; in the second pass no frame runs between the start and
        // the loss of focus.
        foreach (var left in new[] { 35, 25 })                  // the second time the player is off as soon as it has opened
        {
            Frame.IsFocused = false;
            Pass(TimeSpan.FromMinutes(10));
            Frame.Quit();                                       // from the list of windows, say
            new GameObject("Managers").Add<Content>();
            StartGame();
            Assert.Equal(left, Left);
        }

        static IEnumerator Give()
        {
            yield return null;
            yield return null;
            Profile["gold"] = 9;
        }
    }

    /// <summary>A virus scanner or a backup looks at the file just as the player comes back.</summary>
    [Fact]
    public void ASaveThatWasLockedForAMomentKeepsNothingFromBeingSaved()
    {
        StartGame();
        Frame.IsFocused = false;
        using (var errors = new ExpectedErrors())
        using (new FileStream(FileAt(0), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            // Reading fails on the locked file. The manager must go on with the profile it has,
            // and still be able to save once the lock is gone.
            Frame.IsFocused = true;
            Assert.Single(errors.Lines);
        }
        Profile["gold"] = 10;
        ProfileAssistant.main.Save();
        Assert.Equal(10, UserProfileUtils.ReadProfileFromDevice()["gold"]);
    }

    [Fact]
    public void AnotherProfileTellsItsItemsAndThoseThatAreGone()
    {
        var game = StartGame();
        Profile["bomb"] = 2;
        Profile["gold"] = 1;
        var heard = new List<(string, long)>();
        EventsAssistant.main.Event.InventoryChanged.Add((id, count) => heard.Add((id, count)));
        var other = new UserProfile();
        other["gold"] = 50;
        // Filling the other profile raised an event too, which doesn't belong to the replacement.
        heard.Clear();
        game.ReplaceProfile(other, isSendEvents: true);
        Assert.Equal([("gold", 50), ("life", 0), ("bomb", 0)], heard);
        Assert.Same(other, Profile);
    }

    /// <summary>
    /// A zero doesn't count against a device: three zeros give 1, while 1499, 1399 or a single
    /// processor on its own gives 0.
    /// </summary>
    [Theory]
    [InlineData(1500, 1400, 2, 1)]
    [InlineData(1499, 0, 0, 0)]
    [InlineData(0, 1399, 0, 0)]
    [InlineData(0, 0, 1, 0)]
    [InlineData(0, 0, 0, 1)]
    public void WeakDevicesGetLessDecoration(int memory, int frequency, int processors, int expected)
        => Assert.Equal(expected, ProfileAssistant.DefaultQuality(memory, frequency, processors));
}
