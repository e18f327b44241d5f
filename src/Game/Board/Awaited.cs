namespace Lirra.Game;

// Types that others are about to land, so that what names them compiles already. Whoever lands one deletes it here.
public class Jam : Component
{
    public List<int> alreadyHitId = [];
    public string type = "";
    public static void JamIt(Slot? slot, string jamType) { }
    public static void JamAll(string jamType) { }
    public static int GetJamsCount() => 0;
    public static string GetType(params Slot?[] slots) => "";
}
public abstract class AreaSlots : Component
{
    public bool OnlyOneHitFromSolution;
    public List<int> alreadyHitId = [];
    public int level;
    public bool destroying;
    public abstract void Crush(int solutionId);
    public abstract bool CanBeCrushedByNearSlot();
    public abstract bool IsMatchable();
    public abstract bool CanItContainChip();
    public abstract bool IsBlocked(bool withDestroying);
}
public static class Treasures
{
    public enum Kind { TreasureSmall, TreasureAverage, TreasureLarge }
    public sealed class TreasurePosition { public int2 p0, p1; }
    public static IEnumerator Generate(int fieldIdx, LevelProfile.TreasuresGroup group, int countMix, float maxTime) { yield break; }
}
public abstract class IFieldMechanic : Component
{
    public bool isFieldShowing { get; protected set; }
    public abstract void OnFieldShowing();
    public abstract void OnFieldHiding();
}
public class TeaRiver : Component { public void Initialize(int fieldIdx, List<LevelProfile.RiverGroup> groups) { } }
public class RoseBushArea : Component { public void Initialize(LevelProfile.RoseBushGroup group) { } }
public abstract class WaterField : IFieldMechanic
{
    public int type;
    public static bool animating;
    public int GetWaterLevel() => 0;
}
public class NightLantern : IFieldMechanic
{
    public void Initialize(Field field, List<LevelProfile.LanternGroup> groups) { }
    public override void OnFieldShowing() { }
    public override void OnFieldHiding() { }
    public bool IsDestroying;
    public GameObject? FindCurrentTarget() => null;
    public bool IsTargetDone(bool animate) => true;
    public static int GetLightsEstimateInVisibleRect() => 0;
    public static int FindActiveAreasCount() => 0;
}
public class Lantern : Component { public int needSparksCount; }
public static class ButtonChip
{
    public static readonly List<Chip> buttonsOnField = [];
    public static bool isColorChanging;
    public static IEnumerator ChangeButtonsColor() { yield break; }
}
public class ButtonsBank : ISlotContentAwaited
{
    public static readonly List<ButtonsBank> banksOnField = [];
    public static bool IsBusy() => false;
}
public class Bush : ISlotContentAwaited { public Treasure? treasure; }
public class Treasure : Component
{
    public static readonly List<Treasure> all = [];
    public static int animatingCount;
    public bool destroying;
    public static void ShowTreasures() { }
    public static void HideTreasures() { }
}
public class ISlotContentAwaited : ISlotContent
{
    public override void Crush(int solutionId) { }
    public override bool CanBeCrushedByNearSlot() => false;
    public override bool IsMatchable() => true;
    public override bool CanItContainChip() => true;
    public override bool IsBlocked(bool withDestroying) => false;
    public static void ResetStaticVars() { }
    public static void AfterSwap(int swapEvent) { }
}
public class IFoam : ISlotContentAwaited { public bool generator; }
public class IFog : ISlotContentAwaited;
public class Block : ISlotContentAwaited;
public class Branch : ISlotContentAwaited;
public class Jelly : ISlotContentAwaited;
public class Cocoa : IFoam;
public class Coffee : IFoam;
public class FogSimple : IFog;
public class FogComplex : IFog;
public class WaterDrop : Component;
public class Ice : ISlotContentAwaited;
public class Ladybug : ISlotContentAwaited 
{
    public static bool IsMoving;
    public static IEnumerator MoveLadybugsRoutine() { yield break; }
}
public class RoseBushSlot : Component;
public class SurpriseHat : Component;
public class SugarChip : Component
{
    public static bool IsSugarInTarget(LevelProfile level) => (level.targets & (FieldTarget.Sugar | FieldTarget.Sugar2 | FieldTarget.Sugar3 | FieldTarget.Oyster)) != 0;
    public enum SugarType { Sugar, Sugar2, Sugar3, Oyster }
    public SugarType sugarType;
    public static IEnumerator SugarsEffectOnField() { yield break; }
    public FallingPath fallingPath = null!;
}
public class Spark : Component;
public class IBomb : Component;
public class SimpleBomb : IBomb { public static List<Slot> GetDangeredChipsWithSimpleBomb(Slot from, Slot to) => []; }
public class ColorBomb : IBomb;
public class Bobbers : Component
{
    public static void CreateBobbersForField(Field field) { }
    public static void ShowBobbers() { }
    public static void HideBobbers() { }
}
public static class BubblesGenerator { public static void HideParticlesSystems() { } }
public static class DynamicObjectsGroup { public static void Hide() { } }
public class CookieChip : Component;
public class Ladybird : IBomb
{
    public static readonly List<Slot> targetStack = [];
    public static int ladyReplicates;
    public static int flyingCount => targetStack.Count;
    public string seed = "";
    public int seedValue;
    public static List<Slot> GetDangeredChipsWithSimpleBomb(Slot from, Slot to) => [];
    public static List<Slot> GetDangeredChipsWithCrossBomb(Slot from, Slot to) => [];
}
public class CoffeeCupChip : Component { public FallingPath fallingPath = null!; }
public class WatchChip : Component;
