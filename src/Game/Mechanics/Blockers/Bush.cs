namespace Lirra.Game;

/// <summary>Leaves under a free piece that may hide a treasure.</summary>
public sealed class Bush : LayerContent
{
    /// <summary>Effect template of every hit.</summary>
    [TemplateName] public string crush_effect = "";

    Treasure? hidden;

    /// <summary>What lies under it.</summary>
    public Treasure? treasure { get => hidden.OrNone(); set => hidden = value; }

    public override bool CanGenerate(int2 coord) => base.CanGenerate(coord) && !TeaRiver.IsAt(coord);

    public override void Crush(int solutionId)
    {
        if (!PrepareCrushing(solutionId))
            return;
        Rustle();
        level--;
        if (level < 0)
            StartRoutine(ClearRoutine());
        else
            ShowLevel();
    }

    /// <summary>Goes at once, whatever is left of it.</summary>
    public void FullCrush()
    {
        Rustle();
        StartRoutine(ClearRoutine());
    }

    void Rustle()
    {
        SpawnEffect(crush_effect);
        AudioAssistant.main.Shot("BushLeavesRustling");
    }

    protected override void OnClearing() => treasure?.TryDestroyTreasure(this);
}
