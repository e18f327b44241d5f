namespace Lirra.Tests.Board;

public class LevelTests : BoardTest
{
    [Fact]
    public void EveryLevelOfTheGameCanBePlayed()
    {
        var paths = Assets.Files("levels", "*.json").ToList();
        Assert.NotEmpty(paths);
        Assert.Empty(paths.Select(Fault).OfType<string>());

        static string? Fault(string path)
        {
            try
            {
                LevelFile.Load(path);
                return null;
            }
            catch (LevelException error)
            {
                return error.Message;
            }
        }
    }
}
