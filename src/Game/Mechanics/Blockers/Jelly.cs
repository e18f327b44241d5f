namespace Lirra.Game;

/// <summary>Jelly under a free piece; it wobbles, each a little out of step.</summary>
public sealed class Jelly : LayerContent
{
    /// <summary>Effect template of its end.</summary>
    [TemplateName] public string crush_effect = "";

    public override void Initialize()
    {
        base.Initialize();
        if (Object.GetBelow<AnimationSpeed>() is not { } wobble)
            return;
        wobble.speed = Dice.Range(0.4f, 0.8f);
        wobble.offset = Dice.Value;
    }

    public override void Crush(int solutionId)
    {
        if (!PrepareCrushing(solutionId))
            return;
        level--;
        if (level < 0)
        {
            AudioAssistant.main.Shot("JellyCrush");
            StartRoutine(ClearRoutine());
            return;
        }
        anim.OrNone()?.Play("JellyCrush");
        AudioAssistant.main.Shot("JellyHit");
        ShowLevel();
    }

    protected override void OnClearing() => SpawnEffect(crush_effect);
}
