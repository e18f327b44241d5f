namespace Lirra.Game;

/// <summary>Ice over a piece that still moves and matches.</summary>
public sealed class Ice : LayerContent, IIncrementTargetTotalCount
{
    /// <summary>Effect templates by the hits that were left.</summary>
    [TemplateName] public string[] crush_effect = [];

    public override bool CanGenerate(int2 coord) => base.CanGenerate(coord) && !TeaRiver.IsAt(coord);

    public override void Crush(int solutionId)
    {
        if (!PrepareCrushing(solutionId))
            return;
        SpawnEffect(ForLevel(crush_effect));
        AudioAssistant.main.Shot("IceCrush");
        level--;
        if (level < 0)
            StartRoutine(ClearRoutine());
        else
            ShowLevel();
    }

    public void IncTotalCount(bool fireEvent) => Targets.main.CountGrown(FieldTarget.Ice, fireEvent);
}
