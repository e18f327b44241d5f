namespace Lirra.Game;

// Kinds that levels can name but that no template makes yet. The board asks for them by type and finds none; each class says
// only what it is asked. A kind gets its own file once it works.

/// <summary>Spreads with matches, to be laid over the whole board.</summary>
public sealed class Jam : Component
{
    public readonly List<int> alreadyHitId = [];

    public string type = "";

    public static void JamIt(Slot? slot, string jamType) { }
    public static void JamAll(string jamType) { }
    public static int GetJamsCount() => 0;

    /// <summary>The kind that lies in the first of the slots that has any.</summary>
    public static string GetType(params IEnumerable<Slot?> slots)
    {
        foreach (var slot in slots)
            if (slot?.jam is { type: not "" } jam)
                return jam.type;
        return "";
    }
}

/// <summary>Something that covers several slots; its cells forward what they are asked.</summary>
public abstract class AreaSlots : Component
{
    public bool OnlyOneHitFromSolution;
    public int level;

    public readonly List<int> alreadyHitId = [];

    public bool destroying { get; protected set; }

    public abstract void Crush(int solutionId);
    public abstract bool CanBeCrushedByNearSlot();
    public abstract bool IsMatchable();
    public abstract bool CanItContainChip();
    public abstract bool IsBlocked(bool withDestroying);
}

/// <summary>Something that acts on a whole field and is told when fields come and go.</summary>
public abstract class IFieldMechanic : Component
{
    /// <summary>It still arrives; the field waits for it.</summary>
    public bool isFieldShowing { get; protected set; }

    public abstract void OnFieldShowing();
    public abstract void OnFieldHiding();
}

public sealed class RoseBushArea : Component
{
    public void Initialize(LevelProfile.RoseBushGroup group) { }
}

public sealed class TeaRiver : Component
{
    public void Initialize(int fieldIdx, List<LevelProfile.RiverGroup> groups) { }
    public bool IsSlotBelongToRiver(int2 slot) => false;

    /// <summary>Whether the river of the field that is played runs there.</summary>
    public static bool IsAt(int2 coord) => FieldAssistant.main.currentField?.teaRiver.OrNone()?.IsSlotBelongToRiver(coord) == true;
}

public abstract class WaterField : IFieldMechanic
{
    public static bool animating { get; protected set; }

    /// <summary>0 tears, 1 coffee.</summary>
    public int type;

    /// <summary>Rows under water.</summary>
    public abstract int GetWaterLevel();
}

public sealed class NightLantern : IFieldMechanic
{
    public bool IsDestroying => false;

    public void Initialize(Field field, List<LevelProfile.LanternGroup> groups) { }
    public override void OnFieldShowing() { }
    public override void OnFieldHiding() { }

    /// <summary>The first lantern in view that still needs light.</summary>
    public GameObject? FindCurrentTarget() => null;

    public bool IsTargetDone(bool animate) => true;

    public static int GetLightsEstimateInVisibleRect() => 0;
    public static int FindActiveAreasCount() => 0;
}

public sealed class Lantern : Component
{
    public int needSparksCount;
}

public static class ButtonChip
{
    public static readonly List<Chip> buttonsOnField = [];
    public static bool isColorChanging { get; set; }

    public static IEnumerator ChangeButtonsColor() { yield break; }
}

public abstract class ButtonsBank : ISlotContent
{
    public static readonly List<ButtonsBank> banksOnField = [];

    public readonly record struct PredefinedTarget(int colorId, Slot? slot);

    public static void SetCustomTarget(PredefinedTarget target) { }

    public static bool IsBusy() => false;
}

/// <summary>Foam that grows over the board.</summary>
public abstract class IFoam : ISlotContent
{
    /// <summary>The pot that it comes from.</summary>
    public bool generator;

    public static void ResetStaticVars() { }
    public static void AfterSwap(int swapEvent) { }
}

public abstract class Cocoa : IFoam;
public abstract class Coffee : IFoam;

/// <summary>Fog that creeps over the board.</summary>
public abstract class IFog : ISlotContent
{
    public static void ResetStaticVars() { }
    public static void AfterSwap(int swapEvent) { }
}

public abstract class FogSimple : IFog;
public abstract class FogComplex : IFog;

public abstract class Ladybug : ISlotContent
{
    public static bool IsMoving { get; protected set; }

    public static void ResetStaticVars() { }
    public static IEnumerator MoveLadybugsRoutine() { yield break; }
}

public abstract class RoseBushSlot : SlotInArea;
public abstract class WaterDrop : Component;

public static class Bobbers
{
    public static void CreateBobbersForField(Field field) { }
    public static void ShowBobbers() { }
    public static void HideBobbers() { }
}

public static class BubblesGenerator
{
    public static void HideParticlesSystems() { }
}

public static class DynamicObjectsGroup
{
    public static void Hide() { }
}

public abstract class RabbitThimble : Component;
