/*
 * Follows one activity, "fair", through its states Idle, Announce, Active, Finishing and
 * Completed, driven by won levels, by passing time and by what the server schedules. Register
 * creates it with the lengths a test needs, and Fair writes down each state it is told. State and
 * end time are kept in the profile, so after Restart a test must register the activity again to
 * see what was saved. Lengths in the parameters and Duration are in seconds, those in a server's
 * package in minutes.
 */
using com.kelvo.gameserver.protobuf;
using static Lirra.Game.ActivityState;

namespace Lirra.Tests.Events;

public class ActivityTests : EventTest
{
    sealed class Fair(ActivityParameters parameters) : IActivity
    {
        /// <summary>
        /// In the order they were told, so a state that is skipped or told twice shows in the
        /// comparison.
        /// </summary>
        public readonly List<ActivityState> States = [];
        public ActivityParameters Parameters => parameters;
        public void OnActivityStateUpdated(ActivityState state) => States.Add(state);
    }

    /// <summary>
    /// A length left at 0 means that the phase is passed at once. Without server control the
    /// activity starts when level 3 is won. Each call makes a new Fair under the same id, which
    /// takes up what the profile holds for it.
    /// </summary>
    static Fair Register(float announce = 0, float active = 0, float finishing = 0, bool autoStart = true, bool server = false)
    {
        var fair = new Fair(new()
        {
            id = "fair", announce = announce, active = active, finishing = finishing, autoStartTimer = autoStart, serverControl = server,
            startCondition = new() { type = ConditionType.LevelFinished, parameter = "3" },
        });
        Activities.RegisterActivity(fair);
        return fair;
    }

    static TimeSpan Minutes(double count) => TimeSpan.FromMinutes(count);

    [Fact]
    public void ItGoesFromItsAnnouncementToItsEndOnce()
    {
        var fair = Register(announce: 60, active: 120, finishing: 60);
        var seen = new List<ActivityState>();
        Activities.OnTimerUpdatedEvent += one =>
        {
            seen.Add(one.Parameters.State);
            Assert.True(one.Parameters.Duration >= 0);          // views show it
        };
        WinLevel(2);
        Pass(Minutes(5));
        WinLevel(3);
        WinLevel(4);
        // Neither level 2 nor five minutes start anything, and level 4 does not start it again.
        // Idle was told by the registration itself.
        Assert.Equal([Idle, Announce], fair.States);
        Pass(Minutes(0.5));
        Assert.Equal(30, fair.Parameters.Duration, 0.1f);
        Pass(Minutes(10));                                      // a state that ends late is followed by a whole one
        // Ten minutes are more than the rest of the announcement and the whole active time
        // together, yet Active begins with its full 120 seconds.
        Assert.Equal((Active, 120), (fair.Parameters.State, fair.Parameters.Duration));
        Pass(Minutes(2));
        Pass(Minutes(1));
        WinLevel(5);
        Pass(Minutes(60));
        Assert.Equal([Idle, Announce, Active, Finishing, Completed], fair.States);
        // The timer's event does not mirror the states: Announce comes twice and Finishing not at
        // all. Who needs each change must use OnActivityStateUpdated.
        Assert.Equal([Announce, Announce, Active, Completed], seen);
    }

    [Fact]
    public void PhasesWithoutLengthArePassedAtOnce()
    {
        var fair = Register(active: 60);
        WinLevel(3);
        // Announce has no length but is still told before Active, so code that waits for it gets
        // its call.
        Assert.Equal([Idle, Announce, Active], fair.States);
        Pass(Minutes(1));
        Assert.Equal([Idle, Announce, Active, Finishing, Completed], fair.States);
    }

    /// <summary>
    /// Half a minute leaves 30 of the 60 seconds of the announcement. After ten hours the activity
    /// has gone one state further, with its whole 120 seconds, and not on to its end.
    /// </summary>
    [Theory]
    [InlineData(0.5, Announce, 30)]
    [InlineData(600, Active, 120)]
    public void TimeCountsWhileTheGameIsClosed(double minutes, ActivityState state, float left)
    {
        Register(announce: 60, active: 120);
        WinLevel(3);
        Restart(Minutes(minutes));
        var fair = Register(announce: 60, active: 120);
        // The newly registered one hears only the state it wakes up in, without the Idle of a
        // first start.
        Assert.Equal([state], fair.States);
        Assert.Equal(left, fair.Parameters.Duration, 0.1f);
    }

    /// <summary>At each start in this time its window opens by itself.</summary>
    [Fact]
    public void AGoodbyeLastsNoLongerWhenTheClockIsSetBack()
    {
        var year = TimeSpan.FromDays(365);
        Register(active: 60, finishing: 120);
        WinLevel(3);
        // The active minute runs out and Finishing gets an end reckoned from a clock that is a
        // year ahead. After the step back that end lies a year and two minutes away, and the time
        // left must be cut to the phase's own 120 seconds.
        Pass(year);
        Restart(-year);
        // The tuple is built from left to right, so Register has run before FindActivity looks for
        // the activity.
        Assert.Equal((Finishing, 120), (Register(active: 60, finishing: 120).Parameters.State, Activities.FindActivity("fair")!.Parameters.Duration));
        // The shortened end must have been saved: 90 of 120 seconds pass while the game is closed,
        // and 30 are left.
        Restart(Minutes(1.5));
        Assert.Equal(30, Register(active: 60, finishing: 120).Parameters.Duration, 0.1f);
    }

    [Fact]
    public void ATimerThatWaitsForThePlayerHasItsWholeTimeFromThenOn()
    {
        var fair = Register(active: 600, autoStart: false);
        WinLevel(3);
        // Nine of the ten minutes go by without being counted, because the timer has not been
        // activated.
        Pass(Minutes(9));
        Assert.Equal((Active, 600), (fair.Parameters.State, fair.Parameters.Duration));
        Activities.ActivateTimer("fair");
        // An id that nobody registered is passed over without an exception.
        Activities.ActivateTimer("nobody");
        Restart(Minutes(4));
        // Four minutes after the activation, 600 - 240 = 360 seconds are left.
        Assert.Equal(360, Register(active: 600, autoStart: false).Parameters.Duration, 0.1f);
    }

    [Fact]
    public void SecondsOfWeeksAreCountedOneByOne()
    {
        const int weeks = 4 * 7 * 24 * 3600;
        var fair = Register(active: weeks);
        WinLevel(3);
        // A float near 2.4 million moves in steps of 0.25. Taking 1.03 from it again and again
        // would take only 1 each time and be 3 seconds off after 100 rounds, so the time left has
        // to come from the stored end.
        for (var i = 0; i < 100; i++)
            Pass(TimeSpan.FromSeconds(1.03));
        Assert.Equal(weeks - 103, fair.Parameters.Duration, 0.5f);
    }

    [Fact]
    public void TheServerDecidesWhenItRunsAgain()
    {
        var fair = Register(server: true);
        // Level 8 is past the activity's own condition of level 3, but under server control that
        // condition starts nothing.
        WinLevel(8);
        Assert.Equal(Idle, fair.Parameters.State);

        Schedule(Event(1, "8"));
        WinLevel(7);
        Assert.Equal(Idle, fair.Parameters.State);
        // The package asks for level 8. Winning 7 is not enough, and winning 9 will do as well as
        // 8 itself. Its 5 minutes become 300 seconds.
        WinLevel(9);
        Assert.Equal((Active, 300), (fair.Parameters.State, fair.Parameters.Duration));
        Schedule();                                             // the server changes its mind: what runs goes on
        Pass(Minutes(5));
        Assert.Equal(Completed, fair.Parameters.State);

        Schedule(Event(1, "8"));                                // this one has been
        WinLevel(10);
        // The date is new in this package and the next, but one is switched off and the other's
        // level is no number. Neither may use up date 2, which starts the activity further down.
        Schedule(Event(2, "8", GameEventStateProto.Off));
        WinLevel(11);
        Schedule(Event(2, "eight"));
        WinLevel(12);
        Assert.Equal(Completed, fair.Parameters.State);
        Schedule(Event(2, "8"));
        WinLevel(13);
        Assert.Equal(Active, fair.Parameters.State);
    }

    /// <summary>
    /// Lengths that no event can have. As a 32-bit number, int.MinValue minutes times 60 would wrap
    /// round to 0 seconds and look harmless.
    /// </summary>
    [Theory]
    [InlineData(int.MinValue, 0)]
    [InlineData(5, int.MaxValue)]
    [InlineData(5, -1)]
    public void LengthsThatAreNoneStartNothing(int active, int finish)
    {
        var fair = Register(server: true);
        var package = Event(1, "8");
        (package.Active, package.Finish) = (active, finish);
        Schedule(package);
        WinLevel(9);
        Assert.Equal(Idle, fair.Parameters.State);
    }

    /// <summary>
    /// The date tells one run from the next: the same date does not start the activity a second
    /// time.
    /// </summary>
    static GameEventPackage Event(int date, string level, GameEventStateProto state = GameEventStateProto.On)
        => new() { GameId = "fair", State = state, Active = 5, ActivationDate = date, Condition = new() { Type = ConditionTypeProto.LevelFinished, Parameter = level } };

    [Fact]
    public void AnotherProfileBringsItsOwnStateAndTime()
    {
        var fair = Register(active: 600);
        WinLevel(3);
        var other = new UserProfile();
        // In the profile, duration is the moment of the end in ticks, unlike Parameters.Duration,
        // which is the seconds left.
        var data = other.GetActivity("fair");
        (data.state, data.duration) = (Active, (now + Minutes(2)).Ticks);
        ProfileAssistant.main.ReplaceProfile(other, isSendEvents: false);
        // No events are sent with the new profile, so it is Reload that makes the activities read
        // it.
        MechanicsAssistant.main.Reload();
        // The other profile is Active as well, so no state is told again and only the time left
        // changes, from 600 to 120 seconds. The empty profile below brings a real change, and Idle
        // is told.
        Assert.Equal([Idle, Announce, Active], fair.States);
        Assert.Equal(120, fair.Parameters.Duration, 0.1f);
        ProfileAssistant.main.ReplaceProfile(new(), isSendEvents: false);
        MechanicsAssistant.main.Reload();
        Assert.Equal([Idle, Announce, Active, Idle], fair.States);
    }
}
