namespace Lirra.Game;

/// <summary>A figure in a window that the <see cref="StateMachine"/> beside it leads from one animation to the next.</summary>
public sealed class SkeletonGraphicAnimator : SkeletonGraphic
{
    /// <summary>Put on when the figure is made; empty: as drawn.</summary>
    public string initialSkinName = "";

    protected override void OnCreate() => Initialize(overwrite: false);

    /// <param name="overwrite">starts anew when there is a live figure already</param>
    public void Initialize(bool overwrite)
    {
        if (Data is not { } data)
            return;
        if (overwrite)
            (Data, Data) = (null, data);
        if (initialSkinName != "")
            Skin = initialSkinName;
    }

    /// <summary>Shows nothing until it gets other data.</summary>
    public void Clear() => Data = null;

    /// <summary>Makes an object for a figure.</summary>
    public static SkeletonGraphicAnimator NewSkeletonGraphicObject(SkeletonData? skeletonDataAsset, GameObject? parent, Material? material)
    {
        var made = AddSkeletonGraphicComponent(new GameObject("Figure"), skeletonDataAsset, material);
        made.Object.SetParent(parent, keepWorld: false);
        return made;
    }

    public static SkeletonGraphicAnimator AddSkeletonGraphicComponent(GameObject gameObject, SkeletonData? skeletonDataAsset, Material? material)
    {
        if (gameObject.Box == null)
            gameObject.Add<Box>();
        var added = gameObject.Add<SkeletonGraphicAnimator>();
        if (material != null)
            added.Material = material;
        added.Data = skeletonDataAsset;
        added.Initialize(overwrite: false);
        return added;
    }
}
