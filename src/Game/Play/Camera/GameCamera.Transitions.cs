/*
 * Runs the camera through a level, from ShowFields to HideFields. ShowFieldRoutine plays the
 * opening tour, then lives on through play and flies one field further whenever board.currentField
 * is no longer _cameraField, which GoToNextField sets on arrival. IsAnimating keeps the opening
 * and HideFieldRoutine from overlapping, and the session is held for the camera during each
 * flight. The waves that bring fields in and take them out both rest on Reach, which starts the
 * objects inside a growing radius.
 */
namespace Lirra.Game;

// How fields come into view, how the camera flies from one to the next, and how the board leaves.
public sealed partial class GameCamera
{
    /// <summary>Seconds of flight for a world unit.</summary>
    const float FlightPace = .03f;

    /// <summary>
    /// The field counts as visible from the start of the opening, not from its end.
    /// </summary>
    public void ShowFields()
    {
        StartRoutine(ShowFieldRoutine());
        IsFieldVisible = true;
    }

    /// <summary>Breaks off whatever the camera is doing, so that the next level doesn't wait for its end.</summary>
    public void Halt()
    {
        // A stopped routine never reaches its own last lines, so its flags and its hold are
        // cleared here. With IsAnimating left true, the next ShowFieldRoutine or HideFieldRoutine
        // would end at once.
        StopRoutines();
        IsAnimating = IsPanoraming = FieldAssistant.main.switching = false;
        SessionAssistant.main.Release(SessionAssistant.Holder.Camera);
    }

    public void HideFields() => StartRoutine(HideFieldRoutine());

    /// <summary>Where a side lies, seen from the centre.</summary>
    public static Vector2 GetFieldSideDirection(FieldSide side) => side switch
    {
        FieldSide.Top => new(0, 1),
        FieldSide.Bottom => new(0, -1),
        FieldSide.Right => new(1, 0),
        FieldSide.Left => new(-1, 0),
        FieldSide.TopRight => new(1, 1),
        FieldSide.TopLeft => new(-1, 1),
        FieldSide.BottomRight => new(1, -1),
        FieldSide.BottomLeft => new(-1, -1),
        _ => default,
    };

    /// <summary>Shows the fields from the last back to the first, then stays with the one being played.</summary>
    public IEnumerator ShowFieldRoutine()
    {
        if (IsAnimating)
            yield break;
        var (board, session) = (FieldAssistant.main, SessionAssistant.main);
        var fields = board.fields;
        var index = fields.Count - 1;
        manageSlotView = false;
        UpdateCameraPosition(fields[index]);
        // With a single field there is no flight back to set this, and the loop that follows play
        // compares it with the board's current field.
        _cameraField = fields[0];
        IsAnimating = true;
        SetFieldStartPosition(fields[index]);
        yield return FieldAppearRoutine(index);
        yield return ShowFieldFromStartToEndPosition(fields[index]);
        while (index > 0)
        {
            SetVisibleField(fields[index], false);
            var field = fields[--index];
            yield return Wait.Seconds(.5f);
            SetFieldStartPosition(field);
            yield return GoToNextField(field);
            yield return ShowFieldFromStartToEndPosition(field);
        }
        ShowOnly(fields[0]);
        IsAnimating = false;
        MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.FieldShowed, 0);

        while (!session.reachedTheTarget && !session.outOfLimit && _cameraField!.folder.Exists())
        {
            if (_cameraField == board.currentField)
            {
                while (board.IsAnyMechanicShowing())
                    yield return null;
                // The wait may have lasted many frames, so the field is looked up again before it
                // is made active.
                if (board.currentField is not { } playing || !playing.folder.Exists())
                    yield break;
                playing.SetActive(true);
                session.GetMovementID();
                session.EventCounter();
                if (playing.IsPanorama())
                    yield return PanoramaRoutine();
                else
                    yield return Utils.WaitFor(() => !session.isPlaying || _cameraField != board.currentField, .1f);
                continue;
            }
            board.switching = true;
            SetVisibleField(_cameraField, false);
            if (++index >= fields.Count)
                yield break;
            // The next field comes from index, not from board.currentField. If the board were two
            // fields ahead, the camera would fly to the one between first and the loop would then
            // go round once more.
            var next = fields[index];
            ShowOnly(null);
            manageSlotView = false;
            SetFieldStartPosition(next);
            SetVisibleField(next, true);
            yield return GoToNextField(next);
            yield return ShowFieldFromStartToEndPosition(next);
            ShowOnly(next);
            board.switching = false;
            MechanicsAssistant.main.tutorial.SendEvent(TutorialEvents.FieldShowed, index);
        }
    }

    /// <summary>
    /// Fields lie side by side, and a very wide window reaches to the next: only while the camera flies may they all be seen. None is moved:
    /// what still flies from one would be on its way for minutes.
    /// </summary>
    /// <param name="playing">null: all</param>
    static void ShowOnly(Field? playing)
    {
        foreach (var field in FieldAssistant.main.fields)
            if (field.folder.Exists())
                field.board.Pose = Pose.Rest with { Alpha = playing == null || field == playing ? 1 : 0 };
    }

    static LevelProfile Level => LevelProfileUtils.Current!;

    static Vector2 WorldSize(Field field) => SlotOffset * new Vector2(field.width, field.height);

    static List<IShowHideAnimation> FindWaveObjects(Field field) => field.folder!.GetAllBelow<IShowHideAnimation>();

    /// <summary>Lets everything on a field appear in a wave from one side.</summary>
    public IEnumerator FieldAppearRoutine(int index)
    {
        var field = FieldAssistant.main.fields[index];
        var side = Level.fieldInOrigin;
        if (side == FieldSide.None)
        {
            yield return Wait.Seconds(.2f);
            yield break;
        }
        var size = WorldSize(field);
        var waiting = FindWaveObjects(field);
        foreach (var item in waiting)
            item.OnPreShowAnimation();
        StartRoutine(SlicersAppearRoutine(field));
        Bobbers.ShowBobbers();
        Treasure.ShowTreasures();
        // The wave starts at the middle of a side, at a corner or, as Center has no direction, in
        // the middle of the field. On a field of 8 by 6 units the diagonal is 10: enough from any
        // border, while 5 reaches the corners from the middle.
        var origin = new Vector3(size * .5f * GetFieldSideDirection(side), 0);
        var length = side == FieldSide.Center ? size.Length() / 2 : size.Length();
        for (var t = 0f; t < 1;)
        {
            // Twice the clock, so the wave takes half a second whatever the size of the field.
            t += 2 * Clock.Delta;
            Reach(waiting, origin, length * t, static item => item.OnShowAnimation());
            if (t < 1)
                yield return null;
        }
        // Corners of the border lie just outside.
        Reach(waiting, origin, float.MaxValue, static item => item.OnShowAnimation());
        yield return Wait.Seconds(.6f);
    }

    /// <summary>Starts the objects that the wave has come to, and forgets them.</summary>
    static void Reach(List<IShowHideAnimation> waiting, Vector3 origin, float radius, Action<IShowHideAnimation> start)
    {
        // Those still waiting move to the front in their old order and the tail is cut off. If A
        // is near, B far, C gone and D far, A starts and [B, D] remains. So nothing starts twice,
        // and each wave needs a list of its own.
        var left = 0;
        for (var i = 0; i < waiting.Count; i++)
        {
            var item = waiting[i];
            if (item is Component { IsGone: true })
                continue;
            if (Vector3.Distance(item.GetTransform().LocalPosition, origin) < radius)
                start(item);
            else
                waiting[left++] = item;
        }
        waiting.RemoveRange(left, waiting.Count - left);
    }

    public IEnumerator SlicersAppearRoutine(Field field)
    {
        // Turns a direction of -1 to 1 into an anchor of 0 to 1: Left gives (0, .5).
        var anchor = (GetFieldSideDirection(Level.fieldInOrigin) + Vector2.One) / 2;
        return FadeSlicers(field, anchor, .8f, static t => t);
    }

    public IEnumerator SlicersDisappearRoutine(Field field)
    {
        // Their own fade outlasts the board.
        foreach (var slicer in field.Slicers)
            slicer.Get<ClipPlayer>()?.Play("AreaOut");
        // The anchor is mirrored against the one for appearing: Left gives (1, .5) here. This
        // method is no iterator itself, so the clips start and the anchor is worked out at the
        // call, before the first step of the fade.
        var anchor = Vector2.One - (GetFieldSideDirection(Level.fieldOutOrigin) + Vector2.One) / 2;
        return FadeSlicers(field, anchor, 1, static t => 1 - t);
    }

    /// <summary>
    /// Speed is the share of the fade done in a second: .8 takes 1.25 seconds. Slicers may go
    /// between frames, so each is checked again before its alpha is set.
    /// </summary>
    static IEnumerator FadeSlicers(Field field, Vector2 anchor, float speed, Func<float, float> alpha)
    {
        foreach (var slicer in field.Slicers)
            slicer.animationAnchor = anchor;
        for (var t = 0f; t < 1;)
        {
            t += Clock.Delta * speed;
            foreach (var slicer in field.Slicers)
                if (slicer.Exists())
                    slicer.alphaAnimation = alpha(t);
            yield return null;
        }
    }

    public IEnumerator GoToNextField(Field field)
    {
        SessionAssistant.main.Hold(SessionAssistant.Holder.Camera);
        var start = Object.Position;
        var target = Target();
        // 20 units take .6 seconds. The distance is 0 when the camera is already there, and t then
        // goes straight to 1 without a division.
        var duration = Vector3.Distance(start, target) * FlightPace;
        AudioAssistant.main.Shot("TapeDisappearing");
        var skipped = false;
        // Where this routine last put the camera. Any other position on the next frame means that
        // something else moved it, and the target has to be worked out again.
        var at = start;
        for (var t = 0f; t < 1;)
        {
            // A new screen size moves the camera under our feet.
            if (Object.Position != at)
                target = Target();
            t = duration > 0 ? MathF.Min(1, t + Clock.Delta / duration) : 1;
            Object.Position = Vector3.Lerp(start, target, CC.tweenfunc.quadEaseInOut(t));
            at = Object.Position;
            OnCameraUpdated();
            if (!skipped && WentDownOnBoard)
            {
                skipped = true;
                // Only what is left gets faster: pressed halfway through .6 seconds, the remaining
                // .3 shrink to .06.
                duration /= 5;
            }
            yield return null;
        }
        // Set only on arrival, so until then the rest of the camera still goes by the field it
        // left.
        _cameraField = field;
        if (Object.Position != at)                              // a new size in the flight's last moment
            UpdateCameraPosition(field);
        SessionAssistant.main.Release(SessionAssistant.Holder.Camera);

        Vector3 Target() => GetTargetPosition() + new Vector3(field.offset, 0);
    }

    public IEnumerator HideFieldRoutine()
    {
        // A call during the opening tour is dropped, not queued. Once play has begun IsAnimating
        // is false again, and the board can leave while ShowFieldRoutine still runs.
        if (IsAnimating)
            yield break;
        IsAnimating = true;
        yield return FieldDisappearRoutine();
        IsFieldVisible = false;
        IsAnimating = false;
    }

    public IEnumerator FieldDisappearRoutine()
    {
        var side = Level.fieldOutOrigin;
        if (side == FieldSide.None)
        {
            yield return Wait.Seconds(.2f);
            yield break;
        }
        Bobbers.HideBobbers();
        Treasure.HideTreasures();
        BubblesGenerator.HideParticlesSystems();
        DynamicObjectsGroup.Hide();
        IsFieldVisible = false;
        var waves = new List<(List<IShowHideAnimation> Waiting, Vector3 Origin, float Length)>();
        foreach (var field in FieldAssistant.main.fields)
        {
            if (!field.folder.Exists())
                continue;
            StartRoutine(SlicersDisappearRoutine(field));
            foreach (var particles in field.folder.GetAllBelow<ParticleView>())
                particles.Stop(clear: true);
            var size = WorldSize(field);
            // Twice the length used for appearing in the same half second, so the wave crosses the
            // field in the first half of that time. The rest reaches objects just outside the
            // border, as no last call with an endless radius follows here.
            waves.Add((FindWaveObjects(field), new(size * .5f * GetFieldSideDirection(side), 0), side == FieldSide.Center ? size.Length() : 2 * size.Length()));
        }
        for (var t = 0f; t < 1;)
        {
            t += 2 * Clock.Delta;
            // One clock drives the waves of all fields, so they leave together, each from its own
            // origin and at a speed that fits its size.
            foreach (var (waiting, origin, length) in waves)
                Reach(waiting, origin, length * t, static item => item.OnHideAnimation());
            if (t < 1)
                yield return null;
        }
        yield return Wait.Seconds(.2f);
    }
}
