/*
 * Checks when a Condition holds. IsCondition answers whether it is met from now on,
 * IsConditionStrictMatch whether this is the very moment it became so. Level, payer and test
 * variant are each set in the profile and then asked for on their own.
 */
namespace Lirra.Tests.Events;

public class ConditionTests : EventTest
{
    /// <summary>
    /// CurrentLevel is the level to be played next, so level 10 is finished from 11 on; the strict
    /// test is true at 11 and false again at 12. A parameter that is no number fails even with
    /// `not`, and so does an unknown type. With None, `not` turns only the lasting answer round.
    /// </summary>
    [Theory]
    [InlineData(ConditionType.LevelFinished, "10", false, 10, false, false)]
    [InlineData(ConditionType.LevelFinished, "10", false, 11, true, true)]
    [InlineData(ConditionType.LevelFinished, "10", false, 12, true, false)]
    [InlineData(ConditionType.LevelFinished, "10", true, 10, true, true)]
    [InlineData(ConditionType.LevelFinished, "ten", false, 99, false, false)]
    [InlineData(ConditionType.LevelFinished, "ten", true, 99, false, false)]
    [InlineData(ConditionType.None, "", false, 1, true, true)]
    [InlineData(ConditionType.None, "", true, 1, false, true)]
    [InlineData((ConditionType)7, "", false, 1, false, false)]
    public void TheLastingTestAndTheOneOfTheMoment(ConditionType type, string parameter, bool not, int level, bool lasting, bool now)
    {
        Profile.CurrentLevel = level;
        var condition = new Condition { type = type, parameter = parameter, not = not };
        Assert.Equal((lasting, now), (ConditionUtils.IsCondition(condition), ConditionUtils.IsConditionStrictMatch(condition)));
    }

    [Theory]
    [InlineData(PayerType.None, true, true)]
    [InlineData(PayerType.Payer, false, true)]
    [InlineData(PayerType.NonPayer, true, false)]
    public void SomeAreOnlyForThoseWhoHavePaid(PayerType payer, bool before, bool after)
    {
        // Nothing but the payer is set, so the other parts must let everybody through.
        var condition = new Condition { payerType = payer };
        Assert.Equal(before, ConditionUtils.IsCondition(condition));
        Profile.IsPayableUser = true;
        Assert.Equal(after, ConditionUtils.IsCondition(condition));
    }

    [Fact]
    public void AskingForATestsVariantStartsTheTest()
    {
        Profile.GetABTestingData().Add(new() { testId = "hats", variantId = "many" });
        // The player has no part in the test "shoes": the answer is no, and no tag becomes active.
        Assert.False(ConditionUtils.IsCondition(new() { testId = "shoes", testVariant = "many" }));
        Assert.Empty(MechanicsAssistant.main.abTesting.FindAllActiveTags());
        Assert.False(ConditionUtils.IsCondition(new() { testId = "hats", testVariant = "few" }));
        Assert.True(ConditionUtils.IsCondition(new() { testId = "hats", testVariant = "many" }));
        // The tag is that of the variant the player was given, not of "few", which was asked for
        // first.
        Assert.Equal(["many"], MechanicsAssistant.main.abTesting.FindAllActiveTags());
    }
}
