/*
 * Fills the sides of the map screen with widgets and checks, upright and sideways, that they and
 * the play button stay inside the screen's area and apart from each other. The areas are taken as
 * world corners after the canvases are updated, and then compared pair by pair.
 */
using Lirra.Tests.Journeys;

namespace Lirra.Tests.Events;

public class WidgetTests : GameTest
{
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1280, 720)]
    public void ManyWidgetsBesideTheMapStayOnTheScreenAndApart(int width, int height)
    {
        Screen.Set(width, height);
        StartOnMap();
        foreach (var side in Enum.GetValues<LevelListUI.SidebarSide>())
            for (var i = 0; i < (side == LevelListUI.SidebarSide.Left ? 8 : 2); i++)
                LevelListUI.main!.AddSidebarItem(side, $"{i}", Assets.Copy("SU_Mood_Sidebar").Get<SidebarElement>()!);
        Frames(3);
        TakePicture("widgets");
        Canvas.UpdateAll();
        var hud = LevelListUI.main!.Object;
        var places = hud.GetAllBelow<SidebarElement>().ConvertAll(widget => AreaOf(widget.Object));
        places.Add(AreaOf(hud.GetAllBelow<KelvoButton>().Find(button => button.Object.Name == "Play")!.Object));
        Assert.All(places, place => Assert.True(Contains(AreaOf(hud), place), $"{place}"));
        // Comparing only with the later places tests each pair once and keeps a place from being
        // compared with itself.
        for (var i = 0; i < places.Count; i++)
            Assert.All(places.Skip(i + 1), other => Assert.False(Overlap(places[i], other), $"{places[i]} and {other}"));
    }

    static (Vector3 Min, Vector3 Max) AreaOf(GameObject target)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        target.Box!.WorldCorners(corners);
        // Corners 0 and 2 lie opposite each other and serve as the lowest and highest point, which
        // holds for boxes that are not turned.
        return (corners[0], corners[2]);
    }

    static bool Contains((Vector3 Min, Vector3 Max) outer, (Vector3 Min, Vector3 Max) inner)
        => inner.Min.X >= outer.Min.X && inner.Min.Y >= outer.Min.Y && inner.Max.X <= outer.Max.X && inner.Max.Y <= outer.Max.Y;

    /// <summary>
    /// The comparisons are strict, so boxes that only touch, such as 0 to 2 and 2 to 4, do not
    /// overlap.
    /// </summary>
    static bool Overlap((Vector3 Min, Vector3 Max) one, (Vector3 Min, Vector3 Max) other)
        => one.Min.X < other.Max.X && other.Min.X < one.Max.X && one.Min.Y < other.Max.Y && other.Min.Y < one.Max.Y;
}
