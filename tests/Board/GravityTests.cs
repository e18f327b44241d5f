namespace Lirra.Tests.Board;

public class GravityTests : BoardTest
{
    [Fact]
    public void AFieldFillsAndRests()
    {
        Play(["vvvv", "____", "____", "____"]);
        Settle();
        Assert.DoesNotContain("_", Picture());
        foreach (var slot in Slot.all.Values)
            Assert.Equal(Vector3.Zero, slot.chip!.Object.LocalPosition);
    }
}
