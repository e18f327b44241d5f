namespace Lirra.Game;

public enum GrowState
{
    /// <summary>An empty bed.</summary>
    Idle = 0,

    /// <summary>The seed is on its way into it.</summary>
    Start = 1,

    /// <summary>It grows.</summary>
    Active = 2,

    Ready = 3,

    /// <summary>A flower, for good.</summary>
    Complete = 4,
}

/// <summary>A seed: found after a win, counted in the profile until it is planted.</summary>
public sealed class GrowableSource : InventoryObject;

/// <summary>The garden's beds, one after another.</summary>
public sealed class GrowthParameters
{
    public sealed class GrowthSlot
    {
        /// <summary>Names the bed in the profile.</summary>
        public string guid = "";

        public GrowableSource? growableSource;

        /// <summary>The bed with its place around it, and the plant.</summary>
        public GameObject? prefabEnvironment, prefabProduct;

        /// <summary>Seconds.</summary>
        public float duration;
    }

    public bool enabled;
    public Condition activateCondition = new();

    /// <summary>Stands beside the map from the first planting on.</summary>
    public GameObject? sidebarPrefab;

    public List<GrowthSlot> growthSlots = [];
}
