namespace Lirra.Game;

// Where it hides nobody's face.
public sealed partial class QuoteBubble
{
    /// <summary>Share of a figure's width by which hair and hat stand out on both sides.</summary>
    const float Hair = 0.25f;

    /// <summary>
    /// What hanging higher costs, hanging its own width further inwards, and hanging right above somebody else's head, as if they spoke; a
    /// hidden face costs 1.
    /// </summary>
    const float Height = 0.1f, Distance = 0.5f, Mistaken = 0.6f;

    /// <summary>What it costs to lie below a badge: some of the words can't be read.</summary>
    const float Unread = 4;

    /// <summary>Units of the narrowest body, and by which wider ones are tried.</summary>
    const float Narrowest = 180, WidthStep = 20;

    /// <summary>Units of the body as it is authored.</summary>
    float widest;

    /// <summary>Pixels by which it hangs higher than usual, and to the right, where badges lie at the edge.</summary>
    float lift, shift;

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

    /// <summary>Where its usual place would hide a face or lie below a badge, it takes the talker's other side, or hangs higher or further inwards.</summary>
    void StandAside()
    {
        lift = shift = 0;
        if (!_holder.Exists() || MapCamera is not { } map || UiCamera is not { } screen)
            return;
        // As large as it will be: it still has to unfold.
        var size = screen.ToScreen(Object.ToWorldPoint(new(bubble.content.Box!.Rect.Size, 0))) - screen.ToScreen(Object.Position);
        var (heads, badges, usual) = (Heads(), Badges(screen), _posModifier);
        var (best, least) = ((Side: usual, Lift: 0f, Shift: 0f), float.MaxValue);
        foreach (var (isHigher, isInwards) in ((bool, bool)[])[(false, false), (true, false), (false, true), (true, true)])
            foreach (var side in (int[])[usual, -usual])
            {
                (_posModifier, lift, shift) = (side, 0, 0);
                var area = AreaAt(map, size);
                var cost = 0f;
                if (isHigher)
                {
                    var below = heads.FindAll(area.Overlaps);
                    lift = below.Select(head => head.Max.Y - area.Y).DefaultIfEmpty().Max();
                    cost = Height + Mistaken * below.Sum(head => Shared(head.X, head.Max.X, area.X, area.Max.X) / head.Width);
                    area = AreaAt(map, size);
                }
                if (isInwards)
                {
                    shift = WayPast(badges, area);
                    cost += Distance * MathF.Abs(shift) / size.X;
                    area = AreaAt(map, size);
                }
                cost += heads.Sum(head => Covered(head, area)) + Unread * badges.Sum(badge => Covered(badge, area));
                if (cost < least)
                    (best, least) = ((side, lift, shift), cost);
            }
        (_posModifier, lift, shift) = best;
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

    /// <summary>The upper halves of all who can be seen, in pixels.</summary>
    static List<Rect> Heads()
    {
        var heads = new List<Rect>();
        foreach (var person in Location.main!.Object.GetAllBelow<TalkingCharacter>())
            if (person.Get<Collider>()?.Bounds is { } body && Location.CameraOf(person.Object) is { } camera && camera.Sees(body))
            {
                var hair = new Vector3(body.Size.X * Hair, 0, 0);
                heads.Add(Rect.FromCorners(camera.ToScreen(body.Center with { X = body.Min.X } - hair), camera.ToScreen(body.Max + hair)));
            }
        return heads;
    }

    /// <summary>What lies over it beside the map.</summary>
    static List<Rect> Badges(Camera screen)
    {
        var badges = new List<Rect>();
        Span<Vector3> corners = stackalloc Vector3[4];
        foreach (var badge in LevelListUI.main?.Object.GetAllBelow<SidebarElement>() ?? [])
        {
            badge.Object.Box!.WorldCorners(corners);
            badges.Add(Rect.FromCorners(screen.ToScreen(corners[0]), screen.ToScreen(corners[2])));
        }
        return badges;
    }
}
