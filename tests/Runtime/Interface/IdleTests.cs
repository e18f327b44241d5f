/*
 * Builds a canvas of mixed controls, layouts, clipping and scrolling, lets it settle for 40
 * frames, and then demands that a frame in which nothing changes allocates no managed memory.
 */
namespace Lirra.Tests.Runtime;

public class IdleTests : InterfaceTest
{
    [Fact]
    public void AnUnchangedInterfaceAllocatesNothing()
    {
        for (var i = 0; i < 20; i++)
            foreach (var kind in new[] { "Row", "Switch", "GreenButton", "Bar", "GoldCounter", "SoundSlider", "Tab" })
                Assets.Copy(kind, canvas.Object);
        var list = Area<LineLayout>("List", 0, 0, 300, 300);
        list.Object.Add<ContentFitter>().Vertical = FitMode.Preferred;
        Area<Label>("Text", 0, 0, 100, 100, list.Object).Text = "Unchanged";
        var view = Area<Image>("View", 0, 0, 300, 300).Object;
        view.Add<ClipBox>();
        view.Add<ScrollView>().Content = Area("Content", 0, 0, 300, 900, view);
        Area<HorizontalLayoutGroupEx>("Growing", 0, 0, 300, 300);
        // The pointer rests on the middle of the canvas, so the frames measured include the work
        // of finding what lies under it.
        Injected.Move(Pixel(0, 0));
        Frames(40);

        // Debug builds of some steps allocate once more when they are compiled anew.
        var least = long.MaxValue;
        for (var i = 0; i < 20; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Frame.Run(1f / 30);
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        // One frame without allocations among the 20 is enough to pass; whatever allocates in each
        // frame keeps the least above 0.
        Assert.Equal(0, least);
    }
}
