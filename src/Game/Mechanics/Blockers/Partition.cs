namespace Lirra.Game;

/// <summary>
/// A wall on the edge between two slots. Pieces, matches and falls stop at it until it has taken its hits, each of which changes
/// its look.
/// </summary>
public sealed class Partition : Component, IObjectOnField
{
    /// <summary>The picture of each level, 0 to 2, between a left and a right slot, and between an upper and a lower one.</summary>
    public List<Sprite> sprites = [], flatSprites = [];

    /// <summary>Told when the wall has gone.</summary>
    public event Action<Partition> onRemovePortition = static _ => { };

    readonly List<int> alreadyHitId = [];
    ObjectOnField? registration;
    SpineSpriteController? view;
    CoroutineManager? corManager;
    SpriteView? sprite;
    int _level;

    public ObjectOnField GetObject() => registration ??= Get<ObjectOnField>()!;

    public bool destroying { get; set; }

    /// <summary>Hits left beside the last one.</summary>
    public int level
    {
        get => _level;
        set
        {
            _level = value;
            ShowLevel();
        }
    }

    void ShowLevel()
    {
        var isUpright = MathF.Abs(MathF.Cos(Object.Angle * MathF.PI / 180)) > 0.5f;
        var pictures = isUpright ? sprites : flatSprites;
        if (!sprite.Exists() || _level < 0 || _level >= pictures.Count)
            return;
        // The light comes from above on every wall, however it is turned; the figure is drawn upright only.
        sprite.Sprite = pictures[_level];
        sprite.Object.Rotation = Quaternion.Identity;
        if (view.OrNone()?.skeletonAnimation?.Object is not { } figure)
            return;
        figure.Rotation = isUpright ? Quaternion.Identity : Angles.ToRotation(new(0, 0, 90));
        figure.LocalScale = isUpright ? Vector3.One : new(-1, 1, 1);
    }

    protected override void OnStart() => ShowLevel();

    protected override void OnCreate()
    {
        view = Get<SpineSpriteController>();
        corManager = Get<CoroutineManager>();
        sprite = GetBelow<SpriteView>();
    }

    /// <summary>One hit; the same solution hits it only once.</summary>
    public void Crush(int solutionId)
    {
        if (destroying || alreadyHitId.Contains(solutionId))
            return;
        alreadyHitId.Add(solutionId);
        level--;
        switch (level)
        {
            case 1: corManager!.AddOrPlay(AnimationRoutine("replacementStage3in2", "stage_3", spriteAfter: true)); break;
            case 0: corManager!.AddOrPlay(AnimationRoutine("replacementStage2in1", "stage_2", spriteAfter: true)); break;
            case -1:
                destroying = true;
                corManager!.AddOrPlay(DestroyRoutine());
                break;
        }
    }

    IEnumerator AnimationRoutine(string animationName, string skinName, bool spriteAfter)
    {
        AudioAssistant.main.Shot("CookieCrush");
        if (view.OrNone() is not { } shown)
            yield break;
        shown.SetSkin(skinName);
        yield return shown.PlayOnce(animationName);
        if (spriteAfter)
            shown.ActiveRenderer = SpineSpriteController.Active.Sprite;
    }

    IEnumerator DestroyRoutine()
    {
        yield return AnimationRoutine("disappearStage1", "stage_1", spriteAfter: false);
        yield return null;
        Object.Destroy();
    }

    protected override void OnDestroy() => onRemovePortition(this);
}
