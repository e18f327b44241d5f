namespace Lirra.Game;

// Where it hides nobody's face.
public sealed partial class QuoteBubble
{
    /// <summary>Share of a figure's width by which hair and hat stand out on both sides.</summary>
    const float Hair = 0.25f;

    /// <summary>What hanging higher costs, hanging its own width further to a side, and pointing at somebody else, as if they spoke.</summary>
    const float Height = 0.1f, Distance = 0.5f, Mistaken = 0.6f;

    /// <summary>What it costs to hang over two who stand behind each other, far from the talker: more than anything but hiding a face.</summary>
    const float FarAbove = 0.7f;

    /// <summary>What it costs to hide a neighbour's face, and the talker's.</summary>
    const float Hidden = 3, OwnHidden = 2;

    /// <summary>What it costs to lie below a badge: some of the words can't be read.</summary>
    const float Unread = 4;

    /// <summary>What a place may cost to be preferred for leaving the next level's button free.</summary>
    const float Good = 0.5f;

    /// <summary>Units of the narrowest body, and by which wider ones are tried.</summary>
    const float Narrowest = 180, WidthStep = 20;

    /// <summary>Units of the body as it is authored.</summary>
    float widest;

    /// <summary>Pixels by which it hangs higher than usual, and to the right.</summary>
    float lift, shift;

    /// <summary>Where the quest’s title hangs over the map, in pixels, also while it is away: no bubble lies below it.</summary>
    Rect ribbon;

    /// <summary>As narrow as its lines allow.</summary>
    void Narrow()
    {
        var (body, text) = (bubble.content.Box!, bubble.message);
        for (var width = Narrowest; width < widest + WidthStep; width += WidthStep)
        {
            body.SizeDelta = body.SizeDelta with { X = MathF.Min(width, widest) };
            if (text.PreferredSize is var size && size.X <= text.Rect.Width && size.Y <= text.Rect.Height)
                return;
        }
    }

    /// <summary>
    /// Where its usual place would hide a face, lie below a badge or seem to be a neighbour's, it takes the talker's other side, or hangs
    /// higher or further aside. Where another place is as good, it leaves the next level's button free.
    /// </summary>
    void StandAside()
    {
        lift = shift = 0;
        if (!_holder.Exists() || MapCamera is not { } map || UiCamera is not { } screen)
            return;
        ribbon = LevelListUI.main?.Object.GetBelow<QuestPanel>() is { } quest ? AreaOf(quest.Object, screen) : default;
        // As large as it will be: it still has to unfold.
        var size = screen.ToScreen(Object.ToWorldPoint(new(bubble.content.Box!.Rect.Size, 0))) - screen.ToScreen(Object.Position);
        var (own, others, badges, usual) = (Heads(isTalker: true), Heads(isTalker: false), Badges(screen), _posModifier);
        var (heads, talker) = ((List<Rect>)[.. own, .. others], map.ToScreen(_holder.Position));
        var sign = NextSign();
        var places = new List<(int Side, float Lift, float Shift, Rect Area, float Cost)>();
        foreach (var (steps, height) in new[] { (0, 0), (1, Height), (2, FarAbove) })
            foreach (var side in (int[])[usual, -usual])
            {
                (_posModifier, lift, shift) = (side, 0, 0);
                var area = AreaAt(map, size);
                // Over whom it would hide, then over whoever stands behind them.
                for (var step = 0; step < steps; step++)
                {
                    lift += heads.FindAll(area.Overlaps).Select(head => head.Max.Y - area.Y).DefaultIfEmpty().Max();
                    area = AreaAt(map, size);
                }
                foreach (var aside in (float[])[0, WayPast(badges, area), .. heads.Append(sign).SelectMany(one => WaysPast(one, area))])
                {
                    shift = aside;
                    var there = AreaAt(map, size);
                    var cost = height + Distance * MathF.Abs(there.X - area.X) / size.X + Mistaken * LooksLikeOthers(there, talker, own, others)
                        + OwnHidden * own.Sum(head => Covered(head, there)) + Hidden * others.Sum(head => Covered(head, there))
                        + Unread * badges.Sum(badge => Covered(badge, there));
                    places.Add((side, lift, shift, there, cost));
                }
            }
        var best = places.MinBy(static place => place.Cost);
        if (best.Area.Overlaps(sign))
            best = places.Where(place => place.Cost < Good && place.Lift <= best.Lift && !place.Area.Overlaps(sign)).DefaultIfEmpty(best)
                .MinBy(static place => place.Cost);
        (_posModifier, lift, shift) = (best.Side, best.Lift, best.Shift);
    }

    /// <summary>To the left and to the right of what it would hang over.</summary>
    static float[] WaysPast(Rect one, Rect area) => Shared(one.X, one.Max.X, area.X, area.Max.X) > 0 ? [one.X - area.Max.X, one.Max.X - area.X] : [];

    /// <summary>0 where it points at the talker's head, 1 where it points at a neighbour's.</summary>
    static float LooksLikeOthers(Rect area, Vector2 talker, List<Rect> own, List<Rect> others)
    {
        if (own.Count == 0 || others.Count == 0)
            return 0;
        var way = talker - area.Center;
        var tip = area.Center + way * MathF.Min(1, MathF.Min(area.Width / 2 / MathF.Max(1, MathF.Abs(way.X)), area.Height / 2 / MathF.Max(1, MathF.Abs(way.Y))));
        var (right, wrong) = (Vector2.Distance(tip, own[0].Center), others.Min(head => Vector2.Distance(tip, head.Center)));
        return right / MathF.Max(1, right + wrong);
    }

    /// <summary>From the screen's edge past all badges at that height, if it would lie below one.</summary>
    static float WayPast(List<Rect> badges, Rect area)
    {
        var isRight = IsRight(area);
        var beside = badges.FindAll(badge => IsRight(badge) == isRight && badge.Y < area.Max.Y && area.Y < badge.Max.Y);
        return !beside.Exists(area.Overlaps) ? 0 : isRight ? beside.Min(static badge => badge.X) - area.Max.X : beside.Max(static badge => badge.Max.X) - area.X;

        static bool IsRight(Rect area) => area.Center.X > Screen.Width / 2f;
    }

    Rect AreaAt(Camera map, Vector2 size)
    {
        var place = PlaceOnScreen(map, GetHolderBounds(), size);
        return new(place.X - size.X / 2, place.Y, size.X, size.Y);
    }

    /// <summary>Share of the first that lies in the second.</summary>
    static float Covered(Rect one, Rect by) => Shared(one.X, one.Max.X, by.X, by.Max.X) * Shared(one.Y, one.Max.Y, by.Y, by.Max.Y) / (one.Width * one.Height);

    static float Shared(float from, float to, float otherFrom, float otherTo) => MathF.Max(0, MathF.Min(to, otherTo) - MathF.Max(from, otherFrom));

    /// <summary>The upper halves of all who can be seen, in pixels: the talker's, or those of the others.</summary>
    List<Rect> Heads(bool isTalker)
    {
        var heads = new List<Rect>();
        foreach (var person in Location.main!.Object.GetAllBelow<TalkingCharacter>())
            if (person.Object == _holder == isTalker && person.Get<Collider>()?.Bounds is { } body && Location.CameraOf(person.Object) is { } camera && camera.Sees(body))
            {
                var hair = new Vector3(body.Size.X * Hair, 0, 0);
                heads.Add(Rect.FromCorners(camera.ToScreen(body.Center with { X = body.Min.X } - hair), camera.ToScreen(body.Max + hair)));
            }
        return heads;
    }

    /// <summary>The next level's button, in pixels.</summary>
    static Rect NextSign()
        => Location.main!.FindLocationButton((int)ProfileAssistant.main.local_profile.CurrentLevel)?.Get<Collider>() is { Bounds: var plate } button
            && Location.CameraOf(button.Object) is { } camera ? Rect.FromCorners(camera.ToScreen(plate.Min), camera.ToScreen(plate.Max)) : default;

    /// <summary>What lies over it beside the map.</summary>
    static List<Rect> Badges(Camera screen)
    {
        var badges = new List<Rect>();
        foreach (var badge in LevelListUI.main?.Object.GetAllBelow<SidebarElement>() ?? [])
            badges.Add(AreaOf(badge.Object, screen));
        return badges;
    }

    static Rect AreaOf(GameObject sign, Camera screen)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        sign.Box!.WorldCorners(corners);
        return Rect.FromCorners(screen.ToScreen(corners[0]), screen.ToScreen(corners[2]));
    }
}
