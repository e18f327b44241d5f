/*
 * Covers how the heroine walks along the map's path, and the path itself. WalkTests starts the
 * whole map and moves her through PlayerController or directly through CharacterNavigation,
 * stepping frames until IsMoving is false. The path works with waypoint numbers whose fractions
 * lie between two points, and the walker reports her place in the same measure. PathTests needs no
 * map: it builds small paths and checks position, distance, types and events with plain numbers.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

public class WalkTests : GameTest
{
    static PlayerController Heroine => PlayerController.main!;
    static CharacterNavigation Walker => Heroine.characterNavigation;
    static NavLinePath Path => Walker.navLineAgent.navLinePath!;

    static void StartWalking()
    {
        StartOnMap();
        Frames(5);
    }

    /// <summary>Heel, middle and toe of both soles in map units: on one of them a foot turns while it stands.</summary>
    static Vector2[] Soles()
    {
        var figure = Walker.figure;
        // Takes a point in a part's own coordinates through the skeleton and then the figure's
        // object into the world; 180 map units make one world unit.
        Vector2 At(string part, float x, float y)
        {
            var world = figure.Object.ToWorldPoint(new(Vector2.Transform(new(x, y), figure.Skeleton.PlaceOf(figure.Data!.IndexOf(part))), 0));
            return new Vector2(world.X, world.Y) * 180;
        }
        // Near foot first, then the far one. The walk test compares two results index by index, so
        // the order has to stay the same.
        return
        [
            At("leg-shin-near", 286, 914), At("leg-shin-near", 319, 914), At("leg-shin-near", 352, 914),
            At("leg-shin-far", 344, 908), At("leg-shin-far", 376, 908), At("leg-shin-far", 408, 908),
        ];
    }

    [Fact]
    public void SheArrivesWithAWholeStepAndHerFeetDoNotSlide()
    {
        // A type holds until another is written, so the two set next make the stretch from
        // waypoint 2 to 3 stairs and the rest a plain walk again.
        StartWalking();
        (Path.waypoints[2].traverseType, Path.waypoints[3].traverseType) = ("Stairs", "Walk");
        var heard = new List<int>();
        Walker.onWaypointChanged.Add(heard.Add);
        // The targets lead over the stairs, then further on, then back, so both directions and a
        // start from a middle waypoint are covered.
        foreach (var target in new float[] { 3, 6, 1 })
        {
            Frames(20);
            Heroine.MoveToWaypoint(target, animate: true, scrollCamera: true);
            var (before, most, sum, frames, side) = (Soles(), 0f, 0f, 0, Walker.figure.FlipX);
            for (; Walker.IsMoving; frames++)
            {
                // Ends the loop with a failure if she never arrives.
                Assert.InRange(frames, 0, 1500);
                Frames(1);
                var after = Soles();
                // The point that moved least is taken as the one she stands on: if five move by 8
                // units and one toe by 0.3, she slid by 0.3.
                var slid = Enumerable.Range(0, 6).Min(i => Vector2.Distance(before[i], after[i]));
                // While she turns, and in the frame in which she is mirrored, the soles jump
                // without sliding, so these frames add nothing.
                if (Walker.figure.State.Current(0)!.Name != "turn" && Walker.figure.FlipX == side)
                    (most, sum) = (MathF.Max(most, slid), sum + slid);
                (before, side) = (after, Walker.figure.FlipX);
            }
            Assert.True(Heroine.IsAtWaypoint(target));
            Assert.Equal(target, Walker.GetWaypoint());
            Assert.InRange(most, 0, 1.5f);
            Assert.InRange(sum / frames, 0, 0.15f);
            Assert.True(Location.main!.InputEnabled);
        }
        // Waypoint 3 is heard twice, the second time before she reaches 4, so a listener must bear
        // the same number again.
        Assert.Equal([1, 2, 3, 3], heard[..4]);
        Assert.True(Walker.figure.FlipX);
    }

    [Fact]
    public void SheWaitsWhereShePassesLaterAndTurnsBackWhenCalled()
    {
        StartWalking();
        Path.SetSemaphore(1, false);
        Walker.MoveTo(3);
        Frames(200);
        // Waiting at the closed waypoint is still part of the walk: she stands exactly at 1, yet
        // IsMoving stays true.
        Assert.Equal((1f, true), (Walker.GetWaypoint(), Walker.IsMoving));
        Path.SetSemaphore(1, true);
        Frames(20);
        Assert.InRange(Walker.GetWaypoint(), 1.1f, 2);
        // Called in the middle of the walk to 3, this replaces the target, and she has to turn
        // back between two waypoints.
        Walker.MoveTo(0);
        WaitUntil(() => !Walker.IsMoving, "she is back");
        Assert.Equal(0, Walker.GetWaypoint());
    }

    [Fact]
    public void AMapThatGoesInTheMiddleOfAWalkLeavesNothingLocked()
    {
        StartWalking();
        Heroine.MoveToWaypoint(5, animate: true, scrollCamera: true);
        Frames(20);
        Location.main!.Object.IsActive = false;
        Frames(3);
        Location.main.Object.IsActive = true;
        Frames(3);
        // Switching the map off ends the walk for good, and input must not stay locked by a walk
        // that can no longer finish.
        Assert.False(Walker.IsMoving);
        Assert.True(Location.main.InputEnabled);
        Heroine.MoveToWaypoint(5, animate: true, scrollCamera: true);
        WaitUntil(() => Heroine.IsAtWaypoint(5), "she has arrived");
    }

    [Fact]
    public void AnElevatorCarriesHerInBothDirections()
    {
        StartWalking();
        // The platform's own path has two points, the second one unit above waypoint 2 of her
        // path; elevator and snap both name that waypoint.
        var rope = new GameObject("Rope").Add<NavLinePath>();
        rope.waypoints = [new() { position = Path.EvaluatePosition(2) }, new() { position = Path.EvaluatePosition(2) + new Vector3(0, 1, 0) }];
        var platform = new GameObject("Platform") { Position = Path.EvaluatePosition(2) };
        platform.Add<NavLineController>().navLinePath = rope;
        var motor = platform.Add<NavLineAnimator>();
        var snap = platform.Add<NavLineWaypointsSnap>();
        (snap.path, snap.waypoints, snap.worldSpace) = (Path, [2], true);
        var elevator = platform.Add<Elevator>();
        (elevator.navAnimator, elevator.waypoint) = (motor, 2);
        Frames(3);

        // The ride is one unit high, so 0.9 tells top from bottom: after the walk to 4 the
        // platform is above it, after the walk back to 0 below.
        var high = platform.Position.Y + 0.9f;
        foreach (var target in new float[] { 4, 0 })
        {
            Walker.MoveTo(target);
            WaitUntil(() => motor.IsPlaying, "the platform moves");
            Frames(10);
            // Measured in the midst of the ride, as she must be carried along and not just be put
            // at the far end.
            Assert.Equal(platform.Position.Y, Heroine.Object.Position.Y, 0.06f);
            WaitUntil(() => !Walker.IsMoving, $"she has come to {target}");
            Assert.Equal(target, Walker.GetWaypoint());
            Assert.Equal(target == 4, platform.Position.Y > high);
        }
    }

    [Theory]
    [InlineData("TeaGarden", -1, 0.5f, "everywhere")]
    [InlineData("TeapotHill", -1, 0.5f, "hill")]
    [InlineData("TeaGarden", 3, 0.9f, "proud")]
    [InlineData("TeaGarden", 1, 1f, "everywhere")]
    public void WhatSheDoesNextFitsPlaceAndLevel(string location, int grade, float chance, string expected)
    {
        var machine = new PlayerStateMachine
        {
            states =
            [
                new() { name = "everywhere", stateNumber = 1 }, new() { name = "hill", stateNumber = 1, locationName = "TeapotHill", weight = 3 },
                new() { name = "proud", stateNumber = 2, levelGrade = new() { enabled = true, grade = 3 } },
            ],
        };
        // At TeapotHill both "everywhere" and "hill" fit, and with a weight of 3 the middle of the
        // range falls to "hill". "proud" needs grade 3, so grade 1 leaves only "everywhere", which
        // a chance of exactly 1 must still find.
        Assert.Equal(expected, machine.Choose(location, grade, chance)!.name);
    }
}

public class PathTests : WorldTest
{
    static NavLinePath Make(int points)
    {
        // Shift and scale make local and world places differ: point i lies at (1 + 2i, -2 * (i %
        // 2)) in the world, so point 2 is at (5, 0).
        var path = new GameObject("Path") { LocalPosition = new(1, 0, 0), LocalScale = new(2, -2, 1) }.Add<NavLinePath>();
        for (var i = 0; i < points; i++)
            path.waypoints.Add(new() { position = new(i, i % 2, 0) });
        return path;
    }

    [Fact]
    public void PlaceAndDistanceLeadToEachOther()
    {
        var path = Make(5);
        Assert.Equal(new Vector3(5, 0, 0), path.EvaluatePosition(2));
        // Distances outside the path are held at its ends: -1 gives position 0, and the full
        // length gives 4, the last of five points.
        Assert.Equal((0f, 4f, path.PathLength), (path.GetPathPositionFromDistance(-1), path.GetPathPositionFromDistance(path.PathLength), path.GetPathDistanceFromPosition(4)));
        for (var pos = 0.1f; pos < 4; pos += 0.37f)
            Assert.Equal(pos, path.GetPathPositionFromDistance(path.GetPathDistanceFromPosition(pos)), 0.02f);
        // With a single point each position yields that point and the length is 0; without points
        // the object's own position is the answer.
        Assert.Equal((0f, new Vector3(1, 0, 0)), (Make(1).PathLength, Make(1).EvaluatePosition(3)));
        Assert.Equal(Make(0).Object.Position, Make(0).EvaluatePosition(1));
    }

    [Fact]
    public void WhatIsNotWrittenIsAsBefore()
    {
        var path = Make(4);
        (path.waypoints[0].traverseType, path.waypoints[0].groundType, path.waypoints[2].traverseType) = ("Walk", "Stone", "Stairs");
        // The last value written at or before a place holds: 1.7 goes back to "Walk" at point 0,
        // and 3 to "Stairs" at point 2. Position 4 lies beyond the last point, 3, and gives an
        // empty text.
        Assert.Equal(("Walk", "Stairs", "Stone", ""), (path.GetTraversType(1.7f), path.GetTraversType(3), path.GetGroundType(2.7f), path.GetGroundType(4)));
    }

    [Fact]
    public void ASpotOnTheWayTellsOnceEachTimeSomebodyComesBy()
    {
        var path = Make(5);
        path.wayEvents.Add(new() { name = "birds", waypoint = 3, space = 0.25f });
        var heard = 0;
        path.AddListener(_ => heard++);
        // The spot reaches from 2.75, included, to 3.25, excluded. Entering counts and staying
        // does not: 2.8 after 2.7 is the second visit, and 3.2 after 3.25 the third.
        foreach (var (waypoint, expected) in new[] { (2.5f, 0), (2.75f, 1), (2.8f, 1), (3.2f, 1), (2.7f, 1), (2.8f, 2), (3.25f, 2), (3.2f, 3) })
        {
            path.UpdateEvents(waypoint);
            Assert.Equal(expected, heard);
        }
    }
}
