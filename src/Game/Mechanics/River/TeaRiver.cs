namespace Lirra.Game;

/// <summary>
/// A river of tea. After each move, once the board rests, everything in its slots travels one slot on, all at the same time: the
/// piece, what lies over and under it, and the cup that carries it. What reaches an end comes back at a beginning.
/// </summary>
public sealed class TeaRiver : Component
{
    /// <summary>Pieces in cups are smaller.</summary>
    const float ContentScale = 0.8f;

    /// <summary>Seconds of a step.</summary>
    const float StepTime = 0.5f;

    public sealed class Area
    {
        /// <summary>In the level's order, on which it depends where an open end leads.</summary>
        public readonly OrderedDictionary<int2, SlotInfo> slotInfos = new(int2.Comparer);
    }

    public sealed class SlotInfo(Slot slot, Side flowDirection)
    {
        RiverCup? cup;

        public readonly Slot slot = slot;
        public readonly Side flowDirection = flowDirection;

        /// <summary>Where its load goes.</summary>
        public SlotInfo? flowSlotInfo;

        /// <summary>That is no neighbour, but the beginning of a stretch.</summary>
        public bool farJump;

        /// <summary>Travels with the load.</summary>
        public RiverCup? riverCup { get => cup.OrNone(); set => cup = value; }

        public RiverRipple? riverFlowEffect;
    }

    /// <summary>Its loads are on their way.</summary>
    bool isFlowing;

    readonly List<Area> areas = [];
    Field field = null!;
    MaskSlicerRenderer? _slicerRenderer;

    IEnumerable<SlotInfo> All => areas.SelectMany(static area => area.slotInfos.Values);

    /// <summary>Whether the river of the field that is played runs there.</summary>
    public static bool IsAt(int2 coord) => FieldAssistant.main.currentField?.teaRiver.OrNone()?.IsSlotBelongToRiver(coord) == true;

    static TeaRiver? Flowing => FieldAssistant.main.currentField?.teaRiver.OrNone() is { isFlowing: true } river ? river : null;

    /// <summary>The slot's piece is being carried: it can't be moved yet.</summary>
    public static bool IsCarrying(Slot slot) => Flowing?.IsSlotBelongToRiver(slot.coord) == true;

    /// <summary>While the river flows, a piece that is seen in one slot may already belong to the next.</summary>
    /// <param name="slot">the slot at that place</param>
    public static Slot FindOwner(Slot slot, Vector3 place)
    {
        return Flowing?.All.FirstOrDefault(info => info.slot == slot)?.flowSlotInfo?.slot is { } next && DistanceOf(next.chip) < DistanceOf(slot.chip) ? next : slot;

        float DistanceOf(Chip? piece) => piece == null ? float.MaxValue : Vector3.DistanceSquared(piece.Object.Position, place);
    }

    public bool IsSlotBelongToRiver(int2 slot) => areas.Exists(area => area.slotInfos.ContainsKey(slot));

    internal static void Build(Field field, LevelProfile.FieldSettings settings)
    {
        var rivers = settings.GetGroups<LevelProfile.RiverGroup>();
        if (!rivers.Exists(static group => group.slots.Exists(static slot => slot.direction != Side.Null)))
            return;
        field.teaRiver = field.folder!.Add<TeaRiver>();
        field.teaRiver.Initialize(FieldAssistant.main.fields.IndexOf(field), rivers);
    }

    /// <summary>What is drawn as one sheet, or belongs to its place, can't travel.</summary>
    static readonly string[] rooted = ["Cocoa", "CocoaGenerator", "Coffee", "CoffeeGenerator", "FogSimple", "FogComplex", "Ladybug", "Bush"];

    internal static string? FindFault(LevelProfile level, LevelProfile.FieldSettings field)
    {
        var (course, aims) = (new HashSet<int2>(int2.Comparer), new HashSet<int2>(int2.Comparer));
        foreach (var group in field.GetGroups<LevelProfile.RiverGroup>())
            foreach (var (coord, direction) in group.slots.Where(static slot => slot.direction != Side.Null).Select(static slot => (slot.coord, slot.direction)))
            {
                if (!course.Add(coord))
                    return $"the river has the slot {coord} twice";
                if (group.GetRiverSlot(coord + direction) is { direction: not Side.Null } && !aims.Add(coord + direction))
                    return $"the river flows into the slot {coord + direction} from two sides";
            }
        foreach (var slot in field.slots.Where(slot => course.Contains(slot.position)))
            if (slot.holder.contents.Find(static content => rooted.Contains(content.name)) is { } content)
                return $"slot {slot.position}: {content.name} can't lie in the river";
        return field.GetGroups<LevelProfile.RoseBushGroup>().Exists(bed => bed.slots.Exists(course.Contains)) ? "a rose bed can't lie in the river" : null;
    }

    public void Initialize(int fieldIdx, List<LevelProfile.RiverGroup> groups)
    {
        field = FieldAssistant.main.fields[fieldIdx];
        foreach (var group in groups)
        {
            var area = new Area();
            foreach (var settings in group.slots)
                if (settings.direction != Side.Null)
                    area.slotInfos.Add(settings.coord, new(Slot.fields[fieldIdx][settings.coord], settings.direction));
            if (area.slotInfos.Count == 0)
                continue;
            foreach (var (coord, info) in area.slotInfos)
            {
                info.flowSlotInfo = area.slotInfos.GetValueOrDefault(coord + info.flowDirection);
                info.farJump = info.flowSlotInfo == null;
            }
            CloseChains([.. area.slotInfos.Values]);
            areas.Add(area);
        }
        PlaceRiverOnField();
        StartRoutine(RiverRoutine());
    }

    /// <summary>The first open end leads to the first slot into which nothing flows, until none is left.</summary>
    static void CloseChains(List<SlotInfo> infos)
    {
        while (infos.Find(static info => info.flowSlotInfo == null) is { } tail
            && infos.Find(info => !infos.Exists(other => other.flowSlotInfo == info)) is { } head)
            tail.flowSlotInfo = head;
    }

    void PlaceRiverOnField()
    {
        _slicerRenderer = field.GetOrCreateMaskForField("TeaRiverMask");
        foreach (var info in All)
        {
            var slot = info.slot;
            _slicerRenderer?.SetMask(slot.x, slot.y, true);
            if (!(slot.holder.IsBlocked(withDestroying: false) && slot.holder.GetFirstContent(onlyBlock: true) is EmptyBlock)
                && Content.GetItem<RiverCup>("TeaRiverCup") is { } cup)
            {
                cup.Object.SetParent(slot.Object, keepWorld: false);
                info.riverCup = cup;
            }
            slot.contentScale = new(ContentScale);
            if (Content.GetItem<RiverRipple>("TeaRipple") is not { } ripple)
                continue;
            ripple.Object.SetParent(slot.Object, keepWorld: false);
            ripple.Flow(info.flowDirection, All.FirstOrDefault(other => other is { farJump: false } && other.flowSlotInfo == info)?.flowDirection ?? Side.Null);
            info.riverFlowEffect = ripple;
        }
        foreach (var end in All.Where(static info => info.farJump))
        {
            PlaceAtEdge("TeaRiverDrain", end, 1);
            if (end.flowSlotInfo is { } spring)
                PlaceAtEdge("TeaRiverSpout", spring, -1);
        }
    }

    /// <param name="side">1 where the water leaves the slot, -1 where it comes from</param>
    static void PlaceAtEdge(string template, SlotInfo info, int side)
    {
        var way = Utils.SideVector(info.flowDirection);
        var item = Assets.Copy(template, info.slot.Object);
        item.LocalPosition = way * (side * ProjectParameters.main.slot_offset / 2);
        item.Angle = Angles.Of(way.X, way.Y);
    }

    public IEnumerator RiverRoutine()
    {
        var session = SessionAssistant.main;
        var last = session.swapEvent;
        yield return Wait.Seconds(1);
        var states = new OrderedDictionary<int2, SlotState>(int2.Comparer);
        while (session.isPlaying)
        {
            yield return Utils.WaitFor(() => session.swapEvent > last, .1f);
            if (FieldAssistant.main.currentField != field)
            {
                last = session.swapEvent;
                continue;
            }
            yield return WaitRiverNotBusy(states);
            last = session.swapEvent;
            yield return MoveStepRoutine(states);
        }
    }

    /// <summary>Takes down what lies in every slot before anything moves.</summary>
    public IEnumerator WaitRiverNotBusy(OrderedDictionary<int2, SlotState> states)
    {
        yield return null;
        yield return SessionAssistant.main.WaitForRest(.2f);
        states.Clear();
        foreach (var area in areas)
            foreach (var (coord, info) in area.slotInfos)
                states[coord] = new(info);
    }

    public IEnumerator MoveStepRoutine(OrderedDictionary<int2, SlotState> states)
    {
        foreach (var area in areas)
            foreach (var (coord, info) in area.slotInfos)
                if (info.flowSlotInfo != null)
                {
                    states[coord].Flow(info);
                    states[coord].Field<Chip>()?.busy = true;
                }
        isFlowing = true;
        AudioAssistant.main.Shot("TeaRiverFlows", -1);
        for (var t = 0f; t < 1;)
        {
            var before = t;
            t += Clock.Delta / StepTime;
            foreach (var state in states.Values)
                state.Show(before, t);
            foreach (var info in All)
                info.riverFlowEffect?.Stretch(MathF.Sin(MathF.PI * MathF.Min(t, 1)));
            yield return null;
        }
        isFlowing = false;
        foreach (var info in All)
        {
            info.slot.chip?.busy = false;
            info.riverCup?.Get<ClipPlayer>()?.Play("CupLands");
        }
        SessionAssistant.main.GetMovementID();
    }

    /// <summary>Everything that one slot carries, taken down just before a step.</summary>
    public sealed class SlotState
    {
        /// <summary>Each with the place in its new slot from which it comes, and its size there.</summary>
        readonly List<(GameObject Item, Vector3 From, Vector3 Scale)> fields = [];

        readonly bool farJump;

        public SlotState(SlotInfo slotInfo)
        {
            AddField(slotInfo.slot.jam);
            foreach (var content in slotInfo.slot.holder.GetContents())
                AddField(content);
            AddField(slotInfo.slot.chip);
            AddField(slotInfo.riverCup);
            farJump = slotInfo.farJump;
        }

        public void AddField<T>(T? component) where T : Component
        {
            if (component.Exists())
                fields.Add((component.Object, default, Vector3.One));
        }

        public T? Field<T>() where T : class => GetFields<T>().FirstOrDefault();

        public List<T> GetFields<T>() where T : class
        {
            var found = new List<T>();
            foreach (var (item, _, _) in fields)
                if (item.Exists() && item.Get<T>() is { } component)
                    found.Add(component);
            return found;
        }

        /// <summary>Hands the load to the next slot; it stays where it is to be seen.</summary>
        public void Flow(SlotInfo slotInfo)
        {
            var next = slotInfo.flowSlotInfo!;
            var target = next.slot;
            target.jam = Field<Jam>();
            target.chip = Field<Chip>();
            target.holder.Set(GetFields<ISlotContent>());
            next.riverCup = Field<RiverCup>();
            for (var i = 0; i < fields.Count; i++)
            {
                var item = fields[i].Item;
                item.SetParent(target.Object);
                fields[i] = (item, item.LocalPosition, item.Get<Chip>() is { } chip ? target.contentScale * chip.contentScale : Vector3.One);
            }
        }

        /// <summary>Glides on, or sinks at an end and comes up again at a beginning.</summary>
        public void Show(float before, float t)
        {
            foreach (var (item, from, scale) in fields)
            {
                if (!item.Exists())
                    continue;
                if (!farJump)
                    item.LocalPosition = Vector3.Lerp(from, Vector3.Zero, CC.tweenfunc.sineEaseInOut(MathF.Min(t, 1)));
                else if (t < .5f)
                    item.LocalScale = scale * (1 - CC.tweenfunc.sineEaseIn(MathF.Min(2 * t, 1)));
                else
                {
                    if (before < .5f)
                        item.LocalPosition = Vector3.Zero;
                    item.LocalScale = scale * CC.tweenfunc.sineEaseOut(MathF.Min(2 * t - .5f, 1));
                }
            }
        }
    }
}
