namespace Lirra.Game;

/// <summary>
/// Jam on a slot. A match that touches some spreads it over everything that it clears. In duels each side has its own: "Jam A" is
/// the player's, "Jam B" the opponent's.
/// </summary>
public sealed class Jam : Component, IObjectOnField
{
    public const string Player = "Jam A", Opponent = "Jam B";

    public readonly List<int> alreadyHitId = [];

    public string type = "";
    public Sprite? jamAsprite, jamBsprite;

    ObjectOnField? registration;
    Field? field;

    public bool destroying { get; set; }

    public ObjectOnField GetObject() => registration ??= Get<ObjectOnField>()!;

    /// <summary>The other side's jam gives way to it.</summary>
    public static void JamIt(Slot? slot, string jamType)
    {
        if (slot == null || jamType == "")
            return;
        var old = slot.jam;
        if (old?.type == jamType)
            return;
        old?.Object.Destroy();
        AddNew(slot, jamType);
        if (GameCamera.main.OrNone()?.IsFieldVisible == true)
            slot.jam?.Spread(old != null);
    }

    /// <summary>Runs out from the middle, and flares up where it takes the other's place.</summary>
    void Spread(bool takesPlace)
    {
        Get<ClipPlayer>()?.Play(takesPlace ? "JamTakes" : "JamIn");
        AnimationAssistant.main.PlayEffect(type == Opponent ? "JamBSpreads" : "JamASpreads", Object.Position);
        AudioAssistant.main.Shot("JellyHit");
    }

    static void AddNew(Slot slot, string type)
    {
        if (Content.GetItem<Jam>("Jam") is not { } tile)
            return;
        (tile.type, tile.field) = (type, FieldAssistant.main.currentField);
        tile.Object.SetParent(slot.Object);
        tile.Object.LocalPosition = Vector3.Zero;
        tile.Object.Name = type.Replace(" ", "");
        slot.jam = tile;
        tile.Count(1);
        UIWords.main.FireEvent(UIWords.Keys.JamCount);
    }

    /// <summary>Neighbouring tiles of one kind are drawn as one puddle.</summary>
    internal static void Flow(Slot slot, Jam? old, Jam? next)
    {
        if (old?.type == next?.type)
            return;
        Puddle(slot, old)?.SetMask(slot.x, slot.y, false);
        Puddle(slot, next)?.SetMask(slot.x, slot.y, true);
    }

    static MaskSlicerRenderer? Puddle(Slot slot, Jam? jam) => jam?.type switch
    {
        Player => FieldAssistant.main.fields[slot.fieldIndex].GetOrCreateMaskForField("JamAMask"),
        Opponent => FieldAssistant.main.fields[slot.fieldIndex].GetOrCreateMaskForField("JamBMask"),
        _ => null,
    };

    void Count(int change)
    {
        if (!AiAssistant.main.Exists())
            return;
        if (type == Player)
            UIWords.main.FireEvent(UIWords.Keys.JamACount, AiAssistant.main.jamAcount += change);
        else if (type == Opponent)
            UIWords.main.FireEvent(UIWords.Keys.JamBCount, AiAssistant.main.jamBcount += change);
    }

    /// <summary>Covers everything in view.</summary>
    public static void JamAll(string jamType)
    {
        // The targets are looked at once more when the board has just been taken away.
        if (FieldAssistant.main.currentField is not { isRemoved: false })
            return;
        foreach (var slot in Slot.all.Values.Where(slot => slot.visible && slot.jam?.type != jamType).ToArray())
            JamIt(slot, jamType);
    }

    /// <summary>What a match in the slots spreads. In a duel the jam of the side on turn goes before the other's.</summary>
    public static string GetType(params IEnumerable<Slot?> slots)
    {
        var isDuel = LevelProfileUtils.Current?.HasTarget(FieldTarget.Duel) == true;
        var own = AiAssistant.main is { playerTurn: false } ? Opponent : Player;
        var found = "";
        foreach (var slot in slots)
            if (slot?.jam is { } jam)
            {
                if (!isDuel || jam.type == own)
                    return jam.type;
                found = jam.type;
            }
        return found;
    }

    /// <summary>What a match in the slots spreads, or a piece that goes off there. The opponent never spreads the player's.</summary>
    public static string FindSpread(params IEnumerable<Slot?> slots)
        => GetType(slots) is var found && found == Player && AiAssistant.main is { playerTurn: false } ? "" : found;

    /// <summary>On the current field.</summary>
    public static bool IsAnySlotBare()
    {
        foreach (var slot in Slot.all.Values)
            if (slot.jam == null)
                return true;
        return false;
    }

    /// <summary>Of all fields of the level.</summary>
    public static int GetJamsCount() => Slot.fields.Sum(static slots => slots.Values.Count(static slot => slot.Exists() && slot.jam != null));

    protected override void OnStart()
    {
        if ((type == Player ? jamAsprite : type == Opponent ? jamBsprite : null) is { } sprite && Object.GetBelow<SpriteView>() is { } picture)
            picture.Sprite = sprite;
    }

    protected override void OnDestroy()
    {
        UIWords.main.FireEvent(UIWords.Keys.JamCount);
        if (field is not { isRemoved: true })                   // the next duel may be counting already
            Count(-1);
    }
}
