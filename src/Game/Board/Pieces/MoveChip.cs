/*
 * Keeps a number from 0 to 2 that stands for one to three moves and shows the matching picture.
 * The number is drawn at random on creation and replaced when SetData brings one from the level.
 * The remaining members answer questions about matching, swapping and crushing, and CanGenerate
 * decides whether another such piece may appear.
 */
namespace Lirra.Game;

/// <summary>A coloured piece with a number: destroyed, it gives that many more moves.</summary>
public sealed class MoveChip : Component, IChipLogic, IAnimateChip, IConditionGenerate
{
    static readonly string[] clipNames = ["Destroying"];

    public GameObject? matchEffect, colorBombEffect;
    public SpriteView? count;

    /// <summary>Pictures of the numbers, from one move on.</summary>
    public List<Sprite> numbers = [];

    readonly ProtectedInt moves = new();
    Chip? _collapseTarget;

    public Chip chip { get; private set; } = null!;
    /// <summary>
    /// Always 0, and writing is ignored; the number lives in movesCount.
    /// </summary>
    public int level { get => 0; set { } }

    /// <summary>0, 1 or 2: one move fewer than it gives.</summary>
    public int movesCount
    {
        get => moves.Value;
        set
        {
            // Anything but 0 and 1 becomes 2, negative numbers included: 5 and -1 both end as 2,
            // which is three moves.
            moves.Value = value is 0 or 1 ? value : 2;
            // Without a view, or with too few pictures, the number still changes and only the
            // picture stays as it was.
            if (count.Exists() && movesCount < numbers.Count)
                count.Sprite = numbers[movesCount];
        }
    }

    protected override void OnCreate()
    {
        chip = Get<Chip>()!;
        movesCount = Dice.Range(0, 3);
    }

    public string GetChipType() => "MoveChip";
    public bool IsMatchable() => true;
    public bool IsSwappable() => true;
    public bool IsSeedable() => true;
    public bool CanBeReplacedByBooster() => true;
    public bool CanBeCrushedByNearSlot(Side side) => false;
    public List<Slot> GetDangeredArea(List<Slot> stack, CrushingType crushingType) => chip.GetDangeredMatchingArea(stack, crushingType);
    public void SetCollapseTarget(Chip? target) => _collapseTarget = target;
    /// <summary>
    /// A level of 0, the default in the slot's data, means one move and not a random number.
    /// </summary>
    public void SetData(SlotSettings.ChipData chipData) => movesCount = chipData.level;
    public IReadOnlyList<string> GetClipNames() => clipNames;

    static bool IsBonusStage => SessionAssistant.main.State == SessionAssistant.SessionState.BonusMatching;

    /// <summary>
    /// Asked of the template, so it looks only at the session and not at this object's own state.
    /// No new piece comes in the bonus stage or once the moves are used up.
    /// </summary>
    public bool CanGenerate(int2 coord) => !IsBonusStage && SessionAssistant.main.MovesCount != 0;

    public IEnumerator Destroying(string affectorType) => throw new NotImplementedException();

    public IEnumerator FlyWhenDestroyed(int itemCount, bool isCollapse, bool destroyAfter) => throw new NotImplementedException();
}
