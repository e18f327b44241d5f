using System.Globalization;

namespace Lirra.Game;

/// <summary>Stands in the middle of its night and says how many sparks it still needs.</summary>
public sealed class Lantern : Component, ITouch, IObjectOnField
{
    /// <summary>Carries the number.</summary>
    public GameObject? circle;

    public Label? textMesh;
    public SpriteView? checkSprite;

    /// <summary>All that is to be seen of it, as large as a night of one slot wants it.</summary>
    public GameObject? body;

    /// <summary>Shown while it swings.</summary>
    public GameObject? hitFX;

    SpineSpriteController _spineSpriteController = null!;
    ObjectOnField? registration;
    Routine? HitAnimationCororutine;

    /// <summary>-1 before it has shown any.</summary>
    public int needSparksCount { get; private set; } = -1;

    public bool destroying { get; private set; }

    public ObjectOnField objectOnField => registration ??= Get<ObjectOnField>()!;
    public ObjectOnField GetObject() => objectOnField;

    protected override void OnCreate() => _spineSpriteController = Get<SpineSpriteController>()!;

    // A board that is taken away as a whole has reached nothing.
    protected override void OnDestroy()
    {
        if (objectOnField.field is not { isRemoved: true })
            UIWords.main.FireEvent(UIWords.Keys.LanternsCount);
    }

    /// <summary>Grows with the room that it has.</summary>
    /// <param name="size">1 for a single slot</param>
    public void Fit(float size)
    {
        body?.LocalScale = new(size);
        Get<CircleCollider>()?.Radius *= size;
    }

    public void SetCount(int count)
    {
        if (count == needSparksCount)
            return;
        var isLit = count < 1;
        textMesh?.Object.IsActive = !isLit;
        checkSprite?.Object.IsActive = isLit;
        if (!isLit)
            textMesh?.Text = count.ToString(CultureInfo.InvariantCulture);
        if (needSparksCount != -1)
        {
            AudioAssistant.main.Shot(isLit ? "LanternOut" : "SparksCountChanging");
            if (!isLit)
                _spineSpriteController.SetSkin("half");
        }
        needSparksCount = count;
    }

    public void OnTouch()
    {
        AudioAssistant.main.Shot("LanternTouch");
        HitAnimation();
    }

    public void HitAnimation()
    {
        if (!Object.IsActiveInTree)
            return;
        HitAnimationCororutine?.Stop();
        HitAnimationCororutine = StartRoutine(HitRoutine());
    }

    IEnumerator HitRoutine()
    {
        hitFX?.IsActive = true;
        _spineSpriteController.StopIdleAnimations();
        _spineSpriteController.PlayAnimation("motion1", false);
        while (_spineSpriteController.IsPlaying())
            yield return null;
        if (!destroying)
            _spineSpriteController.PlayIdleAnimations();
        hitFX?.IsActive = false;
    }

    /// <summary>Its light is full, or its field goes.</summary>
    public IEnumerator HidingRoutine()
    {
        destroying = true;
        _spineSpriteController.StopIdleAnimations();
        _spineSpriteController.PlayAnimation("motion2", false);
        while (_spineSpriteController.IsPlaying())
            yield return null;
        circle?.IsActive = false;
        if (needSparksCount < 1)
            _spineSpriteController.SetSkin("on");
        _spineSpriteController.SetSpineMask(MaskInteraction.None);
        _spineSpriteController.PlayAnimation("idle", false);
        if (Targets.main.IsTargetActive(FieldTarget.Lantern) && needSparksCount < 1 && ChipTargetBar.main is { } bar)
            yield return bar.GameObjectToTargetBarRoutine(Object, FieldTarget.Lantern, false);
        Object.Destroy();
    }
}
