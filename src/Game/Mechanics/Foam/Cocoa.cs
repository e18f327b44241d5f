namespace Lirra.Game;

/// <summary>Foam that one hit clears.</summary>
public sealed class Cocoa : IFoam, IIncrementTargetTotalCount
{
    /// <summary>The last move in which cocoa was hit, or that it has answered.</summary>
    static int lastCrush;

    public static void ResetStaticVars() => lastCrush = SessionAssistant.main.swapEvent;

    /// <summary>Grows, if the move has hit none.</summary>
    public static void AfterSwap(int swapEvent)
    {
        if (lastCrush >= swapEvent)
            return;
        lastCrush = swapEvent;
        if (IsOnField(ObjectTypeOnField.Cocoa, ObjectTypeOnField.CocoaGenerator) && Grow("Cocoa", swapEvent, FindSources<Cocoa>(swapEvent)) is Cocoa grown)
            grown.IncTotalCount(true);
    }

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
        if (generator)
            return;
        AudioAssistant.main.Shot("CoffeeCocoaCrush");
        Clear();
    }

    public void IncTotalCount(bool fireEvent)
    {
        if (generator)
            return;
        Targets.main.CountGrown(FieldTarget.Cocoa, fireEvent);
        Targets.main.CountGrown(FieldTarget.CocoaAndCoffee, fireEvent);
    }
}
