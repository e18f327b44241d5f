/*
 * Carries a ladybird from being set off to its end, in one coroutine that runs over many frames.
 * Destroying releases the replicates, hits the slots around home, asks SearchingTarget for a slot
 * and lets FlyToTarget move the object there, searching again if that slot has lost its use. After
 * the landing hit it may set off a carried bomb through DropBomb, and Leave plays the closing
 * clip. The chosen slot stays in the shared targetStack until after the landing, so other
 * ladybirds pass it over.
 */
namespace Lirra.Game;

// From the take-off to the landing.
public sealed partial class Ladybird
{
    /// <summary>
    /// Counts the first flight too, so a bird changes course at most twice.
    /// </summary>
    const int MostFlights = 3;
    /// <summary>
    /// With 0.1 seconds between searches, 50 waits make about 5 seconds before it gives up.
    /// </summary>
    const int MostTries = 50;

    /// <summary>
    /// Multiplies the flight speed. It is not reset between flights, so a second one goes on at the
    /// pace that the first had reached.
    /// </summary>
    float _acceleration = 1;

    public override IEnumerator Destroying(string affectorType)
    {
        chip.destroying = true;
        // A replicate must not release more, or each would bring ladyReplicates others without
        // end.
        if (!_isDuplicate)
            for (var i = 0; i < ladyReplicates; i++)
                ReleaseReplicate();
        chip.busy = true;
        chip.Play("Flying");
        chip.PlaceToForeground(0);
        if (spineController.Exists())
        {
            spineController.SetSpineMask(MaskInteraction.None);
            spineController.autoPlay = false;   // a replicate takes off in its first frame, before it would begin to idle
            spineController.PlayAnimation(startAnimation, loop: false);
            if (flyAnimation != "")
                spineController.skeletonAnimation!.State.Add(0, flyAnimation, loop: true);
        }
        yield return Wait.Seconds(0.4f);

        if (seed == "")
            AudioAssistant.main.Shot("LadybirdTakeoff");
        if (stick.Exists())
        {
            stick.SetParent(Object.Parent);
            stick.IsActive = true;
        }
        if (rocket.Exists())
            rocket.IsActive = true;
        // Birds from ReleaseReplicate and CreateMixed are given no slot there, so they skip this;
        // a mix hits its surroundings in LadybirdsMixRoutine.
        if (chip.slot is { } home)
        {
            home.Crush(chip.belongsToSolutionId, chip.jamType, "");
            foreach (var side in Utils.straightSides)
                NeighborMustDie(home.coord + side);
        }
        yield return Wait.Seconds(0.1f);

        var searching = new SearchingTarget(this);
        for (var tries = 0; (target = searching.FindTarget()) == null; tries++)
        {
            // A board that holds nothing but waiting ladybirds would keep them for ever.
            if (tries == MostTries)
            {
                yield return Leave();
                yield break;
            }
            yield return Wait.Seconds(0.1f);
        }
        // The first search has to come before this, as FindOptimalSlots reads chip.slot to leave
        // out the neighbours of home.
        chip.ParentRemove();
        chip.ResetImpulse();
        SkipMasking.SkipObject(Object);
        yield return FlyToTarget(target);
        for (var flight = 1; flight < MostFlights && SessionAssistant.main is { isPlaying: true, State: SessionAssistant.SessionState.Interaction }
            && !searching.IsTargetCorrect(); flight++)
        {
            // What it came for has gone meanwhile.
            var old = target;
            // The old claim is dropped first, so that the search may choose the same slot again.
            // If it finds nothing, the bird claims the old slot once more and flies on to it.
            targetStack.Remove(old);
            target = searching.FindTarget();
            if (target == null)
                targetStack.Add(target = old);
            yield return FlyToTarget(target);
        }
        if (!SessionAssistant.main.isPlaying)
            yield break;        // the level was left meanwhile

        if (GameCamera.main.IsFieldVisible)
            AnimationAssistant.main.PlayEffect("LadybirdCrush", Object.Position);
        SessionAssistant.main.EventCounter();
        // Set before Crush, which reads it from the chip: the landing hit and the bomb carry a new
        // id, apart from that of the take-off.
        chip.belongsToSolutionId = Solution.NextId();
        Crush(target, chip.jamType);

        if (seed != "")
        {
            load = DropBomb(target);
            yield return null;
            Crush(load, "");        // its jam would count, and the slot is none of the board's
        }
        chip.busy = false;
        AudioAssistant.main.Shot("LadybirdLanding");
        SessionAssistant.main.EventCounter();
        targetStack.Remove(target);
        yield return Wait.Seconds(0.1f);

        AnimationAssistant.main.Explode(Object.Position, 1, 4);
        yield return Leave();
        // OnDisable destroys the load's slot, so this object must outlive the bomb in it. Without
        // a load the wait ends at once.
        while (load.OrNone()?.chip != null)
            yield return null;
        Explosion.Count(static data => data.activated_petard++);
        Object.Destroy();
    }

    IEnumerator Leave()
    {
        chip.busy = false;
        Explosion.DropGold(chip);
        chip.Play("Destroying");
        while (chip.IsPlaying("Destroying"))
            yield return null;
        chip.ParentRemove();
    }

    void ReleaseReplicate()
    {
        // Does nothing if the item's logic is no Ladybird. The flag, jam and solution id are set
        // before DestroyChip, so that the take-off finds them in place.
        if (Content.GetItem<Chip>("Ladybird") is not { logic: Ladybird bird } twin)
            return;
        bird._isDuplicate = true;
        twin.Object.SetParent(FieldAssistant.main.currentField!.folder);
        twin.Object.Position = Object.Position;
        twin.jamType = chip.jamType;
        twin.Object.Name = "Ladybird";
        twin.belongsToSolutionId = chip.belongsToSolutionId;
        twin.DestroyChip(chip.belongsToSolutionId, "", "");
    }

    /// <summary>Puts the bomb that it carries on the target, in a slot of its own that nothing else knows.</summary>
    Slot DropBomb(Slot where)
    {
        var bomb = Content.GetItem<Chip>(seed)!;
        // The piece that it was before the mix has been counted; this one isn't.
        bomb.Object.Name = "Load";
        bomb.targetValue = 0;
        bomb.jamType = chip.jamType;
        if (bomb.logic is CrossBomb cross)
        {
            cross.rotation = false;
            cross.rotationState = seedValue == 1;
        }
        var slot = Content.GetItem<Slot>("FakeSlot")!;
        slot.coord = where.coord;
        slot.Object.Position = where.Object.Position;
        bomb.Object.SetParent(slot.Object, keepWorld: false);
        slot.chip = bomb;
        bomb.busy = true;
        SessionAssistant.main.EventCounter();
        return slot;
    }

    /// <summary>Up, once across the screen, and down.</summary>
    IEnumerator FlyToTarget(Slot slot)
    {
        const float Speed = 2, SpeedUp = 5, Fastest = 10;

        var start = Object.Position;
        // Kept in a field so that OnDestroy can remove it when the ladybird ends in mid-air.
        objNavigator = new("LadyNavigation");
        var path = objNavigator.Add<NavSplinePath>();
        path.stepsPerCurve = 16;
        path.tension = 3;
        foreach (var point in new[] { start, start + new Vector3(0, 3, 0), FindWayPoint(start), slot.Object.Position })
            path.waypoints.Add(new() { position = point });
        var controller = Get<NavSplineController>() ?? Object.Add<NavSplineController>();
        controller.navSplinePath = path;
        for (var pos = controller.MinPos; pos < controller.MaxPos;)
        {
            if (!SessionAssistant.main.isPlaying)
            {
                Object.Destroy();
                yield break;
            }
            pos += Speed * Clock.Delta * _acceleration;
            // From 1 the factor gains 5 a second and reaches 10 after 1.8 seconds, so a first
            // flight speeds up from 2 to 20 path units a second.
            _acceleration = MathF.Min(Fastest, _acceleration + SpeedUp * Clock.Delta);
            controller.path = pos;
            yield return null;
        }
        objNavigator.Destroy();
    }

    /// <summary>A point of the board's area far from the start. The area may hold none that is far enough: then the farthest drawn will do.</summary>
    static Vector3 FindWayPoint(Vector3 start)
    {
        const float FarEnough = 6;
        const int Draws = 32;

        var area = FieldArea.main.GetWorldBounds();
        var farthest = start;
        for (var i = 0; i < Draws; i++)
        {
            var point = new Vector3(Dice.Range(area.Min.X, area.Max.X), Dice.Range(area.Min.Y, area.Max.Y), 0);
            if (i == 0 || Vector3.DistanceSquared(point, start) > Vector3.DistanceSquared(farthest, start))
                farthest = point;
            // In a 5 by 5 area with the start in its middle no point is farther than about 3.5, so
            // all 32 draws are made and the farthest is returned.
            if (Vector3.DistanceSquared(point, start) >= FarEnough * FarEnough)
                return point;
        }
        return farthest;
    }
}
