namespace Lirra.Game;

/// <summary>
/// One board of the level while it is played: its slots, what may be generated on it, and the index of the objects there. The
/// class's own questions are about the field being built or played.
/// </summary>
public sealed partial class Field : IActivation
{
    public int width { get; }
    public int height { get; }
    public int viewport_width { get; }
    public int viewport_height { get; }
    public FieldSide camera_origin { get; }

    /// <summary>The camera's way over a panorama whose <see cref="camera_origin"/> is <c>None</c>; else null.</summary>
    public List<Anchor>? anchors { get; }

    public int colorCount { get; }

    /// <summary>By coordinate, in the order of the level's list.</summary>
    public Dictionary<int2, SlotSettings> slotsSettings { get; } = new(int2.Comparer);

    public Dictionary<int2, Slot> slots { get; set; } = new(int2.Comparer);
    public Dictionary<int2, int> partitions_horizontal { get; }
    public Dictionary<int2, int> partitions_vertical { get; }
    public bool gravityAnimation { get; }
    public Vector2 offset { get; }
    public CacheObjects cacheObjects { get; } = new();
    public LevelProfile.ForcedGeneration forcedGeneration { get; }
    public OrderedDictionary<ObjectTypeOnField, LevelProfile.ObjectWithRules> generatedChips { get; }
    public OrderedDictionary<ObjectTypeOnField, LevelProfile.ObjectWithRules> generatedWears { get; }
    public LevelProfile.OrderGenerationItems generatedChipsInOrder { get; }
    public LevelProfile.OrderGenerationItems generatedWearsInOrder { get; }
    public OrderedDictionary<ObjectTypeOnField, LevelProfile.LimitsItem> simpleLimits { get; }
    public OrderedDictionary<ComplexTypeOnField, LevelProfile.LimitsItem> complexLimits { get; }
    public List<LevelProfile.SurpiseHatRule> allHatsRules { get; }

    public bool active { get; private set; }

    /// <summary>The object under which all slots of the field lie.</summary>
    public GameObject? folder { get; set; }

    /// <summary>The folder, or the window of a panorama with the folder in it.</summary>
    internal GameObject board => IsPanorama() ? folder!.Parent! : folder!;

    /// <summary>Shows only the window of a panorama.</summary>
    public TrueSpriteMask? mask { get; set; }

    /// <summary>Something new lies under the mask.</summary>
    public bool maskDirty { get; set; } = true;

    public TeaRiver? teaRiver { get; set; }

    /// <summary>The session's move number when the field was last switched on.</summary>
    public int activationMove { get; private set; }

    /// <summary>The board has been taken away; what still ends with it is not counted as collected.</summary>
    internal bool isRemoved { get; set; }

    public Field(LevelProfile profile, int idx)
    {
        var settings = profile.fields[idx];
        width = settings.width;
        height = settings.height;
        // A field that is large one way only still has a window no larger than itself.
        viewport_width = Math.Min(settings.viewport_width, width);
        viewport_height = Math.Min(settings.viewport_height, height);
        camera_origin = settings.camera_origin;
        if (IsPanorama() && camera_origin == FieldSide.None)
        {
            anchors = settings.anchors;
            foreach (var anchor in anchors)
                for (var i = 0; i < anchor.path.Count; i++)
                    anchor.path[i] = GetCorrectAnchor(anchor.path[i]);
        }
        offset = settings.offset;
        colorCount = settings.colorCount;
        foreach (var slot in settings.slots)
            if (!slotsSettings.ContainsKey(slot.position))
                slotsSettings.Add(slot.position, slot.GetClone(deepCopy: false));
        partitions_horizontal = new(settings.partitions_horizontal, int2.Comparer);
        partitions_vertical = new(settings.partitions_vertical, int2.Comparer);
        gravityAnimation = profile.gravityAnimation;
        simpleLimits = FirstOfEach(settings.GetSimpleLimits(), item => item.objectType);
        complexLimits = FirstOfEach(settings.GetComplexLimits(), item => item.complexType);
        generatedChips = FirstOfEach(settings.GetGeneratedChips(), item => item.objectType);
        generatedWears = FirstOfEach(settings.GetGeneratedWears(), item => item.objectType);
        allHatsRules = settings.allHatsRules;
        forcedGeneration = settings.forcedGeneration;
        generatedChipsInOrder = settings.generatedChipsInOrder.GetClone();
        generatedWearsInOrder = settings.generatedWearsInOrder.GetClone();
        FirstChipGeneration();
    }

    static OrderedDictionary<TKey, T> FirstOfEach<TKey, T>(List<T> items, Func<T, TKey> key) where TKey : notnull
    {
        var first = new OrderedDictionary<TKey, T>();
        foreach (var item in items)
            first.TryAdd(key(item), item);
        return first;
    }

    /// <summary>Draws the colours that the level leaves open.</summary>
    void FirstChipGeneration()
    {
        foreach (var (coord, slot) in slotsSettings)
            if (slot.chipData.color == -1)
                slot.chipData.color = NewRandomColor(coord);
    }

    /// <summary>A colour that no neighbour has yet, if there is one left.</summary>
    int NewRandomColor(int2 coord)
    {
        var candidates = Enumerable.Range(0, colorCount).ToList();
        foreach (var side in Utils.straightSides)
        {
            // A spark goes with every colour: the same on both sides of it would be a match.
            if (slotsSettings.TryGetValue(coord + side, out var near) && near.chipData.type == nameof(Spark))
                near = slotsSettings.GetValueOrDefault(coord + side + side);
            if (near != null)
                candidates.Remove(near.chipData.color);
        }
        return candidates.Count > 0 ? candidates[Dice.Range(0, candidates.Count)] : Dice.Range(0, colorCount);
    }

    /// <summary>Larger than the window in which it is seen.</summary>
    public bool IsPanorama() => viewport_width < width || viewport_height < height;

    /// <summary>The window's origin, moved so that the window lies within the field.</summary>
    public int2 GetCorrectAnchor(int2 origin)
        => new(origin.x < 0 ? 0 : Math.Min(origin.x, width - viewport_width), origin.y < 0 ? 0 : Math.Min(origin.y, height - viewport_height));

    public bool IsCoordInVewPortRect(int2 coord, int2 rectStartPoint)
        => rectStartPoint.x <= coord.x && coord.x < rectStartPoint.x + viewport_width
        && rectStartPoint.y <= coord.y && coord.y < rectStartPoint.y + viewport_height;

    /// <summary>World size of the window.</summary>
    public Vector2 GetBaseMaskSize() => ProjectParameters.main.slot_offset * new Vector2(viewport_width, viewport_height);

    /// <summary>Where a coordinate's centre lies in the folder.</summary>
    internal Vector3 LocalPosition(int2 coord)
        => new Vector3(coord.x - (width - 1) / 2f, coord.y - (height - 1) / 2f, 0) * ProjectParameters.main.slot_offset;

    public void SetActive(bool value)
    {
        if (!folder.Exists())
            return;
        active = value;
        foreach (var slot in slots.Values)
            slot.OrNone()?.SetActive(value);
        if (value)
            activationMove = SessionAssistant.main.CurrentMoveNumber;
    }

    /// <summary>Once a frame for the current field.</summary>
    public void Update()
    {
        if (!maskDirty || !mask.Exists())
            return;
        mask.updateSprites();
        maskDirty = false;
    }

    /// <summary>The first living content of the class of every slot that has one.</summary>
    public IEnumerable<T> GetSlotsContent<T>(bool onlyVisibleSlots) where T : class
    {
        foreach (var slot in slots.Values)
            if (slot.Exists() && (!onlyVisibleSlots || slot.visible) && slot.holder.Have<T>(withDestroying: false))
                yield return slot.holder.GetContent<T>()!;
    }

    // Masks of the field's mechanics

    readonly OrderedDictionary<string, MaskSlicerRenderer> _cachedSlicers = [];

    public List<MaskSlicerRenderer> Slicers => [.. _cachedSlicers.Values];

    /// <summary>The field's mask renderer of that name, made from the template when first asked for; null without a template.</summary>
    public MaskSlicerRenderer? GetOrCreateMaskForField(string maskName)
    {
        if (_cachedSlicers.TryGetValue(maskName, out var slicer))
            return slicer;
        if (Content.GetItem(maskName) is not { } item)
            return null;
        item.Name = maskName;
        item.SetParent(folder, keepWorld: false);
        slicer = item.Get<MaskSlicerRenderer>()!;
        slicer.maskSlicer.fieldSize = new(width, height);
        _cachedSlicers.Add(maskName, slicer);
        return slicer;
    }

    public void RemoveMaskFromField(string maskName)
    {
        if (!_cachedSlicers.Remove(maskName, out var slicer))
            return;
        slicer.OrNone()?.Object.Destroy();
    }
}
