/*
 * Runs a routine, started by OnEnable or by the release of a button, that waits for the page,
 * starts an endless scale action and swaps in the material. Disabling, pressing the button and
 * leaving the page all end in ResetAnimation, which stops what _action holds and puts back what
 * _lastMaterial holds.
 */
namespace Lirra.Game;

/// <summary>Draws attention to an object by pulsing, for players who are still new, while a certain page is in front.</summary>
public sealed class TouchMe : Component
{
    /// <summary>None for any page.</summary>
    public PageType activePageType;

    /// <summary>0 for no limit.</summary>
    public int maxLevel;

    /// <summary>Seconds.</summary>
    public float delay;

    /// <summary>Given to the picture while it pulses.</summary>
    public Material? material;

    public bool motion = true;

    Vector3 _nativeScale;
    CC.Action? _action;
    Material? _lastMaterial, _material;
    Image? image;

    bool IsPageActive => activePageType == PageType.None || UIAssistant.main.IsPageActive(activePageType);

    protected override void OnCreate()
    {
        _nativeScale = Object.LocalScale;
        image = Get<Image>();
        _material = material?.Copy();
        if (Get<KelvoButton>() is not { } button)
            return;
        button.OnButtonPressed.Add(() =>
        {
            ResetAnimation();
            // Without this the routine would live on and could start a new pulse while the button
            // is held.
            StopRoutines();
        });
        button.OnButtonReleased.Add(() =>
        {
            if (IsActiveAndEnabled)
                StartRoutine(PulseRoutine(withDelay: true));
        });
    }

    protected override void OnEnable()
    {
        // ResetAnimation stops a pulse midway and leaves the scale as it is, so the full size is
        // put back here.
        Object.LocalScale = _nativeScale;
        StartRoutine(PulseRoutine(withDelay: true));
    }

    protected override void OnDisable() => ResetAnimation();

    public void ResetAnimation()
    {
        RestoreMaterial();
        if (_action != null)
            CC.Action.StopAction(_action);
        _action = null;
    }

    IEnumerator PulseRoutine(bool withDelay)
    {
        // With maxLevel 5 the player's level 5 still pulses and 6 does not; this is tested only
        // before each round.
        while (maxLevel <= 0 || ProfileAssistant.main.local_profile.CurrentLevel <= maxLevel)
        {
            // The page may go away during the delay, so it is checked again afterwards and the
            // wait starts over if needed.
            do
            {
                while (!IsPageActive)
                    yield return null;
                if (withDelay)
                    yield return Wait.Seconds(delay);
            }
            while (!IsPageActive);
            Pulse();
            // With no page to watch the routine is done, and the action pulses on until
            // ResetAnimation.
            if (activePageType == PageType.None)
                yield break;
            while (IsPageActive)
            {
                Highlight();
                yield return null;
            }
            ResetAnimation();
            withDelay = false;
        }
    }

    void Pulse()
    {
        // Must be read before Highlight, or the pulse's own material would be kept as the one to
        // restore.
        if (_material != null && image.Exists())
            _lastMaterial = image.Material;
        Highlight();
        if (motion)
            _action = CC.Action.Run(Object, new CC.RepeatForever(new CC.Sequence(
                new CC.EaseElasticOut(new CC.ScaleTo(0.5f, _nativeScale * 0.8f), 2.7f),
                new CC.EaseBounceOut(new CC.ScaleTo(0.5f, _nativeScale)),
                new CC.DelayTime(0.5f))));
    }

    void Highlight()
    {
        if (_material != null && image.Exists())
            image.Material = _material;
    }

    void RestoreMaterial()
    {
        if (_material == null || _lastMaterial == null || !image.Exists())
            return;
        image.Material = _lastMaterial;
        _lastMaterial = null;
    }
}
