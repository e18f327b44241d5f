/*
 * Treats each call of Destroying as one bite and uses level as the number of bites the cookie
 * still survives. As long as level stays at zero or more, the piece only changes its picture and
 * remains; below that it is taken from its slot and flies to the target bar or crumbles.
 */
namespace Lirra.Game;

/// <summary>A cookie: each match beside it takes a bite, and after the last it is gone.</summary>
public sealed class CookieChip : CollectedChip
{
    static readonly string[] clipNames = ["Destroying", "Collecting"];

    /// <summary>By level.</summary>
    public Sprite[] sprites = [];

    SpriteView? sr;

    public override string GetChipType() => "Cookie";
    public override IReadOnlyList<string> GetClipNames() => clipNames;
    public override bool CanBeCrushedByNearSlot(Side side) => true;
    public override void SetData(SlotSettings.ChipData chipData) => level = chipData.level;

    protected override void OnStart()
    {
        sr = Object.Child("GFX")?.Get<SpriteView>();
        Show();
    }

    void Show()
    {
        // Clamped, so a level beyond the pictures shows the last: with three of them, level 5
        // takes index 2.
        if (sr.Exists() && sprites.Length > 0)
            sr.Sprite = sprites[Math.Clamp(level, 0, sprites.Length - 1)];
    }

    void CrushEffect() => Content.GetItem(level switch { 0 => "CookieCrush2", 1 => "CookieCrush3", _ => "CookieCrush" }, Object.Position);

    public override IEnumerator Destroying(string affectorType)
    {
        // From level 2 the bites give 1, 0 and -1, so the third one ends it.
        level--;
        AudioAssistant.main.Shot("CookieCrush");
        // For a bite it survives neither destroying nor busy is set, so the next match can bite
        // again.
        if (level >= 0)
        {
            Get<ClipPlayer>()?.Play("CookieCrush");
            Show();
            CrushEffect();
            yield break;
        }
        chip.destroying = true;
        chip.busy = true;
        yield return Wait.Seconds(.1f);
        chip.busy = false;
        SessionAssistant.main.SetScore(1);
        chip.ParentRemove();
        if (SessionAssistant.main.GetCountOfEachTargetCount(Object.Name) > 0 && ChipTargetBar.main is { } bar)
        {
            chip.ResetImpulse();
            yield return bar.GameObjectToTargetBarRoutine(Object, FieldTarget.Chip, false);
            yield break;
        }
        CrushEffect();
        chip.Play("Destroying");
        while (chip.IsPlaying("Destroying"))
            yield return null;
    }
}
