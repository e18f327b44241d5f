namespace Lirra.Tests.Core;

public class StartTests : WorldTest
{
    [Fact]
    public void TheStartUpSceneBringsUpEveryManagerOfTheGame()
    {
        Assets.LoadScene("Init");
        Frames(2);
        Assert.NotNull(MechanicsAssistant.main);
        Assert.Equal(30, Clock.TargetRate);
        Assert.All(Scenes.Find("Init")!.Roots, root => Assert.Fail($"{root.Name} would go with the scene"));
    }
}
