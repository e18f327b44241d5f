/*
 * Keeps creatures crossing the picture and tells them where the water's surface is. Changes of
 * camera or field lead to UpdateScreenSize, which passes the new size to the generators and then
 * repeats the last boundary. The first boundary that isn't negative also starts one
 * GenerationRoutine for each generator, which creates a creature whenever its limit leaves room. A
 * static reference to the generators of the group created last lets Hide work without an instance.
 */
namespace Lirra.Game;

/// <summary>Creatures that cross the picture of a level with water. They have no part in play.</summary>
public sealed class DynamicObjectsGroup : Component
{
    public enum ObjectArea { EveryWhere = 0, Water = 1, Air = 2, Boundary = 3 }

    public enum Limit { None = 0, Const = 1, Density = 2 }

    public enum AvailableDirection { Both = 0, Forward = 1, Backward = 2 }

    /// <summary>
    /// The same list object as the group's own. It is therefore replaced, not cleared, when it is
    /// let go: clearing would empty the group's generators.
    /// </summary>
    static List<ObjectGenerator> _generators = [];

    /// <summary>The water on the same object tells where its surface is.</summary>
    public bool withWater = true;

    public List<ObjectGenerator> generators = [];

    Vector2 worldScreenSize;
    /// <summary>
    /// Negative until the water has first reported its surface.
    /// </summary>
    float waterBoundary = -1;
    bool generatorsRunning;

    /// <summary>All fade away.</summary>
    public static void Hide()
    {
        foreach (var generator in _generators)
            generator.Hide();
        _generators = [];
    }

    protected override void OnCreate() => _generators = generators;

    protected override void OnEnable()
    {
        // The same condition guards the unsubscribing in OnDisable; the two must be changed
        // together.
        if (withWater && Get<WaterField>() is { } water)
            water.onWaterProgressUpdated += OnWaterBoundaryChanged;
        GameCamera.OnCameraUpdated += UpdateScreenSize;
        GameCamera.OnFieldUpdated += OnFieldUpdated;
        FieldAssistant.main.OnFieldSwitched += UpdateScreenSize;
        // The camera may have changed while this was disabled, so the size is taken now and not at
        // the next event.
        UpdateScreenSize();
    }

    protected override void OnDisable()
    {
        if (withWater && Get<WaterField>() is { } water)
            water.onWaterProgressUpdated -= OnWaterBoundaryChanged;
        GameCamera.OnCameraUpdated -= UpdateScreenSize;
        GameCamera.OnFieldUpdated -= OnFieldUpdated;
        // When a scene is torn down the assistant may be gone before this component.
        if (FieldAssistant.main.Exists())
            FieldAssistant.main.OnFieldSwitched -= UpdateScreenSize;
        foreach (var generator in generators)
            generator.Hide();
        _generators = [];
    }

    protected override void OnDestroy()
    {
        foreach (var generator in generators)
            generator.Destroy();
        _generators = [];
    }

    void OnFieldUpdated(Field field) => UpdateScreenSize();

    void UpdateScreenSize()
    {
        if (Camera.Main is not { } camera)
            return;
        // Camera size is half the height: aspect .5 and size 5 give a picture of 5 by 10.
        worldScreenSize = new Vector2(camera.Aspect, 1) * (2 * camera.Size);
        // Size goes before boundary, because creatures multiply the boundary by the size they have
        // stored.
        foreach (var generator in generators)
            generator.OnWorldScreenSizeUpdated(worldScreenSize);
        if (withWater)
            OnWaterBoundaryChanged(waterBoundary);
    }

    void OnWaterBoundaryChanged(float boundary)
    {
        // Lets UpdateScreenSize repeat the stored value even before the water has reported one.
        if (boundary < 0)
            return;
        waterBoundary = boundary;
        foreach (var generator in generators)
            generator.OnWaterBoundaryChanged(boundary);
        // The boundary changes often, but the generators must be started once; a second routine
        // would double the creatures sent.
        if (generatorsRunning)
            return;
        generatorsRunning = true;
        foreach (var generator in generators)
            StartRoutine(generator.GenerationRoutine(Object));
    }

    /// <summary>Sends copies of one creature on their way, as many as there is room for.</summary>
    public sealed class ObjectGenerator
    {
        /// <summary>Template of the creature.</summary>
        public GameObject? sample;

        /// <summary>Seconds of quiet before the first, and between them.</summary>
        public float startTime, timeInterval;

        public Limit limitType;
        [ShowWhen(nameof(limitType), ShowWhenAttribute.Condition.Equals, Limit.Const)] public int countLimit;

        /// <summary>Creatures of size 1 for each square unit of their element.</summary>
        [Range(0, 1, nameof(limitType), ShowWhenAttribute.Condition.Equals, Limit.Density)] public float density = 0.02f;

        public ObjectArea objectArea;
        public AvailableDirection availableDirection;
        public bool randomScale;
        [Range(0.1f, 10f, nameof(randomScale), ShowWhenAttribute.Condition.Equals, false)] public float scale = 1;
        [Range(0.1f, 10f, nameof(randomScale))] public float minScale = 1, maxScale = 1;

        /// <summary>
        /// Each creature takes itself out through onDestroyObject, so the count used by Limit.Const
        /// falls as creatures leave.
        /// </summary>
        readonly List<DynamicObject> allObjects = [];
        Vector2 worldScreenSize;
        float waterBoundary;
        bool isActive;

        IEnumerable<DynamicObject> Alive => allObjects.Where(static creature => creature.Exists());

        public IEnumerator GenerationRoutine(GameObject parent)
        {
            isActive = true;
            // The flag is looked at after each wait, so a generator hidden while it waits creates
            // nothing more.
            yield return Utils.WaitFor(CheckLimit, startTime);
            while (isActive)
            {
                Create(parent);
                yield return Utils.WaitFor(CheckLimit, timeInterval);
            }
        }

        bool CheckLimit()
        {
            switch (limitType)
            {
                case Limit.Const: return allObjects.Count < countLimit;
                case Limit.Density when objectArea == ObjectArea.Boundary:
                    Log.Error("ObjectGenerator has objectArea = Boundary, but limitType = Density");
                    return false;
                case Limit.Density:
                    // One unit at the surface isn't counted, as Create puts nothing nearer than
                    // that. In a picture of 5 by 10 with boundary .4 the water counts as 3 deep
                    // and the air as 5.
                    var depth = objectArea switch
                    {
                        ObjectArea.Water => waterBoundary * worldScreenSize.Y - 1,
                        ObjectArea.Air => (1 - waterBoundary) * worldScreenSize.Y - 1,
                        _ => 1,
                    };
                    // Sizes are summed, not heads. Width 5, depth 3 and density .1 allow 1.5: a
                    // second creature of size 1 still comes, a third doesn't. Where the depth is
                    // zero or less there is no room at all.
                    return Alive.Sum(static creature => creature.scale) < density * worldScreenSize.X * depth;
                default: return true;
            }
        }

        void Create(GameObject parent)
        {
            // Without a template nothing is created, and the routine tries again after the next
            // interval.
            if (!sample.Exists() || sample.Copy(parent).Get<DynamicObject>() is not { } creature)
                return;
            // Initialize computes the starting place from size and boundary, and the boundary from
            // the size, so this order must stay.
            creature.OnWorldScreenSizeUpdated(worldScreenSize);
            creature.OnWaterBoundaryChanged(waterBoundary);
            creature.onDestroyObject = gone => allObjects.Remove(gone);
            allObjects.Add(creature);
            var (below, above) = (waterBoundary * worldScreenSize.Y, (1 - waterBoundary) * worldScreenSize.Y);
            // Height above the surface. Water 4 deep gives -1 to -4; the bound of 1 keeps the
            // range from turning round in shallow water. On the boundary it is 0.
            var height = objectArea switch
            {
                ObjectArea.EveryWhere => Dice.Range(-below, above),
                ObjectArea.Water => -Dice.Range(1, MathF.Max(1, below)),
                ObjectArea.Air => Dice.Range(1, MathF.Max(1, above)),
                _ => 0f,
            };
            // Forward always goes right, Backward always left, and Both picks one by chance.
            creature.Initialize(objectArea, randomScale ? Dice.Range(minScale, maxScale) : scale, height,
                availableDirection == AvailableDirection.Forward || availableDirection == AvailableDirection.Both && Dice.Value > .5f);
            creature.StartMovement();
        }

        public void OnWaterBoundaryChanged(float boundary)
        {
            // Kept for creatures still to come as well as passed to the living.
            waterBoundary = boundary;
            foreach (var creature in Alive)
                creature.OnWaterBoundaryChanged(boundary);
        }

        public void OnWorldScreenSizeUpdated(Vector2 size)
        {
            worldScreenSize = size;
            foreach (var creature in Alive)
                creature.OnWorldScreenSizeUpdated(size);
        }

        /// <summary>
        /// Stops creating and lets the living fade out, while Destroy removes them at once.
        /// </summary>
        public void Hide()
        {
            isActive = false;
            foreach (var creature in Alive.ToArray())
                creature.HideAndDestroy();
        }

        public void Destroy()
        {
            isActive = false;
            // A copy is walked, because a creature that is destroyed removes itself from
            // allObjects.
            foreach (var creature in Alive.ToArray())
                creature.Object.Destroy();
        }
    }
}
