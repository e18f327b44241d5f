namespace Lirra.Game;

/// <summary>Variants of the game that some players get to compare them.</summary>
public sealed class ABTesting : IMechanic
{
    /// <summary>The variant that the player has in a test, or null.</summary>
    public string? FindVariantForTest(string testId) => null;

    /// <summary>The level that stands in for the one of that number in a running test, or null.</summary>
    public LevelProfile? FindTestLevelProfile(int number) => null;

    public List<string> FindAllActiveTags() => [.. ProfileAssistant.main.local_profile.GetABTestingData().Where(test => test.started).Select(test => test.variantId)];

    public bool IsVariantStarted(string variantId) => false;
}
