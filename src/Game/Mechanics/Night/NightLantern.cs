namespace Lirra.Game;

/// <summary>
/// Night over parts of a field. Nothing there moves or is hit, until the sparks that fly to its lantern have given it enough light.
/// </summary>
public sealed class NightLantern : IFieldMechanic
{
    public sealed class Area
    {
        public readonly List<Slot> slots = [];

        /// <summary>Lights still to come, and how many of them are on their way.</summary>
        public int lightsEstimate, lightsReserved;

        Lantern? light;
        public Lantern? lantern { get => light.OrNone(); set => light = value; }

        public bool finalAnimationDone, destroying;
        public bool IsVisible = true;

        /// <summary>Slots from its middle to the nearest place that is not dark.</summary>
        public float Room
        {
            get
            {
                var (x, y) = ((float)slots.Average(static slot => slot.x), (float)slots.Average(static slot => slot.y));
                var dark = slots.Select(static slot => slot.coord).ToHashSet(int2.Comparer);
                return dark.SelectMany(static coord => Utils.allSides.Select(side => coord + side)).Where(coord => !dark.Contains(coord))
                    .Min(coord => MathF.Sqrt((coord.x - x) * (coord.x - x) + (coord.y - y) * (coord.y - y)));
            }
        }

        public Vector3 Center => slots.Aggregate(Vector3.Zero, static (sum, slot) => sum + slot.Object.Position) / slots.Count with { };
    }

    /// <summary>Seconds between the steps in which night lifts.</summary>
    const float Pause = 1;

    /// <summary>Of a lantern, with the room that it has.</summary>
    const float Growth = .7f, LargestLantern = 1.8f;

    /// <summary>For the scraps of night that fall off.</summary>
    const float SecondsAUnit = .1f;

    readonly List<Area> areas = [];

    MaskSlicerRenderer? _slicerRenderer;

    static List<NightLantern> All => FieldAssistant.main.FindMechanics<NightLantern>();

    public bool IsDestroying => areas.Exists(static area => area.destroying);

    internal static void Build(Field field, LevelProfile.FieldSettings settings)
    {
        var groups = settings.GetGroups<LevelProfile.LanternGroup>();
        if (!groups.Exists(static group => group.lanternsCount > 0))
            return;
        var night = field.folder!.Add<NightLantern>();
        night.Initialize(field, groups);
        FieldAssistant.main.AddMechanic(night);
    }

    internal static bool IsAnyDestroying()
    {
        foreach (var mechanic in FieldAssistant.main.Mechanics)
            if (mechanic is NightLantern { IsDestroying: true })
                return true;
        return false;
    }

    public void Initialize(Field field, List<LevelProfile.LanternGroup> groups)
    {
        foreach (var group in groups)
        {
            if (group.lanternsCount < 1)
                continue;
            var area = new Area { lightsEstimate = group.lanternsCount };
            foreach (var coord in group.slots)
            {
                var slot = field.slots[coord];
                area.slots.Add(slot);
                slot.Properties = Slot.SCHEME_NIGHT;
            }
            areas.Add(area);
            if (Content.GetItem<Lantern>("Lantern") is { } lantern)
            {
                lantern.Object.SetParent(Object);
                lantern.Object.Position = area.Center with { Z = 0 };
                lantern.Fit(Math.Clamp(1 + (area.Room - 1) * Growth, 1, LargestLantern));
                area.lantern = lantern;
            }
            UpdateAreaCounter(area);
        }
        PlaceNightOnField(field);
        GameCamera.OnVisibleRectChanged += OnVisibleRectChanged;
    }

    protected override void OnDestroy() => GameCamera.OnVisibleRectChanged -= OnVisibleRectChanged;

    void PlaceNightOnField(Field field)
    {
        _slicerRenderer = field.GetOrCreateMaskForField("NightMask");
        foreach (var area in areas)
            foreach (var slot in area.slots)
                _slicerRenderer?.SetMask(slot.x, slot.y, true);
    }

    void OnVisibleRectChanged()
    {
        foreach (var area in areas)
            area.IsVisible = area.slots.TrueForAll(static slot => !slot.outsideOfView);
    }

    static void UpdateAreaCounter(Area area) => area.lantern?.SetCount(area.lightsEstimate);

    // Sparks

    Area? FindCurrentArea() => areas.Find(static area => area.IsVisible && area.lightsEstimate - area.lightsReserved > 0);

    /// <summary>The first lantern in view that still needs light.</summary>
    public GameObject? FindCurrentTarget() => FindCurrentArea()?.lantern?.Object;

    /// <summary>A spark sets out to the lantern just found.</summary>
    public void PreHit()
    {
        if (FindCurrentArea() is { } area)
            area.lightsReserved++;
    }

    /// <summary>A spark has arrived at the lantern.</summary>
    public void Hit(GameObject lantern)
    {
        if (areas.Find(area => area.lightsReserved > 0 && area.lantern?.Object == lantern) is not { } area)
            return;
        area.lantern?.HitAnimation();
        area.lightsEstimate--;
        area.lightsReserved--;
        UpdateAreaCounter(area);
        if (area.lightsEstimate == 0)
            StartRoutine(NightClearRoutine(area));
    }

    IEnumerator NightClearRoutine(Area area)
    {
        area.destroying = true;
        yield return Wait.Seconds(Pause);
        if (area.lantern is { } lantern)
            StartRoutine(lantern.HidingRoutine());
        area.lantern = null;
        AnimationAssistant.main.PlayEffect("LanternFireup", area.Center);
        foreach (var slot in area.slots)
            StartRoutine(FallOff(slot.Object.Position, Vector3.Distance(slot.Object.Position, area.Center)));
        for (var t = 1f; t > 0;)
        {
            t = MathF.Max(0, t - Clock.Delta);
            foreach (var slot in area.slots)
                _slicerRenderer?.UpdateCellColor(slot.x, slot.y, Color.White.WithAlpha(t));
            yield return null;
        }
        // Not a moment later: when another night ends, the area is drawn anew.
        foreach (var slot in area.slots)
            _slicerRenderer?.SetMask(slot.x, slot.y, false);
        yield return Wait.Seconds(Pause);
        foreach (var slot in area.slots)
        {
            slot.Properties = Slot.SCHEME_DEFAULT;      // before it is switched on: in the dark nothing can be
            slot.SetActive(true);
        }
        yield return Wait.Seconds(Pause);
        SessionAssistant.main.EventCounter();
        SessionAssistant.main.GetMovementID();
        yield return Wait.Seconds(Pause);
        area.finalAnimationDone = true;
        area.destroying = false;
    }

    /// <summary>From the lantern outwards.</summary>
    static IEnumerator FallOff(Vector3 place, float distance)
    {
        yield return Wait.Seconds(SecondsAUnit * distance);
        AnimationAssistant.main.PlayEffect("MagicNight", place);
    }

    // Questions

    /// <summary>A lantern in view waits for light.</summary>
    public static bool NeedsSparks => FieldAssistant.main.currentField?.folder.OrNone()?.Get<NightLantern>() is { } night && night.FindCurrentTarget().Exists();

    /// <param name="animate">the night has to be seen to have lifted</param>
    public bool IsTargetDone(bool animate) => areas.TrueForAll(area => area.lightsEstimate <= 0 && (!animate || area.finalAnimationDone));

    public static int FindActiveAreasCount() => All.Sum(static night => night.areas.Count(static area => area.lightsEstimate > 0));

    /// <summary>Sparks that would be of use now.</summary>
    public static int GetLightsEstimateInVisibleRect()
    {
        var sum = 0;
        foreach (var night in All)
            foreach (var area in night.areas)
                if (area.lightsEstimate > 0 && area.slots.Exists(static slot => !slot.outsideOfView && Slot.all.ContainsValue(slot)))
                    sum += area.lightsEstimate;
        return sum;
    }

    // Its field comes and goes

    public override void OnFieldShowing() => StartRoutine(ShowingRoutine());

    IEnumerator ShowingRoutine()
    {
        isFieldShowing = true;
        Show(false);
        yield return Wait.Seconds(.5f);
        Show(true);
        isFieldShowing = false;

        void Show(bool active)
        {
            foreach (var area in areas)
                area.lantern?.Object.IsActive = active;
        }
    }

    public override void OnFieldHiding()
    {
        foreach (var area in areas)
            if (area.lantern is { } lantern)
            {
                area.lantern = null;
                lantern.body?.Get<ClipPlayer>()?.Play("LanternOut");
                StartRoutine(lantern.HidingRoutine());
            }
    }
}
