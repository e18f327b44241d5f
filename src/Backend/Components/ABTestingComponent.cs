/*
 * Keeps the test variants from the latest package and answers questions about them from memory.
 * Start only asks the server to begin a test and leaves the list as it is. Parse replaces the
 * whole list.
 */
using com.kelvo.gameserver.protobuf;
using KelvoDeskSDK.API;
using KelvoDeskSDK.Packages;

namespace KelvoDeskSDK.Components;

/// <summary>The variants that the server has chosen for this player.</summary>
public sealed class ABTestingComponent(KelvoABTesting api) : BaseComponent, IPackage
{
    public sealed record ABTestInfo(string TestId, string VariantId, string Parameter);

    /// <summary>
    /// By variant id. HasTest therefore has to go through all values, while the variant lookups are
    /// direct.
    /// </summary>
    readonly Dictionary<string, ABTestInfo> variants = [];

    public bool HasTest(string testId) => variants.Values.Any(variant => variant.TestId == testId);
    public bool HasVariant(string variantId) => variants.ContainsKey(variantId);
    public ABTestInfo? GetVariant(string variantId) => variants.GetValueOrDefault(variantId);
    /// <summary>
    /// A new list each time, which the caller may change.
    /// </summary>
    public List<ABTestInfo> GetVariants() => [.. variants.Values];

    public void Start(string testId, Action<ResponseABTestingStart>? responseHandler) => api.Start(testId, responseHandler);

    /// <summary>Of a variant that stands there twice the last counts.</summary>
    public void Parse(GenericPackage genericPackage)
    {
        // Variants that the new package no longer names are gone after this; a package without
        // tests leaves none.
        variants.Clear();
        foreach (var test in genericPackage.AbTests)
            variants[test.VariantId] = new(test.TestId, test.VariantId, test.Parameter);
    }
}
