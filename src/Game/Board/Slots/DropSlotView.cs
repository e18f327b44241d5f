namespace Lirra.Game;

/// <summary>An exit at a slot's edge through which collected things leave the board.</summary>
public sealed class DropSlotView : ISlotElementView, IShowHideAnimation
{
    [EnumFlags] public DropChipType dropingChips;
    public ParticleView? dropParticles;

    /// <summary>Whether it lets all these kinds out.</summary>
    public bool CanDropType(DropChipType dropType) => (dropingChips & dropType) == dropType;

    /// <param name="dropChipType">name of the kind</param>
    public bool CanDropType(string dropChipType) => CanDropType(Enum.Parse<DropChipType>(dropChipType));

    /// <summary>At the rim of a flooded board pearls leave upwards.</summary>
    protected override void OnStart()
    {
        if (CanDropType(DropChipType.Oyster) && Object.Parent?.Get<Slot>() is { } slot && slot[Side.Bottom] != null && slot[Side.Top] == null)
            Object.Angle = 180;
    }

    public override void IgnoreMask()
    {
        if (dropParticles.Exists())
            dropParticles.MaskInteraction = MaskInteraction.None;
    }

    public override void Show() => dropParticles.OrNone()?.Play();
    public override void Hide() => dropParticles.OrNone()?.Stop(clear: true);

    public void OnPreShowAnimation() => Hide();
    public void OnShowAnimation() => Show();
    public void OnHideAnimation() => Hide();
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
