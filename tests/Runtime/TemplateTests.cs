/*
 * Checks how objects are built from markup, copied, activated and destroyed. Read turns a text
 * into a Blueprint, whose Copy makes live objects. Each Probe on them writes its life cycle steps
 * to the shared list Seen, so the tests can compare the order across objects; they clear the list
 * just before the part they are about.
 */
namespace Lirra.Tests.Runtime;

public sealed class Probe : Component
{
    /// <summary>
    /// Static, so that the probes of all objects write to one list; it outlasts a test and has to
    /// be cleared.
    /// </summary>
    public static readonly List<string> Seen = [];

    public int number;
    public GameObject? window;
    public Probe? other;
    public List<string> words = [];
    public List<Pair> pairs = [];
    public readonly Signal onDone = new();

    public sealed class Pair
    {
        public string? name;
        public float size;
        public GameObject? at;
    }

    public void Note(string text) => Seen.Add($"note {text}");

    protected override void OnCreate() => Seen.Add($"create {Object.Name}");
    protected override void OnEnable() => Seen.Add($"enable {Object.Name}");
    protected override void OnStart() => Seen.Add($"start {Object.Name}");
    protected override void Step() => Seen.Add($"step {Object.Name}");
    protected override void OnDisable() => Seen.Add($"disable {Object.Name}");
    protected override void OnDestroy() => Seen.Add($"destroy {Object.Name}");
}

public class TemplateTests : WorldTest
{
    /// <summary>
    /// Paths start at the object that holds the component: Below/Deep leads down from Top, and ..
    /// leads from Below back to Top. Deep is inactive from the start, so its Probe writes nothing
    /// until it is activated.
    /// </summary>
    const string Text = """
        <Object name="Top" position="1,2">
          <Probe number="3" window="Below/Deep" words="a, b" onDone="Below:Probe.Note(hello)">
            <pairs name="x" size="1.5"/>
            <pairs name="y" at="Below"/>
          </Probe>
          <Object name="Below">
            <Probe other=".."/>
            <Object name="Deep" active="false"><Probe/></Object>
          </Object>
        </Object>
        """;

    /// <summary>
    /// The test framework makes a new instance for each test, so each one starts with an empty
    /// list.
    /// </summary>
    public TemplateTests() => Probe.Seen.Clear();

    static Blueprint Read(string text) => new(Markup.Read(new MemoryStream(System.Text.Encoding.UTF8.GetBytes(text)), "test.xml"));

    [Fact]
    public void ACopyHasItsValuesAndHasRunItsCreationStepsWhenTheCallReturns()
    {
        var top = Read(Text).Copy(null);
        var probe = top.Get<Probe>()!;
        // Every object is created before the first is enabled, so OnEnable can count on the
        // others. Starting waits for the first frame.
        Assert.Equal(["create Top", "create Below", "enable Top", "enable Below"], Probe.Seen);
        Assert.Equal((3, "Deep", 2, "y"), (probe.number, probe.window!.Name, probe.words.Count, probe.pairs[1].name));
        Assert.Same(probe, top.Child("Below")!.Get<Probe>()!.other);

        Probe.Seen.Clear();
        probe.onDone.Invoke();
        Frames(1);
        Assert.Equal(["note hello", "start Top", "start Below", "step Top", "step Below"], Probe.Seen);
    }

    [Fact]
    public void ALiveObjectCopiesWithReferencesIntoTheCopy()
    {
        var top = Read(Text).Copy(null);
        // This value differs from the 3 in the markup, so a copy that has 9 was taken from the
        // live object.
        top.Get<Probe>()!.number = 9;
        var copy = top.Copy();
        Assert.Equal(9, copy.Get<Probe>()!.number);
        // References to objects inside the copied tree must lead to their counterparts in the
        // copy, also those within list entries.
        Assert.Same(copy.Child("Below/Deep"), copy.Get<Probe>()!.window);
        Assert.Same(copy.Child("Below"), copy.Get<Probe>()!.pairs[1].at);
        Assert.NotSame(top.Get<Probe>()!.words, copy.Get<Probe>()!.words);
        Probe.Seen.Clear();
        copy.Get<Probe>()!.onDone.Invoke();
        Assert.Equal(["note hello"], Probe.Seen);
    }

    [Fact]
    public void ObjectsAuthoredInactiveAreCreatedWhenFirstActivated()
    {
        var deep = Read(Text).Copy(null).Child("Below/Deep")!;
        Probe.Seen.Clear();
        deep.IsActive = true;
        deep.IsActive = false;
        deep.IsActive = true;
        // Creation happens once, at the first activation; later ones only enable.
        Assert.Equal(["create Deep", "enable Deep", "disable Deep", "enable Deep"], Probe.Seen);
    }

    [Fact]
    public void DestroyedObjectsAnswerUntilTheEndOfTheFrame()
    {
        var top = Read(Text).Copy(null);
        var below = top.Child("Below")!.Get<Probe>()!;
        top.Destroy();
        // Destroy takes effect at the end of the frame, so until then the object still counts as
        // existing.
        Assert.True(below.Exists());
        Probe.Seen.Clear();
        Frames(1);
        Assert.False(below.Exists());
        // Only the last four entries are compared, as the frame may write others before them. Both
        // objects are disabled before either is destroyed.
        Assert.Equal(["disable Top", "disable Below", "destroy Top", "destroy Below"], Probe.Seen[^4..]);
    }

    [Theory]
    [InlineData("<Object name='A'><Prob/></Object>", "no component class 'Prob'")]
    [InlineData("<Object name='A'><Probe numbr='1'/></Object>", "Probe has no 'numbr'")]
    [InlineData("<Object name='A'><Probe number='x'/></Object>", "'x'")]
    [InlineData("<Object name='A'><Probe window='../B'/></Object>", "leads nowhere")]
    [InlineData("<Object name='A'><Probe onDone='.:Probe.Nothing()'/></Object>", "no method 'Nothing'")]
    [InlineData("<Object name='A'>\n<Probe>", "test.xml(2)")]
    public void AWrongNameIsASentenceWithFileAndLine(string text, string expected)
    {
        // The error has to come from reading alone, since nothing is copied here. The cases use
        // single quotes for legibility and get double ones now.
        var error = Assert.Throws<AssetException>(() => Read(text.Replace('\'', '"')));
        Assert.Contains(expected, error.Message);
        Assert.StartsWith("test.xml(", error.Message);
    }
}
