namespace Lirra.Game;

/// <summary>Brings profiles of earlier versions up to date, before their items are read.</summary>
static class UserProfilePatches
{
    /// <summary>The last version in which gold was worth ten times as much.</summary>
    static readonly Version BeforeGoldChange = new(2, 0, 2);

    public static void PatchUserProfile(UserProfile profile)
    {
        try
        {
            PatchInventory(profile);
        }
        catch (Exception error)
        {
            MechanicsAssistant.main?.analytics.SetCustomException(error);
        }
    }

    public static void PatchInventory(UserProfile profile)
    {
        if (profile.Inventory.Find(item => item.Name == "flamingo") is { } flamingo)
            flamingo.Name = "cheshire";
        if (!IsLater(profile.AppVersion) && profile.Inventory.Find(item => item.Name == "gold") is { } gold)
            gold.Count *= 10;
    }

    /// <summary>Compares the parts as numbers: 2.0.10 is later than 2.0.2. What can't be read as a version was not written by an old one.</summary>
    static bool IsLater(string version) => version != "" && (!Version.TryParse(version, out var parsed) || parsed > BeforeGoldChange);
}
