using System.Globalization;

namespace Lirra.Game;

/// <summary>How one kind of item looks in a window: its icon, its count or time, and what shines around it.</summary>
public sealed class RewardItem : Component
{
    const int Ungrouped = -1;

    public sealed class ItemID
    {
        public string id = "";

        /// <summary>Only this id; else every id that holds it.</summary>
        public bool strictMatch;
    }

    public ItemID[] itemIds = [];
    public Image? image;

    /// <summary>The particles are here.</summary>
    public GameObject? FxHolder;

    /// <summary>Shows the count as a time.</summary>
    public RewardDurationTimer? timer;
    public Label? countText;

    /// <summary>"x3", not "3".</summary>
    public bool showX = true;

    ParticleView[] _systems = [];
    long _count;

    public bool IsViewFor(string itemId) => Array.Exists(itemIds, item => item.strictMatch ? itemId == item.id : itemId.Contains(item.id, StringComparison.Ordinal));

    public void SetProperties(string itemId, long count)
    {
        if (InventoryObject.Find(itemId) is { } definition)
            image?.Sprite = definition.GetRewardIcon();
        _count = count;
        SetCount(count, Ungrouped);
        _systems = FxHolder?.GetAllBelow<ParticleView>(inactive: true).ToArray() ?? [];
    }

    /// <param name="breakSize">digits between two blanks; −1 for none</param>
    public void SetCount(long count, int breakSize)
    {
        if (timer.Exists())
        {
            timer.SetTimer((int)count);
            return;
        }
        var digits = count.ToString(CultureInfo.InvariantCulture);
        countText?.Text = (showX ? "x" : "") + (breakSize == Ungrouped ? digits : StringUtils.CreateGroupedString(digits, breakSize));
    }

    public void BreakCountBy(int breakCount) => SetCount(_count, breakCount);

    /// <summary>The icon flies on without its number.</summary>
    public void DestroyCounter()
    {
        var counter = timer.OrNone()?.Holder ?? countText.OrNone()?.Object;
        counter?.SetParent(this.Surface());
        counter?.Destroy(0.1f);
    }

    /// <summary>Lets go of the particles, which burn out where they are.</summary>
    public void FadeEffects()
    {
        foreach (var system in _systems)
            if (system.Exists())
                Collapse(system);
    }

    void Collapse(ParticleView system)
    {
        system.Stop();
        system.Object.SetParent(this.Surface());
        system.Object.MoveToBack();
        foreach (ref var particle in system.Particles)
            particle.Life = particle.Age + 2;
        system.Get<FadeOutParticles>()?.BeginFadeOut(0.5f);
        system.Object.Destroy(3);
    }

    public void StopEffects()
    {
        foreach (var system in _systems)
            system.OrNone()?.Stop(clear: true);
    }
}
