namespace Lirra.Game;

/// <summary>The board's effects: throws them and clears them away, lets explosions push, shakes the board, lights slots up.</summary>
public sealed class AnimationAssistant : AssistantSingleton<AnimationAssistant>
{
    /// <summary>Seconds and world units of a shaken board.</summary>
    const float QuakeTime = 0.2f, QuakeReach = 0.2f;

    readonly List<ParticleView> _particles = [];
    float _earthQuakeTime;
    bool _earthQuake;
    ParticleView? _slotShine;

    /// <summary>How far a shaken board is off its place.</summary>
    public Vector3 Quake { get; private set; }

    /// <param name="name">of a template with particles; an unknown one shows nothing</param>
    public ParticleView? PlayEffect(string name, Vector3 position)
        => Content.GetPrefab<ParticleView>(name) is { } template ? PlayEffect(template, position) : null;

    public ParticleView PlayEffect(ParticleView template, Vector3 position)
    {
        var effect = template.Object.Copy().Get<ParticleView>()!;
        effect.Object.Position = position;
        _particles.Add(effect);
        return effect;
    }

    /// <summary>At the parent's origin.</summary>
    public ParticleView PlayEffect(ParticleView template, GameObject parent)
    {
        var effect = PlayEffect(template, Vector3.Zero);
        effect.Object.SetParent(parent, keepWorld: false);
        return effect;
    }

    protected override void Step()
    {
        ParticleView.IsSparing = ProfileAssistant.main is { IsHighQuality: false };
        for (var i = 0; i < _particles.Count;)
        {
            var effect = _particles[i];
            if (effect.Exists() && effect.IsAlive)
            {
                i++;
                continue;
            }
            if (effect.Exists())
                effect.Object.Destroy();
            _particles.RemoveAt(i);
        }
    }

    /// <summary>Pushes the pieces around; the nearer the harder, and none beyond the radius.</summary>
    public void Explode(Vector3 center, float radius, float force)
    {
        foreach (var slot in Slot.all.Values)
        {
            if (!slot.visible || !slot.chip.Exists())
                continue;
            var way = slot.chip.Object.Position - center;
            var distance = way.Length();
            if (distance > radius)
                continue;
            var share = (radius - distance) / radius;
            slot.chip.impulse += way * (force * share * share);
        }
    }

    /// <summary>Shakes the board for a moment, or for a moment longer.</summary>
    public void FieldQuake()
    {
        if (_earthQuake)
            _earthQuakeTime = 0;
        else
            StartRoutine(FieldQuakeRoutine());
    }

    IEnumerator FieldQuakeRoutine()
    {
        if (FieldAssistant.main?.currentField?.folder.OrNone() is not { } folder)
            yield break;
        _earthQuake = true;
        _earthQuakeTime = 0;
        var rest = folder.LocalPosition;
        while (folder.Exists() && _earthQuakeTime < 1)
        {
            _earthQuakeTime += Clock.Delta / QuakeTime;
            Quake = new(Dice.Value * QuakeReach, Dice.Value * QuakeReach, 0);
            folder.LocalPosition = rest + Quake;
            yield return null;
        }
        Quake = default;
        if (folder.Exists())
            folder.LocalPosition = rest;
        _earthQuake = false;
    }

    public void FlashSlot(GameObject t, float delay) => StartRoutine(FlashSlotRoutine(t, delay));

    static IEnumerator FlashSlotRoutine(GameObject t, float delay)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        if (!t.Exists() || GameCamera.main is not { IsFieldVisible: true } || Content.GetItem<ParticleView>("SlotFlash") is not { } flash)
            yield break;
        flash.Object.SetParent(t, keepWorld: false);
        flash.Play();
    }

    public static void PlayBootserButtonAnimation()
    {
        if (MUCheshireButton.main is { Object.IsActiveInTree: true } button)
            button.PlayHintAnimation(true);
    }

    public static void StopBoosterButtonAnimation() => MUCheshireButton.main?.PlayHintAnimation(false);

    /// <summary>A shine on the slot that a hint means.</summary>
    public void PlaySlotHintAnimation(Slot slot)
    {
        _slotShine = PlayEffect("SlotShine", Vector3.Zero);
        _slotShine?.Object.SetParent(slot.Object, keepWorld: false);
    }

    public void StopSlotHintAnimation()
    {
        if (_slotShine.Exists())
            _slotShine.Stop();
        _slotShine = null;
    }
}
