namespace Lirra.Game;

/// <summary>Ice over a piece that still moves and matches.</summary>
public sealed class Ice : LayerContent, IIncrementTargetTotalCount
{
    /// <summary>Effect templates by the hits that were left.</summary>
    public string[] crush_effect = [];

    public override void Crush(int solutionId)
    {
        if (!PrepareCrushing(solutionId))
            return;
        if (crush_effect.Length > 0)
            SpawnEffect(crush_effect[Math.Clamp(level, 0, crush_effect.Length - 1)]);
        AudioAssistant.main.Shot("IceCrush");
        level--;
        if (level < 0)
            StartRoutine(ClearRoutine());
        else
            ShowLevel();
    }

    public override bool CanGenerate(int2 coord)
        => base.CanGenerate(coord) && FieldAssistant.main.currentField?.teaRiver.OrNone()?.IsSlotBelongToRiver(coord) != true;

    public void IncTotalCount(bool fireEvent)
    {
        SessionAssistant.main.iceCountTotal++;
        if (fireEvent)
            UIWords.main.FireEvent(UIWords.Keys.IceCount);
    }

    protected override void OnDestroy() => BlockerCount.Done(this, static session => session.iceCountDone, UIWords.Keys.IceCount);
}
