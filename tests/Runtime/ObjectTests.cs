/*
 * Checks the order of component callbacks and the rules for destroying, finding, ordering and
 * moving objects. The constructor builds a chain of three objects, top, middle and low, each with
 * a Told component that writes its callbacks to the static list. Tests change that tree and
 * compare the list or the lookups with what is expected. Destroy takes effect when a frame ends,
 * so such tests call Frames before they look, while DestroyNow and switching act inside the call.
 */
namespace Lirra.Tests.Runtime;

/// <summary>What game rules rely on when objects come, go, move in the tree and are looked up.</summary>
public class ObjectTests : WorldTest
{
    /// <summary>
    /// Static because the components are created by Add and have no reference to the test. Being
    /// shared, it must be cleared before each test.
    /// </summary>
    static readonly List<string> seen = [];

    class Told : Component
    {
        protected override void OnCreate() => seen.Add($"create {Object.Name}");
        protected override void OnEnable() => seen.Add($"enable {Object.Name}");
        protected override void OnDisable() => seen.Add($"disable {Object.Name}");
        protected override void OnDestroy() => seen.Add($"destroy {Object.Name}");
        protected override void OnQuit() => seen.Add($"quit {Object.Name}");
    }

    /// <summary>
    /// Replaces the recording OnCreate without calling it, so an empty list means that neither
    /// enabling nor disabling was reported.
    /// </summary>
    sealed class OffByItself : Told
    {
        protected override void OnCreate() => Enabled = false;
    }

    readonly GameObject top, middle, low;

    public ObjectTests()
    {
        top = new("top");
        middle = new("middle", top);
        low = new("low", middle);
        foreach (var at in new[] { top, middle, low })
            at.Add<Told>();
        // Drops the create and enable entries of the set-up, so tests see only what they cause
        // themselves.
        seen.Clear();
    }

    /// <summary>
    /// Each row holds a rule, a change and the callbacks expected in order. The property is static,
    /// so the changes get the test instance as an argument. In the row that destroys twice, low
    /// comes first because it was asked for first, and it isn't reported again when its parent
    /// goes. The quit row keeps four entries, just enough to show that all quit notices come before
    /// the first disable.
    /// </summary>
    public static TheoryData<string, Action<ObjectTests>, string[]> Changes => new()
    {
        { "everything below is switched inside the call, parents first", test => test.top.IsActive = false, ["disable top", "disable middle", "disable low"] },
        { "what is off itself stays off", test => { test.middle.IsActive = false; seen.Clear(); test.top.IsActive = false; test.top.IsActive = true; },
            ["disable top", "enable top"] },
        { "moving below an inactive object switches off", test => test.middle.SetParent(new GameObject("other") { IsActive = false }), ["disable middle", "disable low"] },
        { "moving between active ones is silent", test => test.middle.SetParent(null), [] },
        { "a component is switched alone", test => { test.middle.Get<Told>()!.Enabled = false; test.middle.Get<Told>()!.Enabled = true; }, ["disable middle", "enable middle"] },
        { "a new component is created inside the call", test => test.low.Add<Told>(), ["create low", "enable low"] },
        { "who switches itself off at creation is never enabled", test => test.low.Add<OffByItself>(), [] },
        { "destroying waits for the frame's end", test => test.middle.Destroy(), [] },
        { "destroying at once doesn't", test => test.middle.DestroyNow(), ["disable middle", "disable low", "destroy middle", "destroy low"] },
        { "destroying twice is harmless", test => { test.low.Destroy(); test.low.Destroy(); test.middle.Destroy(); Frames(1); },
            ["disable low", "destroy low", "disable middle", "destroy middle"] },
        { "a delay is game time", test => { test.low.Destroy(0.1f); Frames(2); Assert.Empty(seen); Frames(2); }, ["disable low", "destroy low"] },
        { "a single component can go", test => { test.middle.Get<Told>()!.Destroy(); Frames(1); }, ["disable middle", "destroy middle"] },
        { "the quit notice comes before all ends", _ => { Frame.Quit(); seen.RemoveRange(4, seen.Count - 4); }, ["quit top", "quit middle", "quit low", "disable top"] },
    };

    [Theory]
    [MemberData(nameof(Changes))]
    public void StepsFollowChangesOfTheTree(string rule, Action<ObjectTests> change, string[] expected)
    {
        change(this);
        // The message names the rule and lists the callbacks that really came, which a bare
        // comparison of the lists wouldn't tell.
        Assert.True(expected.SequenceEqual(seen), $"{rule}: {string.Join(", ", seen)}");
    }

    [Fact]
    public void DestroyedObjectsCountAsNoneWhereverTheyAreHeld()
    {
        var (component, list) = (low.Get<Told>(), new List<GameObject> { low });
        middle.Destroy();
        // Until the frame ends, everything is still there and in its place in the tree.
        Assert.True(low.Exists() && component.Exists() && top.Children.Contains(middle));
        Frames(1);
        // Only middle was destroyed, but low goes with it. The list still holds a reference that
        // isn't null, so Exists has to be asked.
        Assert.False(low.Exists() || component.Exists() || list[0].Exists());
        // OrNone turns a destroyed component into a real null, which is what the ?. operator
        // needs.
        Assert.Null(component.OrNone()?.Object);
        Assert.Empty(top.Children);
    }

    [Fact]
    public void ObjectsAreFoundByNameAndPathWhileTheyAreActive()
    {
        Assert.Same(low, GameObject.Find("low"));
        Assert.Same(low, GameObject.Find("middle/low"));
        // A path may begin anywhere in the tree, but each further name must be a direct child, and
        // low is a grandchild of top.
        Assert.Null(GameObject.Find("top/low"));
        middle.IsActive = false;
        Assert.Null(GameObject.Find("low"));
        var second = new GameObject("second");
        // The search goes by the current name, not by the one given at creation.
        second.Name = "low";
        Assert.Same(second, GameObject.Find("low"));
        second.DestroyNow();
        middle.IsActive = true;
        Assert.Same(low, GameObject.Find("low"));
        Assert.Same(low, top.Child("middle/low"));
        Assert.Same(top, low.Child("../.."));
    }

    [Fact]
    public void TheFirstInTheTreeIsFoundNotTheFirstThatCame()
    {
        // Asked once before the tree changes, so that an answer remembered from here would show up
        // as wrong below.
        Assert.Same(low, GameObject.Find("low"));
        var above = new GameObject("before", top) { SiblingIndex = 0 };
        var earlier = new GameObject("low", above);
        Assert.Same(earlier, GameObject.Find("low"));
        // The front is the end of the row of siblings, so middle and its child now come first.
        above.MoveToFront();
        Assert.Same(low, GameObject.Find("low"));
        var around = new GameObject("low", top);
        // Three objects of the same name now lie inside one another: around, low, earlier. The
        // outermost comes first in the tree, and the path of two names finds its child.
        low.SetParent(around);
        earlier.SetParent(low);
        Assert.Same(around, GameObject.Find("low"));
        Assert.Same(low, GameObject.Find("low/low"));
    }

    sealed class Steady : Component
    {
        protected override void Step() => seen.Add("step");
    }

    /// <summary>
    /// Destroys another object from within OnDisable, while the tree is still being switched off.
    /// </summary>
    sealed class TakesOthersAlong : Component
    {
        public GameObject? other;
        protected override void OnDisable() => other?.DestroyNow();
    }

    [Fact]
    public void WhoIsDestroyedWhileTheTreeIsSwitchedOffIsSwitchedOffToo()
    {
        // middle is switched off before low, so low is destroyed before its own turn comes. It
        // must still get its disable, once and before its destroy, and its Steady must not step in
        // the frame that follows.
        middle.Add<TakesOthersAlong>().other = low;
        low.Add<Steady>();
        top.IsActive = false;
        Frames(1);
        Assert.Equal(["disable top", "disable middle", "disable low", "destroy low"], seen);
    }

    [Fact]
    public void ComponentsAreFoundInTreeOrderWithAndWithoutInactiveOnes()
    {
        var first = new GameObject("first", top);
        first.SiblingIndex = 0;
        first.Add<Told>();
        middle.IsActive = false;
        // The search includes the object it starts from, and goes through the tree from parents to
        // children and along the siblings' order.
        Assert.Equal(["top", "first"], top.GetAllBelow<Told>().Select(told => told.Object.Name));
        Assert.Equal(["top", "first", "middle", "low"], top.GetAllBelow<Told>(inactive: true).Select(told => told.Object.Name));
        // middle itself is inactive, so even its own component doesn't count.
        Assert.Null(middle.GetBelow<Told>());
        // Any component fits the base type, so this gives the first one found, and middle has none
        // that comes before it only if the search starts at low.
        Assert.Same(low.Get<Told>(), low.GetBelow<Component>(inactive: true));
        low.Get<Told>()!.Destroy();
        middle.IsActive = true;
        Frames(1);
        // low's own component is gone by now, so the way up ends at the parent's.
        Assert.Same(middle.Get<Told>(), low.GetAbove<Told>());
    }

    [Fact]
    public void ChildrenStandInAnOrderThatCanBeChanged()
    {
        var (a, b, c) = (new GameObject("a", low), new GameObject("b", low), new GameObject("c", low));
        // Back is the start of the list and front its end: a, b, c becomes c, a, b and then c, b,
        // a.
        c.MoveToBack();
        a.MoveToFront();
        Assert.Equal([c, b, a], low.Children);
        b.SiblingIndex = 0;
        Assert.Equal((0, 1, 2), (b.SiblingIndex, c.SiblingIndex, a.SiblingIndex));
    }

    /// <summary>
    /// Both methods are private and are found by name alone; one takes the argument of the message,
    /// the other none.
    /// </summary>
    sealed class Hearer : Component
    {
        void OnClick() => seen.Add("click");
        void OnTell(string what) => seen.Add(what);
    }

    [Fact]
    public void AMessageReachesAllWhoKnowIt()
    {
        low.Add<Hearer>();
        low.Add<Hearer>();
        seen.Clear();
        // OnClick takes no argument and is called all the same, without the one sent along.
        Assert.True(low.Send("OnClick", "unheard") && low.Send("OnTell", "news"));
        Assert.False(low.Send("OnNothing"));
        // Both components are reached by each message, and the first message is done before the
        // second begins.
        Assert.Equal(["click", "click", "news", "news"], seen);
    }

    [Fact]
    public void AnotherParentKeepsThePlaceInTheWorldOrTheLocalValues()
    {
        var parent = new GameObject("parent") { LocalPosition = new(10, 0, 0), LocalScale = new(2), Angle = 90 };
        low.LocalPosition = new(1, 2, 0);
        low.SetParent(parent);
        // The parents so far change nothing, so low's local place was also its place in the world,
        // and it stays there by default.
        Assert.Equal(0, Vector3.Distance(new(1, 2, 0), low.Position), 4);
        Assert.Equal(1, low.WorldScale.X, 4);
        low.SetParent(null);
        low.SetParent(parent, keepWorld: false);
        Assert.Equal(0, Vector3.Distance(new(1, 2, 0), low.LocalPosition), 4);
        // The local values now count from the new parent: (1, 2) doubled is (2, 4), turned by 90
        // degrees (-4, 2), and moved by 10 it is (6, 2).
        Assert.Equal(0, Vector3.Distance(new(6, 2, 0), low.Position), 4);
        // middle lies below top, so this would close the tree into a ring.
        Assert.Throws<InvalidOperationException>(() => top.SetParent(middle));
    }
}
