namespace Lirra.Game;

public sealed partial class KelvoStore
{
    public enum IAPType
    {
        None = 0,

        /// <summary>Has a lot on the store's page.</summary>
        Bank = 1,

        Offer = 2,
        Safe = 3,
    }

    /// <summary>Something that is sold for money.</summary>
    public sealed class IAP
    {
        /// <summary>Also its name in the platform's store, and part of the keys of its texts.</summary>
        public string id = "";

        public IAPType type;
        public string skuAndroid = "", skuIOS = "", skuAmazon = "";

        /// <summary>The picture in its lot.</summary>
        public GameObject? uiPrefab;

        /// <summary>In dollars: shown until the platform's store has told its prices.</summary>
        public float usdPrice;

        /// <summary>Only on the full list of the store's page.</summary>
        public bool collapsing;

        public Reward reward = new();

        /// <summary>For the statistics of sales.</summary>
        public string cartType = "";

        public string SKU => skuAndroid;
        public string localization_name => $"item_{id}_name";
        public string localization_description => $"item_{id}_description";
    }
}
