/*
 * Lets thin fog creep on by at most one tile a move, with lastCrush as the shared record of the
 * swap that last saw a hit or a spread. Crush writes the current swap there, so a later AfterSwap
 * for that swap returns early. AfterSwap writes it too, even when GrowFog then finds no room.
 */
namespace Lirra.Game;

/// <summary>Thin fog: the piece under it stays free, and takes the fog along when it goes.</summary>
public sealed class FogSimple : IFog, IIncrementTargetTotalCount
{
    static int lastCrush;

    public static void ResetStaticVars() => lastCrush = SessionAssistant.main.swapEvent;

    /// <summary>Spreads, if the move has hit none.</summary>
    public static void AfterSwap(int swapEvent)
    {
        if (SessionAssistant.main.fogSimpleCountTotal < 1 || lastCrush >= swapEvent)
            return;
        lastCrush = swapEvent;
        // Comparing with false also drops a fog without a slot, since a null result isn't equal to
        // false.
        var sources = FindSources<FogSimple>(swapEvent).FindAll(static fog => fog.slot?.holder.IsBlocked(withDestroying: false) == false);
        if (GrowFog("FogSimple", swapEvent, sources) is FogSimple grown)
            grown.IncTotalCount(true);
    }

    public override bool IsBlocked(bool withDestroying) => false;
    public override int GetBlockingLevel() => 0;

    public override void Initialize()
    {
        base.Initialize();
        level = 0;
    }

    public override void Crush(int solutionId)
    {
        if (!PrepareCrushing(solutionId))
            return;
        lastCrush = SessionAssistant.main.swapEvent;
        AudioAssistant.main.Shot("FogCrush");
        level--;
        Clear();
    }

    public void IncTotalCount(bool fireEvent)
    {
        Targets.main.CountGrown(FieldTarget.FogSimple, fireEvent);
        Targets.main.CountGrown(FieldTarget.FogSimpleAndComplex, fireEvent);
    }
}
