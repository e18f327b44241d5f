namespace Lirra.Game;

/// <summary>
/// Water that fills the level from below, row by row. Under it everything goes upwards: pieces rise, and new ones come from the
/// bottom of each column. It is also the picture of that water, as large as the view.
/// </summary>
public sealed class WaterField : IFieldMechanic
{
    public enum Type { Tears = 0, Coffee = 1 }

    /// <summary>Seconds of a rise, and of fading in and out.</summary>
    const float RiseTime = 1, FadeTime = .5f;

    static readonly int[] corners = [0, 1, 2, 0, 3, 1];

    /// <summary>Shares of the screen's height: how high waves go, and how far down the light plays. Below that nothing moves.</summary>
    const float WaveHeight = 0.02f, LightDepth = 0.24f;

    /// <summary>It rises now.</summary>
    public static bool animating { get; private set; }

    public Type type;

    /// <summary>Shows the calm part, so that only the surface is drawn again and again.</summary>
    public MeshView deep = null!;

    /// <summary>How rough the surface is when it rises, and when it rests.</summary>
    public float turbulenceMax = 1, turbulenceMin = 0.35f;

    /// <summary>After each change of the level.</summary>
    public event Action onWaterLevelUpdated = static () => { };

    /// <summary>Height of the surface as it is drawn: 0 at the lower edge of the screen, 1 at the upper one.</summary>
    public event Action<float> onWaterProgressUpdated = static _ => { };

    readonly Mesh mesh = new() { Name = "Water" }, deepMesh = new() { Name = "Deep water" };
    MeshView _meshRenderer = null!;
    Material material = null!, deepMaterial = null!;
    Color _materialColor;
    Vector2 _worldScreenSize;
    Routine? _waterProgressRoutine, turbulenceCoroutine;
    int _waterLevel;
    float _progress, nextProgress, shown = -1;
    bool _started;

    static Camera? ViewCamera => Camera.Main;

    /// <summary>Rows under water.</summary>
    public int GetWaterLevel() => _waterLevel;

    /// <summary>A level has one liquid at most.</summary>
    internal static WaterField? FindCoffee() => FieldAssistant.main.FindMechanic<WaterField>() is { type: Type.Coffee } water ? water : null;

    /// <summary>The coffee stands up to the rim.</summary>
    internal static bool IsCoffeeDrunk()
    {
        if (FindCoffee() is not { } coffee || coffee.GetWaterLevel() < FieldAssistant.main.currentField!.height)
            return !Targets.main.IsTargetActive(FieldTarget.DrinkCoffee);
        UIWords.main.FireEvent(UIWords.Keys.DrinkCoffeeComplete);
        return true;
    }

    internal static string DescribeCoffee()
        => (SessionAssistant.main.OrNone() is { isPlaying: true } ? !Targets.main.IsTargetActive(FieldTarget.DrinkCoffee)
            : LevelProfileUtils.Current?.hasCoffeeCup != true).ToString();

    public void AddWaterLevel(int addLevelCount) => SetWaterLevel(_waterLevel + addLevelCount);

    protected override void OnCreate()
    {
        _meshRenderer = Get<MeshView>()!;
        _meshRenderer.Mesh = mesh;
        deep.Mesh = deepMesh;
        (material, deepMaterial) = (_meshRenderer.OwnMaterial, deep.OwnMaterial);
        _materialColor = material.Color;
        SetColor(Color.Clear);
    }

    protected override void OnEnable()
    {
        GameCamera.OnCameraUpdated += OnCameraUpdated;
        GameCamera.OnFieldUpdated += OnFieldUpdated;
        FieldAssistant.main.OnFieldSwitched += OnFieldSwitched;
        UpdateMeshSize();
    }

    protected override void OnDisable()
    {
        GameCamera.OnCameraUpdated -= OnCameraUpdated;
        GameCamera.OnFieldUpdated -= OnFieldUpdated;
        if (FieldAssistant.main.Exists())
            FieldAssistant.main.OnFieldSwitched -= OnFieldSwitched;
        animating = false;
    }

    // The rows

    /// <summary>A field begins with a level of its own.</summary>
    void OnFieldSwitched()
    {
        _waterLevel = 0;
        if (FieldAssistant.main is { currentField: { } field } board)
            SetWaterLevel(LevelProfileUtils.Current!.fields[board.fields.IndexOf(field)].startWaterLevel);
    }

    /// <summary>Never more than the field is high, and never less than before.</summary>
    public void SetWaterLevel(int levelCount)
    {
        var field = FieldAssistant.main.currentField!;
        levelCount = Math.Min(levelCount, field.height);
        if (_waterLevel > 0)
        {
            if (levelCount <= _waterLevel)
                return;
            ChangeGravityForSlotRow(_waterLevel - 1, Side.Top, Side.Bottom);
        }
        for (var row = _waterLevel; row < levelCount; row++)
        {
            if (row == levelCount - 1)
            {
                // The surface and the row above it hold their pieces.
                ChangeGravityForSlotRow(row, Side.Null, Side.Bottom);
                ChangeGravityForSlotRow(levelCount, Side.Null, Side.Top);
            }
            else
                ChangeGravityForSlotRow(row, Side.Top, Side.Bottom);
            ManageGeneratorsInSlotsRow(row, field);
        }
        _waterLevel = levelCount;
        if (_started)
            UpdateWaterProgress(true);
        // Ways that pieces would have taken are old.
        SessionAssistant.main.EventCounter();
        onWaterLevelUpdated();
    }

    static void ChangeGravityForSlotRow(int row, Side gravity, Side falling)
    {
        foreach (var slot in Slot.all.Values)
            if (slot.y == row)
                (slot.slotGravity.gravityDirection, slot.slotGravity.fallingDirection) = (gravity, falling);
    }

    /// <summary>New pieces come from the lowest slot of a column, and nowhere else.</summary>
    static void ManageGeneratorsInSlotsRow(int row, Field field)
    {
        foreach (var slot in Slot.all.Values.Where(slot => slot.y == row).ToArray())
        {
            if (slot.generator is not (null or SimpleSlotGenerator))
                continue;
            if (slot[Side.Bottom] != null || slot.teleportFrom != null || slot.teleportTo != null)
            {
                slot.generator?.Destroy();
                slot.generator = null;
            }
            else if (slot.generator == null)
            {
                var generator = slot.Object.Add<SimpleSlotGenerator>();
                generator.Enabled = FieldAssistant.main.currentField == field;
                generator.InitFromSettings(slot, new GeneratorSettings());
            }
        }
    }

    // The picture

    void OnCameraUpdated()
    {
        UpdateMeshSize();
        if (ViewCamera is { } camera)
            Object.LocalPosition = camera.Object.Position with { Z = 0 };
        Follow();
    }

    void OnFieldUpdated(Field field) => Follow();

    void Follow()
    {
        if (_started && !animating)
            UpdateWaterProgress(false);
        else
            nextProgress = GetWaterProgress();
    }

    void UpdateMeshSize()
    {
        if (ViewCamera is not { } camera || new Vector2(camera.Aspect, 1) * (2 * camera.Size) is var size && size == _worldScreenSize)
            return;
        _worldScreenSize = size;
        ShapeMeshes();
    }

    void ShapeMeshes()
    {
        var still = MathF.Max(0, _progress - LightDepth);
        Cover(mesh, still, MathF.Min(1, _progress + WaveHeight));
        Cover(deepMesh, 0, still);
    }

    /// <param name="from">shares of the screen's height</param>
    void Cover(Mesh part, float from, float to)
    {
        var (x, low, high) = (_worldScreenSize.X / 2, _worldScreenSize.Y * (from - .5f), _worldScreenSize.Y * (to - .5f));
        part.Set([new(-x, low, 0), new(x, high, 0), new(x, low, 0), new(-x, high, 0)], [new(0, from), new(1, to), new(1, from), new(0, to)], [], corners);
    }

    /// <summary>Where the surface lies on the screen.</summary>
    public float GetWaterProgress()
    {
        if (FieldAssistant.main is not { isFieldsCreated: true, currentField: { folder: { } folder } field } || ViewCamera is not { } camera)
            return 0;
        var slot = ProjectParameters.main.slot_offset;
        var height = _worldScreenSize.Y;
        var middle = field.offset.Y + (folder.Position.Y - field.offset.Y) / folder.WorldScale.Y      // while the board is mixed it is smaller
            - AnimationAssistant.main.Quake.Y;
        return Math.Clamp((1 - slot * field.height / height) * .5f + slot / height * (middle / slot + _waterLevel) - camera.Object.Position.Y / height, 0, 1);
    }

    void UpdateWaterProgress(bool animate)
    {
        nextProgress = GetWaterProgress();
        if (!animate)
        {
            Show(nextProgress);
            return;
        }
        AudioAssistant.main.Shot(type == Type.Tears ? "TearsLevelRises" : "CoffeeLevelRaises");
        _waterProgressRoutine?.Stop();
        _waterProgressRoutine = StartRoutine(RiseRoutine());
    }

    void Show(float progress)
    {
        // The camera tells of itself in every frame.
        if (progress == _progress && progress == shown)
            return;
        _progress = shown = progress;
        material.SetFloat("_BaseHeight", progress);
        deepMaterial.SetFloat("_BaseHeight", progress);
        ShapeMeshes();
        onWaterProgressUpdated(progress);
    }

    IEnumerator RiseRoutine()
    {
        animating = true;
        turbulenceCoroutine?.Stop();
        var start = _progress;
        for (var t = 0f; t < 1;)
        {
            t += Clock.Delta / RiseTime;
            // The aim may move with the camera meanwhile.
            var before = SurfaceHeight;
            Show(float.Lerp(start, nextProgress, CC.tweenfunc.sineEaseInOut(MathF.Min(t, 1))));
            NodBetween(before, SurfaceHeight);
            SetTurbulence(turbulenceMin, turbulenceMax, t);
            yield return null;
        }
        turbulenceCoroutine = StartRoutine(CalmRoutine());
        animating = false;
        UpdateWaterProgress(false);                             // the view may have changed since the last step
    }

    /// <summary>In the world.</summary>
    float SurfaceHeight => Object.Position.Y + _worldScreenSize.Y * (_progress - .5f);

    /// <summary>Pieces that the surface passes bob on it.</summary>
    static void NodBetween(float from, float to)
    {
        foreach (var slot in Slot.all.Values)
            if (slot.chip is { destroying: false } chip && chip.Object.Position.Y is var height && height > from && height <= to)
                chip.Blend("Nods");
    }

    IEnumerator CalmRoutine()
    {
        for (var t = 0f; t < 1;)
        {
            t += Clock.Delta / RiseTime;
            SetTurbulence(turbulenceMax, turbulenceMin, t);
            yield return null;
        }
    }

    void SetTurbulence(float from, float to, float t) => material.SetFloat("_Turbulence", float.Lerp(from, to, MathF.Min(t, 1)));

    public override void OnFieldShowing() => StartRoutine(ShowingRoutine());
    public override void OnFieldHiding() => StartRoutine(FadeRoutine(material.Color, Color.Clear));

    IEnumerator ShowingRoutine()
    {
        isFieldShowing = true;
        yield return Wait.Seconds(.5f);
        yield return Utils.WaitFor(static () => !GameCamera.main.IsAnimating, .2f);
        UpdateWaterProgress(true);
        _started = true;
        yield return FadeRoutine(Color.Clear, _materialColor);
        isFieldShowing = false;
    }

    void SetColor(Color color) => material.Color = deepMaterial.Color = color;

    IEnumerator FadeRoutine(Color from, Color to)
    {
        for (var t = 0f; t < 1;)
        {
            t = MathF.Min(1, t + Clock.Delta / FadeTime);
            SetColor(Color.Lerp(from, to, t));
            yield return null;
        }
    }
}
