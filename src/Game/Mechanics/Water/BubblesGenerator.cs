/*
 * Runs a row of particle sources below the view and ends their bubbles near the water's surface.
 * WaterField on the same object reports the surface height; the first report above 0 makes the
 * sources, which then stay in a static list. Camera changes and field switches lay them out again,
 * and LateStep checks the bubbles. The list is emptied in OnDestroy, so that a later instance
 * makes its own.
 */
namespace Lirra.Game;

/// <summary>Bubbles that rise from the lower edge of the screen to the surface of the water.</summary>
public sealed class BubblesGenerator : Component
{
    static readonly List<ParticleView> allBubblesGenerators = [];

    /// <summary>The first of the sources; the others are made like it.</summary>
    public ParticleView sampleBubblesGenerator = null!;

    /// <summary>World units from source to source.</summary>
    [Range(0, 20)] public float generatorSpan = 1;

    /// <summary>Slots below the surface at which they burst.</summary>
    public float depthBubblesLifeBoundary = 1;

    /// <summary>
    /// Set once in MakeSources; LayOut picks one by the shape of the view.
    /// </summary>
    int countGeneratorsInPortrait, countGeneratorsInLandscape;
    float waterDepth;

    /// <summary>
    /// Width and height in world units, Size being half the height. Without a camera it is 1 × 1.
    /// </summary>
    static Vector2 View => Camera.Main is { } camera ? new Vector2(camera.Aspect, 1) * (2 * camera.Size) : Vector2.One;

    /// <summary>The board goes.</summary>
    public static void HideParticlesSystems()
    {
        foreach (var source in allBubblesGenerators)
            source.OrNone()?.Stop(clear: true);
    }

    protected override void OnCreate() => sampleBubblesGenerator.Object.IsActive = false;

    protected override void OnEnable()
    {
        Get<WaterField>()!.onWaterProgressUpdated += ChangeWaterDepth;
        GameCamera.OnCameraUpdated += LayOutAnew;
        FieldAssistant.main.OnFieldSwitched += LayOut;
    }

    protected override void OnDisable()
    {
        Get<WaterField>()!.onWaterProgressUpdated -= ChangeWaterDepth;
        GameCamera.OnCameraUpdated -= LayOutAnew;
        // The assistant may already be gone when this is disabled.
        if (FieldAssistant.main.Exists())
            FieldAssistant.main.OnFieldSwitched -= LayOut;
    }

    protected override void OnDestroy() => allBubblesGenerators.Clear();

    void ChangeWaterDepth(float depth)
    {
        waterDepth = depth;
        // The count check keeps later reports, which come while the water moves, from making
        // sources again.
        if (depth > 0 && allBubblesGenerators.Count == 0)
            MakeSources();
    }

    void MakeSources()
    {
        var view = View;
        // Enough for the longer side, so turning the screen only switches sources on or off. A 20
        // × 10 view with a span of 2 gives 10 and 5.
        countGeneratorsInLandscape = (int)MathF.Round(MathF.Max(view.X, view.Y) / generatorSpan);
        countGeneratorsInPortrait = (int)MathF.Round(MathF.Min(view.X, view.Y) / generatorSpan);
        sampleBubblesGenerator.Object.IsActive = true;
        allBubblesGenerators.Add(sampleBubblesGenerator);
        while (allBubblesGenerators.Count < countGeneratorsInLandscape)
            allBubblesGenerators.Add(sampleBubblesGenerator.Object.Copy(Object, keepWorld: true).Get<ParticleView>()!);
        LayOut();
    }

    void LayOutAnew()
    {
        // Bubbles thrown for the former view are dropped; a mere field switch calls LayOut and
        // keeps them.
        foreach (var source in allBubblesGenerators)
            if (source.Object.IsActive)
                source.Clear();
        LayOut();
    }

    /// <summary>Evenly over the width, below the picture.</summary>
    void LayOut()
    {
        var view = View;
        var count = view.X > view.Y ? countGeneratorsInLandscape : countGeneratorsInPortrait;
        for (var i = 0; i < allBubblesGenerators.Count; i++)
        {
            var source = allBubblesGenerators[i].Object;
            source.IsActive = i < count;
            // Each source stands in the middle of its share: a width of 20 with 4 sources gives
            // -7.5, -2.5, 2.5 and 7.5. A count of 0 never gets to the division.
            if (i < count)
                source.LocalPosition = new(view.X / count * (i + .5f) - view.X / 2, -view.Y / 2 - 1, 0);
        }
    }

    /// <summary>Bubbles that have reached the surface are gone.</summary>
    protected override void LateStep()
    {
        // The depth is a share of the view's height, and the object's position is its middle. At
        // depth 0.75 and a height of 10 the surface is 2.5 above it, less the boundary.
        var surface = Object.Position.Y + (waterDepth - .5f) * View.Y - depthBubblesLifeBoundary * ProjectParameters.main.slot_offset;
        foreach (var source in allBubblesGenerators)
            if (source is { IsGone: false, Object.IsActive: true })
                foreach (ref var bubble in source.Particles)
                {
                    // All sources throw at the same time: each bubble has its own pace and way.
                    if (bubble.Age == 0)
                    {
                        // The pace becomes 0.5 to 1.5 times what it was.
                        bubble.Fall *= .5f + Random.Shared.NextSingle();
                        bubble.Position = new(Random.Shared.NextSingle() - .5f, -Random.Shared.NextSingle());
                    }
                    if (source.Object.Position.Y + bubble.Position.Y * source.Unit > surface)
                        bubble.Age = bubble.Life;
                }
    }
}
