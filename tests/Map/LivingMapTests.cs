/*
 * Checks the living scenery of the map: sound, fireflies, clouds and the river. One test looks at
 * which objects are active for a screen shape and a quality setting. The other compares the
 * river's mesh with its picture, row by row, on the pixels themselves.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Map;

public class LivingMapTests : GameTest
{
    /// <summary>
    /// Sleeping objects are inactive, so the search has to include them.
    /// </summary>
    static GameObject Find(string name) => SceneUtils.FindObject(name, includeInactive: true)!;

    /// <summary>What is out of sight sleeps, and weak devices do without all of it.</summary>
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void TheGardenLivesWhereItIsSeen(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        TakeStrip("map-lives", 6, Screen.IsPortrait ? 150 : 25);
        TakePicture("map-lives");

        Assert.Equal("AirTeaGarden", Find("TeaGarden/Air").Get<Speaker>()!.Clip!.Name);
        Assert.True(Find("Ground/West/Firefly1").IsActive);
        Assert.Equal(Screen.IsLandscape, Find("Ground/East/Firefly1").IsActive);
        var cloud = Find("Clouds/2").Position.X;
        Frames(30);
        Assert.True(Find("Clouds/2").Position.X > cloud);
        ProfileAssistant.main.IsHighQuality = false;
        Assert.False(Find("Ground/West").IsActive || Find("Ground/River").IsActive);
        ProfileAssistant.main.IsHighQuality = true;
    }

    /// <summary>The river is cut out along its banks. Its waves move the tea a little beyond its own edges.</summary>
    [Fact]
    public void NoTeaIsMissingAtTheBanks()
    {
        StartOnMap();
        var (view, reach) = (Find("Ground/River").Get<MeshView>()!, Find("Ground/River").Get<WaterScroll>()!.refraction);
        using var picture = SpriteCache.Get(view.Sprite!, 1, isWhole: true);
        // Two neighbouring corners make one pair, left bank and right bank, and the pairs run from
        // top to bottom.
        var banks = view.Mesh!.Uvs.ToArray().Chunk(2).ToList();
        for (var y = 0; y < picture.Height; y++)
        {
            var row = picture.Row(y);
            if (row.IndexOfAnyExcept((byte)0) is var first && first < 0)
                continue;
            // Rows count downwards and texture height upwards, so the middle of row 0 lies just
            // under 1.
            var height = 1 - (y + 0.5f) / picture.Height;
            var next = banks.FindIndex(bank => bank[0].Y < height);
            Assert.True(next != 0, $"there is tea above the first bank, in row {y}");
            var (above, below) = (banks[next - 1], banks[next]);
            // How far the row lies between the two pairs: at 0.75 between 0.8 and 0.6 it is 0.25.
            var share = (above[0].Y - height) / (above[0].Y - below[0].Y);
            var (left, right) = (float.Lerp(above[0].X, below[0].X, share), float.Lerp(above[1].X, below[1].X, share));
            // Four bytes make a pixel: first byte 42 is pixel 10, or 0.1 of a width of 100. With a
            // reach of 0.02 the bank must lie at 0.08 or further left.
            Assert.True(left <= MathF.Max(0, first / 4 / (float)picture.Width - reach), $"tea is cut off on the left in row {y}");
            Assert.True(right >= MathF.Min(1, (row.LastIndexOfAnyExcept((byte)0) / 4 + 1) / (float)picture.Width + reach), $"tea is cut off on the right in row {y}");
        }
    }
}
