/*
 * Runs the game's own loaders over authored files and named resources and takes an exception, or a
 * small assertion that fails, as the fault of the item. Each test but the one for settings hands
 * its names or paths to Check, which tries them all, gathers what went wrong and fails once at the
 * end. Shaders also need something to draw on, so that test skips itself where there is none.
 */
namespace Lirra.Tests;

/// <summary>
/// Reads every authored file and follows every reference in it, so that a wrong name fails here and not before a player.
/// Whoever adds a kind of file adds a test for it.
/// </summary>
public class AssetTests : WorldTest
{
    /// <summary>Tries all and reports all faults at once.</summary>
    static void Check<T>(IEnumerable<T> items, Action<T> check)
    {
        var faults = new List<string>();
        var count = 0;
        foreach (var item in items)
        {
            count++;
            try
            {
                check(item);
            }
            catch (Exception error)
            {
                faults.Add(error is AssetException ? error.Message : $"{item}: {error}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        // An empty list would pass without trying anything, so at least one item has to come
        // through.
        Assert.NotEqual(0, count);
    }

    [Fact]
    public void Templates() => Check(Assets.TemplateNames, name => Assert.Equal(name, Assets.Template(name).Name));

    [Fact]
    public void SettingsKeepToTheirRules() => Assert.Empty(Assets.TemplateNames.SelectMany(name => AuthoringRules.Complaints(Assets.Template(name))));

    [Fact]
    public void Scenes() => Check(Assets.Files("scenes", "*.xml"), path => Assets.ReadScene(Path.GetFileNameWithoutExtension(path), path).Build(template: true));

    [Fact]
    public void Sprites() => Check(Assets.SpriteNames, name =>
    {
        using var drawing = SpritePixels.Make(Assets.Sprite(name), 0.25f, isWhole: true);
        Assert.True(drawing.Pixels.ContainsAnyExcept((byte)0), $"'{name}' shows nothing");
    });

    /// <summary>
    /// Finding the clip is the real trial: a length of zero is allowed, a negative one or NaN is
    /// not.
    /// </summary>
    [Fact]
    public void Clips() => Check(MotionClip.Names, name => Assert.True(MotionClip.Find(name).Length >= 0));

    [Fact]
    public void Bursts() => Check(Burst.Names, name => Assert.NotEmpty(Burst.Find(name).Parts));

    /// <summary>
    /// Passes when nothing throws. Every skin is put on once, but the animations all run with the
    /// last of them, each in one step of its whole duration.
    /// </summary>
    [Fact]
    public void Figures() => Check(SkeletonData.Names, name =>
    {
        var skeleton = new Skeleton(SkeletonData.Find(name));
        foreach (var skin in skeleton.Data.Skins)
            skeleton.Skin = skin;
        foreach (var animation in skeleton.Data.Animations)
        {
            skeleton.State.Set(0, animation.Name);
            skeleton.Update(animation.Duration);
        }
    });

    [Fact]
    public void Materials() => Check(Material.Names, name => Assert.Equal(name, Material.Find(name).Name));

    [Fact]
    public void Shaders()
    {
        new GameObject("Camera").Add<Camera>();
        // Taken before Check, which would catch the NoScreenException and report it as a fault of
        // a shader instead of skipping.
        try
        {
            Offscreen.Take();
        }
        catch (NoScreenException error)
        {
            Assert.Skip(error.Message);
        }
        Check(Shader.Names, name => Offscreen.Check(Shader.Find(name)!));
    }
}
