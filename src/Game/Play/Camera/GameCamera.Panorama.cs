/*
 * Drives the window over a panorama field as routines that ShowFieldRoutine runs in turn:
 * ShowFieldFromStartToEndPosition for the opening tour, then PanoramaRoutine while the field is
 * played. PanoramaRoutine asks GetNewOriginCoord for a place; null sends it on to GetNextWindows,
 * which follows the field's anchors or calls GetTrajectory. Both tours hand their points to
 * MoveField, which slides the folder and resizes the mask in step. They share OriginCoord, the
 * window's lowest slot on both axes, which MoveField rewrites every frame; callers therefore keep
 * the starting place and pass it as last.
 */
namespace Lirra.Game;

// The window over a field larger than the screen: shown from end to end first, then following the targets.
public sealed partial class GameCamera
{
    /// <summary>World units that the window travels a second.</summary>
    const float WindowSpeed = 10;

    /// <summary>Slots that the window keeps free ahead of a falling piece.</summary>
    const int RoomAhead = 2;

    /// <summary>Travels from the far end to where play begins.</summary>
    public IEnumerator ShowFieldFromStartToEndPosition(Field field)
    {
        if (!field.IsPanorama())
            yield break;
        IsPanoraming = true;
        SessionAssistant.main.Hold(SessionAssistant.Holder.Camera);
        var last = OriginCoord;
        if (field.camera_origin != FieldSide.None)
            yield return MoveField(field, GetOriginOffset(field, field.camera_origin), last);
        else if (field.anchors is { } anchors)
            foreach (var point in anchors.SelectMany(static anchor => anchor.path).Reverse().Skip(1))
            {
                // The points run backwards, and the far end is left out as the starting point:
                // paths [a, b] and [c] give b, then a.
                yield return MoveField(field, point, last);
                last = point;
            }
        SessionAssistant.main.Release(SessionAssistant.Holder.Camera);
        IsPanoraming = false;
    }

    /// <summary>From now on only what lies in the window is there; its mask closes around it.</summary>
    public IEnumerator PreparePanoramaField(Field field)
    {
        if (!field.folder.Exists() || !field.mask.Exists())
            yield break;
        // From here on MoveField also hides and shows slots; ShowFieldRoutine turns this off again
        // before it flies to another field.
        manageSlotView = true;
        HideSlotsViewOutsideRect(field, OriginCoord);
        var oversize = GetMaskOversize(field, OriginCoord, out var offset);
        var (start, target) = (field.folder.LocalPosition, WindowPosition(field, OriginCoord, offset));
        var (startSize, targetSize) = (field.mask.size, field.GetBaseMaskSize() + oversize);
        // Slots in the window get IgnoreMask before the mask changes, the others only once it has
        // its final size, so the change still acts on them.
        IgnoreMask(inside: true);
        for (var time = 0f; time < 1;)
        {
            time = MathF.Min(time + Clock.Delta * 4, 1);
            field.mask.size = Vector2.Lerp(startSize, targetSize, time);
            field.folder.LocalPosition = Vector3.Lerp(start, target, time);
            OnFieldUpdated(field);
            yield return null;
            if (!field.folder.Exists() || !field.mask.Exists())
                yield break;
        }
        field.folder.LocalPosition = target;
        field.mask.size = targetSize;
        IgnoreMask(inside: false);

        void IgnoreMask(bool inside)
        {
            foreach (var slot in field.slots.Values)
                if (field.IsCoordInVewPortRect(slot.coord, OriginCoord) == inside)
                    slot.view.IgnoreMask();
        }
    }

    /// <summary>Moves the window on once it holds no more targets, and after the pieces that have to fall off the board.</summary>
    public IEnumerator PanoramaRoutine()
    {
        var (session, board) = (SessionAssistant.main, FieldAssistant.main);
        var field = board.currentField!;
        var currentAnchor = 0;
        yield return PreparePanoramaField(field);
        // Ends too when the board goes on to another field; ShowFieldRoutine then flies there.
        while (!session.reachedTheTarget && !session.outOfLimit && _cameraField == board.currentField && field.folder.Exists())
        {
            var last = OriginCoord;
            var path = GetNewOriginCoord(last, field) is { } origin ? [origin] : GetNextWindows(field, last, ref currentAnchor);
            // Only the end of the path decides whether to travel. If it comes out as last, nothing
            // is held and the loop looks again after the wait.
            OriginCoord = GetCorrectOriginForField(path[^1], field);
            if (OriginCoord != last)
            {
                session.Hold(SessionAssistant.Holder.Camera);
                yield return Utils.WaitFor(session.CanIWait, .1f);
                foreach (var point in path)
                {
                    yield return MoveField(field, point, last);
                    last = point;
                }
                session.Release(SessionAssistant.Holder.Camera);
                session.GetMovementID();
                session.EventCounter();
            }
            yield return Utils.WaitFor(session.CanIWait, .1f);
        }
    }

    /// <summary>
    /// Goes through the rest of the present anchor's path to the first point of the next. Paths [a,
    /// b] and [c] give b, c on the first call; the second finds no further anchor and returns last.
    /// The list is never empty, because the caller reads its last element.
    /// </summary>
    List<int2> GetNextWindows(Field field, int2 last, ref int currentAnchor)
    {
        if (field.camera_origin != FieldSide.None)
            return GetTrajectory(field, last);
        if (field.anchors is not { } anchors || currentAnchor >= anchors.Count - 1)
            return [last];
        List<int2> path = [.. anchors[currentAnchor].path.Skip(1), .. anchors[currentAnchor + 1].path.Take(1)];
        currentAnchor++;
        return path.Count > 0 ? path : [last];
    }

    /// <summary>Where the window should be; null when nothing in it counts for a target any more.</summary>
    public int2? GetNewOriginCoord(int2 last, Field field)
    {
        var candidates = new List<Slot>();
        var onlySugar = true;
        foreach (var slot in Slot.all.Values)
        {
            if (!slot.IsSlotBelongToRectangle(last, field.viewport_width, field.viewport_height) || !Targets.main.DoesSlotHaveAnyTargets(slot))
                continue;
            candidates.Add(slot);
            // A single slot with a target other than sugar makes this false for good, and the
            // window then stays where it is.
            onlySugar &= !Targets.main.DoesSlotHaveAnyTargetsExept(slot, [typeof(SugarChip)]);
        }
        if (candidates.Count == 0)
            return null;
        if (!onlySugar)
            return last;
        var x = Follow(candidates, field.viewport_width, last.x, static slot => slot.x, static step => step.x);
        var y = Follow(candidates, field.viewport_height, last.y, static slot => slot.y, static step => step.y);
        return GetCorrectOriginForField(new(x, y), field);
    }

    /// <summary>One axis of the window that keeps all candidates in view with room ahead of each.</summary>
    static int Follow(List<Slot> candidates, int window, int last, Func<Slot, int> place, Func<int2, int> along)
    {
        // Origins from low to high keep all candidates in view: with a window of 9 and candidates
        // at 3 and 6, that is -2 to 3.
        var low = candidates.Max(place) - window + 1;
        var high = candidates.Min(place);
        int? direction = null;
        var wanted = new List<int>();
        foreach (var slot in candidates)
        {
            var step = Utils.SideOffset(slot.slotGravity.fallingDirection);
            if (step == int2.zero)
                step = Utils.SideOffset(slot.slotGravity.gravityDirection) * -1;
            var way = along(step);
            if (way == 0)
                continue;
            // In that example a piece falling down from 6 asks for origin 4, with slots 4 and 5
            // free below it, and is held to 3 so that the other candidate stays in view. Going up
            // from 6 it gets 6 + 3 - 9 = 0, with 7 and 8 free.
            var origin = place(slot) + (way < 0 ? -RoomAhead : RoomAhead + 1 - window);
            wanted.Add(origin > high ? high : origin < low ? low : origin);
            direction = direction == null || direction == way ? way : 0;
        }
        // Among pieces going one way, the one farthest behind decides, so the window doesn't run
        // ahead of it. Opposed ways meet in the middle, in whole slots: 0 and 3 give 1. Null means
        // that none moves along this axis.
        return direction switch
        {
            null => last,
            0 => (wanted.Min() + wanted.Max()) / 2,
            > 0 => wanted.Min(),
            _ => wanted.Max(),
        };
    }

    /// <summary>On from a cleared window, away from the side where play began; a diagonal start scans column by column.</summary>
    public List<int2> GetTrajectory(Field field, int2 last)
    {
        // Steps are a whole window long: TopLeft with a window of 9 by 9 gives 9 and -9. A side
        // without a direction gives 0 and 0.
        var direction = GetFieldSideDirection(field.camera_origin);
        var (stepX, stepY) = (-(int)direction.X * field.viewport_width, -(int)direction.Y * field.viewport_height);
        if (stepX == 0 || stepY == 0)
            return [GetCorrectOriginForField(new(last.x + stepX, last.y + stepY), field)];
        var next = GetCorrectOriginForField(new(last.x, last.y + stepY), field);
        if (next != last)
            return [next];
        var aside = GetCorrectOriginForField(new(last.x + stepX, last.y), field);
        // The column is done, so the window goes aside and then back to the edge where columns
        // begin: from the top, with height 20 and a window of 9, that is y = 11. Without room
        // aside the scan is over.
        return aside == last ? [last] : [aside, new(aside.x, direction.Y > 0 ? field.height - field.viewport_height : 0)];
    }

    /// <summary>Moves the window where all can see it. A press on the board halves the time that is left.</summary>
    public IEnumerator MoveField(Field field, int2 target, int2 last)
    {
        var origin = GetCorrectOriginForField(target, field);
        var oversize = GetMaskOversize(field, origin, out var offset);
        MaskOffset = offset;
        var to = WindowPosition(field, origin, offset);
        if (!field.folder.Exists() || (field.folder.LocalPosition with { Z = 0 }) == to)
            yield break;
        var (start, startSize, size) = (field.folder.LocalPosition, field.mask!.size, field.GetBaseMaskSize() + oversize);
        if (manageSlotView)
            HideSlotsViewOutsideRect(field, origin);
        yield return Wait.Seconds(.25f);
        AudioAssistant.main.Shot("TapeDisappearing");
        // A short way counts as four slots, so that it doesn't flash by. At WindowSpeed, 20 units
        // take two seconds.
        var distance = MathF.Max(4 * SlotOffset, Vector3.Distance(start, to));
        var skipped = false;
        for (var t = 0f; t < 1;)
        {
            if (!field.folder.Exists())
                yield break;
            t = MathF.Min(t + Clock.Delta / distance * WindowSpeed, 1);
            var way = CC.tweenfunc.easeInOut(t, 2);
            // Only this count starts from last; the folder sets out from where it really is. The
            // cast cuts towards zero, so halfway from 0 to 5 gives 2 and from 5 to 0 gives 3, but
            // way ends at 1 and the count at origin.
            OriginCoord = new(last.x + (int)(way * (origin.x - last.x)), last.y + (int)(way * (origin.y - last.y)));
            SetVisibleRect(field, OriginCoord, field.viewport_width, field.viewport_height);
            field.folder.LocalPosition = Vector3.Lerp(start, to, way);
            field.mask.size = Vector2.Lerp(startSize, size, way);
            OnFieldUpdated(field);
            if (!skipped && WentDownOnBoard)
            {
                skipped = true;
                // t keeps its value and only grows twice as fast from here, so the window doesn't
                // jump.
                distance /= 2;
            }
            yield return null;
        }
        if (!field.folder.Exists())
            yield break;
        if (manageSlotView)
            ShowSlotsVeiwInsideRect(field, origin);
        field.folder.LocalPosition = to;
    }
}
