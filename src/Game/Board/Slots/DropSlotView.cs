namespace Lirra.Game;

/// <summary>An exit at a slot's edge through which collected things leave the board.</summary>
public sealed class DropSlotView : ISlotElementView, IShowHideAnimation
{
    [EnumFlags] public DropChipType dropingChips;
    public ParticleView? dropParticles;

    /// <summary>Pictures for levels that want only one of the kinds, in the kinds' order.</summary>
    public Sprite[] onlyOneKind = [];

    /// <summary>Whether it lets all these kinds out.</summary>
    public bool CanDropType(DropChipType dropType) => (dropingChips & dropType) == dropType;

    /// <param name="dropChipType">name of the kind</param>
    public bool CanDropType(string dropChipType) => CanDropType(Enum.Parse<DropChipType>(dropChipType));

    protected override void OnStart()
    {
        // At the rim of a flooded board pearls leave upwards.
        if (CanDropType(DropChipType.Oyster) && Object.Parent?.Get<Slot>() is { } slot && slot[Side.Bottom] != null && slot[Side.Top] == null)
            Object.Angle = 180;
        FieldTarget[] kinds = [FieldTarget.Sugar, FieldTarget.Sugar2, FieldTarget.Sugar3];
        if (onlyOneKind.Length == kinds.Length && LevelProfileUtils.Current is { } level && Array.FindAll(kinds, level.HasTarget) is [var only]
            && Object.GetBelow<SpriteView>() is { } picture)
            picture.Sprite = onlyOneKind[Array.IndexOf(kinds, only)];
    }

    public override void IgnoreMask()
    {
        SkipMasking.SkipObject(Object);
        if (dropParticles.Exists())
            dropParticles.MaskInteraction = MaskInteraction.None;
    }

    /// <summary>Something has come to stand on it.</summary>
    public void Dip() => Get<ClipPlayer>()?.Play("SaucerDips");

    public override void Show()
    {
        CC.Action.Run(Object, new CC.FadeIn(showDuration));
        OnShowAnimation();
    }

    public override void Hide()
    {
        CC.Action.Run(Object, new CC.FadeOut(hideDuration));
        OnHideAnimation();
    }

    // With the whole board its picture comes and goes as a part of the slot.

    public void OnPreShowAnimation() => OnHideAnimation();
    public void OnShowAnimation() => dropParticles.OrNone()?.Play();
    public void OnHideAnimation() => dropParticles.OrNone()?.Stop(clear: true);
    public GameObject GetTransform() => Object;

    /// <summary>The names are those of the sugar piece's kinds.</summary>
    [Flags]
    public enum DropChipType
    {
        Sugar = 1,
        Sugar2 = 2,
        Sugar3 = 4,
        Oyster = 8,
    }
}
