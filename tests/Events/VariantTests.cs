/*
 * Checks how variants of A/B tests are drawn, kept and turned into level forms. The draw by weight
 * is tried alone with a fake random source. The other tests fill testsList, call Awake and only
 * then ask what the player got, so the list has to be set before that call.
 */
namespace Lirra.Tests.Events;

public class VariantTests : EventTest
{
    static ABTesting Tests => MechanicsAssistant.main.abTesting;

    /// <summary>
    /// The position goes into the id: Test("two", 0, 1) gives two_0 with weight 0 and two_1 with
    /// weight 1.
    /// </summary>
    static ABTesting.ABTestElement Test(string id, params int[] weights)
        => new() { testId = id, variants = [.. weights.Select((weight, index) => new ABTesting.ABTestVariant { variantId = $"{id}_{index}", weight = weight })] };

    [Theory]
    [InlineData(0, 0, 1, 1)]
    [InlineData(1, 1, 1, 1)]
    [InlineData(49, 0, 50, 50)]
    [InlineData(50, 1, 50, 50)]
    [InlineData(0, 1, 0, 5)]
    [InlineData(0, 0, 0, 0)]
    public void ChancesGoByWeight(int drawn, int expected, params int[] weights)
    {
        var test = Test("t", weights);
        // The fake source gives the drawn number only when asked for the range from 0 to the sum
        // of the weights, otherwise -1. With 50 and 50, a draw of 49 still belongs to the first
        // variant and 50 to the second.
        Assert.Same(test.variants[expected], ABTesting.Draw(test.variants, (from, upTo) => upTo == weights.Sum() && from == 0 ? drawn : -1));
    }

    [Fact]
    public void APlayerKeepsTheVariantOfTheFirstDraw()
    {
        Tests.testsList = [Test("one", 1), Test("two", 0, 1), new() { testId = "new", newUsersOnly = true, variants = Test("new", 1, 0).variants }];
        Tests.Awake();
        Assert.Equal((null, "two_1", "new_0"), (Tests.FindVariantForTest("one"), Tests.FindVariantForTest("two"), Tests.FindVariantForTest("new")));
        // The weights are turned round, so a fresh draw would give two_0. In session 2 a test for
        // new users only gives no variant.
        Tests.testsList = [Test("two", 1, 0), new() { testId = "newer", newUsersOnly = true, variants = Test("newer", 1, 0).variants }];
        Profile.SessionId = 2;
        Tests.Awake();
        Assert.Equal(("two_1", null), (Tests.FindVariantForTest("two"), Tests.FindVariantForTest("newer")));
    }

    [Fact]
    public void ALevelMayHaveAFormForTheTest()
    {
        var (plain, other) = (Test("plain", 1, 1), Test("other", 0, 1));
        plain.type = other.type = ABTesting.ABTestType.Level;
        plain.intParam = other.intParam = 7;
        other.variants[1].levelProfile = new();
        Tests.testsList = [plain, other];
        Tests.Awake();
        Assert.Null(Tests.FindTestLevelProfile(8));
        Assert.Same(other.variants[1].levelProfile, Tests.FindTestLevelProfile(7));
        Assert.Equal(7, Tests.FindTestLevelProfile(7)!.levelNumber);
        Profile.CurrentLevel = 7;
        Tests.UpdateLevelStarting();
        Assert.True(Tests.IsVariantStarted("other_1"));
    }
}
