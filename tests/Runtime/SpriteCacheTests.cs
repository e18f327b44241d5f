/*
 * Puts 6000 files into the sprite cache's folder, requests one sprite at 1000 slightly different
 * scales and expects 3000 to 5000 files to remain.
 */
namespace Lirra.Tests.Runtime;

public class SpriteCacheTests : WorldTest
{
    [Fact]
    public void ItStaysSmallHoweverOftenTheWindowIsResized()
    {
        var folder = Directory.CreateDirectory(Path.Combine(Folders.Cache, "sprites")).FullName;
        SpriteCache.Get(Assets.Sprite("board/chip-pink"), 0.05f, isWhole: true).Dispose();      // whoever was first in this process has looked already
        for (var i = 0; i < 6000; i++)
            File.WriteAllText(Path.Combine(folder, $"old{i}"), "");
        for (var i = 0; i < 1000; i++)
            SpriteCache.Get(Assets.Sprite("board/chip-pink"), 0.06f + i * 0.00001f, isWhole: true).Dispose();
        // The lower bound matters too: trimming must not empty the folder.
        Assert.InRange(Directory.GetFiles(folder).Length, 3000, 5000);
    }
}
