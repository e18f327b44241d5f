/*
 * Recolours the buttons on the board after a move and plays out a button's end. Buttons enter
 * buttonsOnField through SetActive and leave it there or in OnDestroy. ChangeButtonsColor, an
 * endless routine, takes the free ones from that list, starts ChangeChip on those old enough and
 * waits until their changingColor flags fall. RefreshColor keeps chip.id, picture and glow in
 * step. isColorChanging is shared by the whole class and stays true for the length of such a
 * batch, so ResetStaticVars clears it together with the list.
 */
namespace Lirra.Game;

/// <summary>A button: it matches like a plain piece of its colour, and takes another one after each move.</summary>
public sealed class ButtonChip : Component, IChipLogic, IAnimateChip, IActivation
{
    /// <summary>Seconds for which a new one keeps its colour.</summary>
    const float Rest = 1.5f;

    static readonly string[] clipNames = ["Destroying"];

    /// <summary>Those of the field that is played.</summary>
    public static readonly List<ButtonChip> buttonsOnField = [];

    public static bool isColorChanging { get; set; }

    public ParticleView? colorBombEffect;

    /// <summary>Its light, in its own colour.</summary>
    public SpriteView? currentGlow;

    /// <summary>Shown while it changes.</summary>
    public GameObject? portalGlow;

    /// <summary>By colour.</summary>
    public ParticleView[] matchEffects = [];
    public Sprite[] sprites = [], glows = [];

    SpriteView? sr;
    Chip? piece, _collapseTarget;
    /// <summary>
    /// Unscaled clock time of creation, compared with Rest so that a fresh button sits out a change
    /// that comes too early.
    /// </summary>
    double bornTime;
    bool changingColor;

    public Chip chip => piece ??= Get<Chip>()!;
    public int level { get; set; }

    public string GetChipType() => "ButtonChip";
    public IReadOnlyList<string> GetClipNames() => clipNames;
    public bool IsMatchable() => true;
    public bool IsSwappable() => true;
    public bool IsSeedable() => true;
    public bool CanBeReplacedByBooster() => true;
    public bool CanBeCrushedByNearSlot(Side side) => false;
    public List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType) => chip.GetDangeredMatchingArea(stack, crushingType);
    public void SetCollapseTarget(Chip? target) => _collapseTarget = target;
    public void SetData(SlotSettings.ChipData chipData) => RefreshColor(chipData.color);

    public void SetActive(bool value)
    {
        // OnCreate has registered the button already, so the check below keeps a second activation
        // from listing it twice.
        if (!value)
            buttonsOnField.Remove(this);
        else if (!buttonsOnField.Contains(this))
            buttonsOnField.Add(this);
    }

    public static void ResetStaticVars()
    {
        isColorChanging = false;
        buttonsOnField.Clear();
    }

    protected override void OnCreate()
    {
        sr = Object.Child("GFX")!.Get<SpriteView>();
        chip.id = Chip.uncoloredId;
        RefreshColor(-1);
        SetActive(true);
        bornTime = Clock.UnscaledNow;
    }

    protected override void OnDestroy() => buttonsOnField.Remove(this);

    /// <param name="force">-1: any but the present one</param>
    public void RefreshColor(int force)
    {
        // With four colours and id 2 it rolls 0 to 3 until the result isn't 2. With one colour, or
        // no field yet, it settles on 0, as rolling for a different one could never end.
        if (force < 0)
        {
            var count = FieldAssistant.main is { isFieldsCreated: true, currentField: { } field } ? field.colorCount : 0;
            force = 0;
            if (count > 1)
                do
                    force = Dice.Range(0, count);
                while (force == chip.id);
        }
        chip.id = force;
        if (sr.Exists() && force < sprites.Length)
            sr.Sprite = sprites[force];
        if (currentGlow.Exists() && force < glows.Length)
            currentGlow.Sprite = glows[force];
    }

    /// <summary>After each move, once the board rests, all that lie free change; then what matches is resolved.</summary>
    public static IEnumerator ChangeButtonsColor()
    {
        var session = SessionAssistant.main;
        var last = session.swapEvent;
        yield return Wait.Seconds(1);
        while (true)
        {
            yield return Utils.WaitFor(() => session.swapEvent > last, .1f);
            yield return session.WaitForRest(.1f);
            // Read again after the wait, so moves made while the board was settling are answered
            // by one change together.
            last = session.swapEvent;
            // FindAll makes a new list, so buttons may join or leave buttonsOnField during the
            // wait below.
            var buttons = buttonsOnField.FindAll(static button => button.chip.slot is { visible: true } slot && !slot.holder.IsBlocked(withDestroying: false));
            if (buttons.Count == 0)
                continue;
            AudioAssistant.main.Shot("ChangeColor");
            isColorChanging = true;
            foreach (var button in buttons)
                if (Clock.UnscaledNow > button.bornTime + Rest)
                    button.StartRoutine(button.ChangeChip());
            // A button destroyed in mid-change may never lower its flag; testing Exists first
            // keeps this from waiting for it forever. Buttons that were too young pass at once,
            // their flag being false.
            yield return Utils.WaitFor(() => buttons.TrueForAll(static button => !button.Exists() || !button.changingColor), .1f);
            isColorChanging = false;
            session.GetMovementID();
            session.EventCounter();
        }
    }

    IEnumerator ChangeChip()
    {
        changingColor = true;
        chip.interactionLocked++;
        portalGlow?.IsActive = true;
        chip.OnHideAnimation();
        while (!chip.destroying && chip.IsPlaying("ChipOut"))
            yield return null;
        if (!chip.destroying)
        {
            // The colour changes between the two clips, after ChipOut has ended and before the
            // piece shows again.
            RefreshColor(-1);
            chip.OnShowAnimation();
            while (!chip.destroying && chip.IsPlaying("ChipIn"))
                yield return null;
        }
        if (chip.destroying)
        {
            chip.Stop();
            sr?.Color = sr.Color.WithAlpha(1);
        }
        portalGlow?.IsActive = false;
        chip.interactionLocked--;
        changingColor = false;
    }

    public IEnumerator Destroying(string affectorType)
    {
        chip.destroying = true;
        chip.busy = true;
        var effect = affectorType == "ColorBomb" ? colorBombEffect : chip.id >= 0 && chip.id < matchEffects.Length ? matchEffects[chip.id] : null;
        if (effect != null)
            AnimationAssistant.main.PlayEffect(effect, Object.Position);
        currentGlow.OrNone()?.Object.Destroy();
        // The collapse target is read after this frame, so one set through SetCollapseTarget in
        // the meantime still counts.
        yield return null;
        var isWanted = SessionAssistant.main.GetCountOfEachTargetCount(Object.Name) > 0;
        // A merged piece that isn't wanted, or has no bar to fly to, still goes on to the clip at
        // the end.
        if (_collapseTarget.OrNone() is { } target)
        {
            yield return Merging.Run(chip, target, isWanted);
            chip.ParentRemove();
        }
        if (isWanted && ChipTargetBar.main is { } bar)
        {
            chip.ResetImpulse();
            chip.ParentRemove();
            yield return bar.GameObjectToTargetBarRoutine(Object, FieldTarget.Chip, false);
            yield break;
        }
        chip.Play("Destroying");
        while (chip.IsPlaying("Destroying"))
            yield return null;
        chip.ParentRemove();
    }
}
