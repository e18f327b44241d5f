namespace Lirra.Game;

// Types that others are about to land, so that what names them compiles already. Whoever lands one deletes it here.
public class Jam : Component
{
    public List<int> alreadyHitId = [];
    public static void JamIt(Slot? slot, string jamType) { }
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
}
public abstract class IFieldMechanic : Component
{
    public bool isFieldShowing { get; protected set; }
    public abstract void OnFieldShowing();
    public abstract void OnFieldHiding();
}
public class TeaRiver : Component;
public abstract class WaterField : IFieldMechanic { public int GetWaterLevel() => 0; }
public class NightLantern : Component { public GameObject? FindCurrentTarget() => null; }
public class Lantern : Component { public int needSparksCount; }
public static class ButtonChip { public static readonly List<Chip> buttonsOnField = []; }
public class ButtonsBank : Component { public static readonly List<ButtonsBank> banksOnField = []; }
public class Bush : Component { public Component? treasure; }
public class IFoam : Component { public bool generator; }
public class IFog : Component;
public class Block : Component;
public class Branch : Component;
public class Jelly : Component;
public class Cocoa : Component;
public class Coffee : Component;
public class FogSimple : Component;
public class FogComplex : Component;
public class WaterDrop : Component;
public class Ice : Component;
public class Ladybug : Component;
public class RoseBushSlot : Component;
public class SurpriseHat : Component;
public class SugarChip : Component;
public class CookieChip : Component;
public class Ladybird : Component;
public class CoffeeCupChip : Component;
public class WatchChip : Component;
public class SkipMasking : Component { public static void SkipObject(GameObject item) { } }
public class TrueSpriteMask : Component { public Vector2 size; public void updateSprites() { } }
public class MaskSlicer { public int2 fieldSize; }
public class MaskSlicerRenderer : Component { public MaskSlicer maskSlicer = new(); }
public class SpineSpriteController : Component
{
    public enum RendererType { Sprite, Skeleton }
    public string awakeAnimation = "";
    public RendererType ActiveRenderer { get; set; }
    public void SetSkin(string name) { }
    public void PlayAnimation(string name, bool loop, bool randomFrameStart) { }
    public bool IsPlaying() => false;
}
public static class DropTarget { public static void ReserveCounterFor(string itemId, long count) { } }
public class AnimationAssistant : AssistantSingleton<AnimationAssistant> { public void PlayEffect(GameObject template, Vector3 position) { } }
