/*
 * Runs the AsyncLoader against a local server that serves bundles from a temporary folder. A test
 * publishes files, starts a load or download, and lets frames pass in Until while the work goes
 * on; the loader's events arrive as text in the told list. Most checks then compare that list, the
 * loaded scene, the cache folder or the requests the server was asked. The server can be slowed or
 * made to break off, which brings about the failures.
 */
using Lirra.Server;

namespace Lirra.Tests.Core;

public class LoadingTests : WorldTest
{
    readonly string published = Directory.CreateTempSubdirectory("lirra-published").FullName;
    readonly LocalServer server;
    /// <summary>
    /// Holds one line for each finished or failed operation, in order of arrival. Tests clear it or
    /// count on from its length before they wait again.
    /// </summary>
    readonly List<string> told = [];
    readonly AsyncLoader loader;

    public LoadingTests()
    {
        server = new(published);
        Publish("Meadow", "scenes/Meadow.xml", "<Scene><Object name='Gate' template='MeadowGate'/></Scene>");
        Publish("Meadow", "templates/meadow.xml", "<Templates><Object name='MeadowGate'/></Templates>");
        new GameObject("Host").Add<MechanicsAssistant>();
        loader = MechanicsAssistant.main.asyncLoader;
        // The loader fills in version and platform itself; the address the server was asked for
        // shows the result.
        loader.amazonS3Uri = server.Address + "bundles/{version}/{platform}/";
        loader.OnLoadComplete += () => told.Add("complete");
        loader.OnLoadFailed += (scene, operation) => told.Add($"failed {scene} {operation}");
    }

    /// <summary>
    /// Writes one file of a bundle, replacing an earlier one at the same path. Every apostrophe
    /// becomes a double quote, which lets the markup above stay readable in C# strings, so the text
    /// can't hold an apostrophe of its own.
    /// </summary>
    void Publish(string bundle, string file, string text)
    {
        var path = Path.Combine(published, bundle, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text.Replace('\'', '"'));
    }

    /// <summary>Frames that leave the other threads time.</summary>
    static void Until(Func<bool> condition)
    {
        // The condition is looked at before the first frame, so nothing runs if it already holds.
        // With 2000 rounds of at least 2 ms each, giving up takes four seconds or more.
        for (var left = 2000; !condition(); left--)
        {
            Assert.True(left > 0, "nothing came");
            Frames(1);
            Thread.Sleep(2);
        }
    }

    /// <summary>
    /// Single throws if a second scene is still loaded, so this also checks that the old one has
    /// gone.
    /// </summary>
    static string Shown => Scenes.Loaded.Single().Name;

    /// <summary>
    /// Worked out anew at each use: while Device.Version is changed, this names another file.
    /// </summary>
    string CachedMeadow => Path.Combine(Folders.Cache, "bundles", "meadow", $"meadow_{Device.Version}.assetbundle");

    [Fact]
    public void ALocationComesFromTheServerWithItsProgressAndOpensOfflineTheNextTime()
    {
        var progress = new List<float>();
        loader.OnLoadProgress += progress.Add;
        server.BytesPerSecond = 4_000_000;
        loader.LoadSceneAsync("Meadow");
        Until(() => told.Count > 0);
        Frames(1);
        Assert.Equal(["complete"], told);
        Assert.Equal("Meadow", Shown);
        Assert.NotNull(GameObject.Find("Gate"));
        // A loader that told only the start and the end would fail here, as one share must lie
        // strictly between 0.2 and 0.8.
        Assert.Contains(progress, share => share is > 0.2f and < 0.8f);

        // With the server gone, the second load can come from nowhere but the cache. The single
        // request at the end belongs to the first load.
        server.Dispose();
        StartAnew();
        Assert.Null(GameObject.Find("Gate"));
        new GameObject("Host").Add<MechanicsAssistant>();
        MechanicsAssistant.main.asyncLoader.LoadSceneAsync("Meadow");
        Until(() => GameObject.Find("Gate") != null);
        Assert.Equal($"/bundles/{Device.Version}/{Device.Platform}/meadow.assetbundle", Assert.Single(server.Asked));
    }

    [Fact]
    public void ADownloadThatBreaksOffLeavesTheEarlierCopyAndIsToldOnce()
    {
        // More than the length that alone once counted as whole.
        Publish("Meadow", "levels/noise.xml", $"<Noise>{Convert.ToBase64String(new Random(1).GetItems([.. Enumerable.Range(0, 256).Select(n => (byte)n)], 1_500_000))}</Noise>");
        // The number is handed back with the event, as in "failed Meadow 8"; loads through
        // LoadSceneAsync report 0. The noise takes 1.5 million random bytes, which packing can't
        // shrink, so a break after 1.1 million falls inside the file.
        loader.DownloadSceneAsync("Meadow", 8);
        Until(() => told.Count > 0);
        var good = File.ReadAllBytes(CachedMeadow);
        told.Clear();

        // A new version of the game finds nothing of its own.
        var version = Device.Version;
        try
        {
            // The version is part of the cached file's name, so the copy just fetched doesn't
            // count and a new download must begin.
            Device.Version = "99";
            server.BreaksAfter = 1_100_000;
            loader.DownloadSceneAsync("Meadow", 8);
            Until(() => told.Count > 0);
            Assert.Equal(["failed Meadow 8"], told);
            // What arrived before the break must not be taken for a whole bundle.
            Assert.False(loader.HasSceneInCache("Meadow"));
        }
        finally
        {
            Device.Version = version;
        }
        // Read only after the version is restored, since the path depends on it.
        Assert.Equal(good, File.ReadAllBytes(CachedMeadow));
        // Just the earlier copy may remain, with no partial file beside it.
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(CachedMeadow)!));
        Assert.False(loader.IsDownloading);
    }

    [Fact]
    public void ALocationThatIsNowhereIsToldAndALoadWaitsForADownloadUnderWay()
    {
        loader.LoadSceneAsync("Nowhere");
        Until(() => told.Count > 0);
        Assert.Equal(["failed Nowhere 0"], told);
        // A failed load leaves the scene that was there before.
        Assert.Equal("Dummy", Shown);
        told.Clear();

        server.BytesPerSecond = 4_000_000;
        loader.DownloadSceneAsync("Meadow", 8);
        loader.LoadSceneAsync("Meadow");
        Until(() => GameObject.Find("Gate") != null);
        // One request was for Nowhere and one for Meadow. A load that didn't wait for the running
        // download would have made a third.
        Assert.Equal(2, server.Asked.Count);
    }

    [Fact]
    public void TwoLoadsOfOneLocationLoadItOnceAndAFailedOneLeavesTheShown()
    {
        loader.LoadSceneAsync("Meadow");
        // The second call joins the load under way, so "complete" is told once and not twice.
        loader.LoadSceneAsync("Meadow");
        Until(() => !loader.IsLoading);
        Assert.Equal(["complete"], told);

        loader.LoadSceneAsync("Nowhere");
        Until(() => !loader.IsLoading);
        Assert.Equal(["complete", "failed Nowhere 0"], told);
        Assert.Equal("Meadow", Shown);
        Assert.NotNull(GameObject.Find("Gate"));

        // Another wish on the way takes the place of the first.
        loader.LoadSceneAsync("Nowhere");
        // The later wish replaces the earlier one, whose failure is then not told. That makes
        // three lines in all: complete, failed Nowhere 0, complete.
        loader.LoadSceneAsync("Meadow");
        Until(() => !loader.IsLoading);
        Assert.Equal("complete", told[^1]);
        Assert.Equal(3, told.Count);
    }

    [Fact]
    public void AServerThatOnlyDripsIsGivenUp()
    {
        var before = Transfer.Patience;
        try
        {
            // Patience is static and would reach other tests, hence the finally. At 100 bytes a
            // second data still trickles in, so it isn't silence alone that ends a transfer.
            Transfer.Patience = 0.3f;
            server.BytesPerSecond = 100;
            loader.LoadSceneAsync("Meadow");
            Until(() => told.Count > 0);
            Assert.Equal(["failed Meadow 0"], told);
        }
        finally
        {
            Transfer.Patience = before;
        }
    }

    [Theory]
    [InlineData("scenes/Other.xml", "<Scene/>", "assets/scenes/Marsh.xml(1): there is no such file")]
    [InlineData("scenes/Marsh.xml", "<Scene><Object name='Frog' template='Nothing'/></Scene>", "Marsh/scenes/Marsh.xml(1): there is no template named 'Nothing'")]
    public void ADamagedLocationIsToldNamedInTheLogAndFetchedAnew(string file, string text, string problem)
    {
        // In the first case the bundle has a scene file under another name only, so its own scene
        // is missing. In the second the scene is there but names an unknown template.
        Publish("Marsh", file, text);
        using (var errors = new ExpectedErrors())
        {
            loader.LoadSceneAsync("Marsh");
            Until(() => told.Count > 0);
            // Exactly one error is expected, and it names the location, the file and the line.
            Assert.Equal($"The location 'Marsh' is damaged: {problem}", Assert.Single(errors.Lines));
        }
        Assert.Equal(["failed Marsh 0"], told);

        // The same bundle is now published whole. The load succeeds only if the damaged copy isn't
        // taken from the cache again.
        Publish("Marsh", "scenes/Marsh.xml", "<Scene><Object name='Frog'/></Scene>");
        loader.LoadSceneAsync("Marsh");
        Until(() => GameObject.Find("Frog") != null);
    }

    /// <summary>What has no end, or lies too deep, would end the program: nobody can catch that.</summary>
    [Theory]
    [InlineData("templates/marsh.xml", "<Templates><Object name='MarshA' template='MarshB'/><Object name='MarshB' template='MarshA'/></Templates>")]
    [InlineData("templates/marsh.xml", "<Templates><Object name='MarshA'><Object template='MarshA'/></Object></Templates>")]
    [InlineData("sprites/marsh.svg", "<svg xmlns='http://www.w3.org/2000/svg'>DEEP</svg>")]
    [InlineData("clips/marsh.xml", "<Clips>DEEP</Clips>")]
    public void ALocationWithoutAnEndIsDamagedToo(string file, string text)
    {
        // DEEP becomes 20,000 elements nested in one another. The template cases don't contain the
        // word and stay as they are.
        Publish("Marsh", file, text.Replace("DEEP", string.Concat(Enumerable.Repeat("<g>", 20_000).Concat(Enumerable.Repeat("</g>", 20_000)))));
        // Templates need an object that uses them, while the picture and the clips have to be
        // refused even with an empty scene.
        Publish("Marsh", "scenes/Marsh.xml", file.StartsWith("templates") ? "<Scene><Object name='Frog' template='MarshA'/></Scene>" : "<Scene/>");
        using var errors = new ExpectedErrors();
        loader.LoadSceneAsync("Marsh");
        Until(() => told.Count > 0);
        Assert.NotEmpty(errors.Lines);
    }

    /// <summary>Ten in each of ten, and so on: nobody has the time and memory for that.</summary>
    [Theory]
    [InlineData("templates/marsh.xml", "<Object name='Marsh{0}'>{1}</Object>", "<Object template='Marsh{0}'/>")]
    [InlineData("sprites/marsh.svg", "<g id='a{0}'>{1}</g>", "<use href='#a{0}'/>")]
    [InlineData("sprites/marsh.svg", "<mask id='a{0}'>{1}</mask>", "<rect style='mask: url(#a{0})'/>")]
    [InlineData("sprites/marsh.svg", "<pattern id='a{0}'>{1}</pattern>", "<rect fill='url(#a{0})'/>")]
    [InlineData("sprites/marsh.svg", "<pattern id='a{0}'>{1}</pattern>", "<rect style='fill: url(#a{0}/**/)'/>")]
    [InlineData("sprites/marsh.svg", "<mask id='a{0}'>{1}</mask>", "<rect mask='url(#%61{0})'/>")]
    public void ALocationThatMultipliesIsDamagedToo(string file, string layer, string item)
    {
        // Layer 0 is empty and each later one names the layer before it ten times. Layer 1 thus
        // stands for 10 of layer 0, layer 2 for 100 and layer 9 for a thousand million, though the
        // text holds just 90 references.
        var layers = Enumerable.Range(0, 10).Select(i => string.Format(layer, i, i == 0 ? "" : string.Concat(Enumerable.Repeat(string.Format(item, i - 1), 10))));
        var isPicture = file.EndsWith(".svg");
        Publish("Marsh", file, string.Format(isPicture ? "<svg>{0}</svg>" : "<Templates>{0}</Templates>", string.Concat(layers)));
        // Marsh9 is the outermost layer, so making this one object would unfold all the others.
        Publish("Marsh", "scenes/Marsh.xml", isPicture ? "<Scene/>" : "<Scene><Object template='Marsh9'/></Scene>");
        using var errors = new ExpectedErrors();
        loader.LoadSceneAsync("Marsh");
        Until(() => told.Count > 0);
        Assert.Equal(["failed Marsh 0"], told);
    }

    [Theory]
    [InlineData("large", "0 0 3000000 3000000", "")]
    [InlineData("long", "0 0 3000000 1000", "")]
    [InlineData("stretched", "0 0 100 100", "size='100000,100000'")]
    public void APictureTakesNoMoreMemoryThanTheScreenNeeds(string name, string viewBox, string view)
    {
        Publish("Marsh", $"sprites/marsh/{name}.svg", $"<svg xmlns='http://www.w3.org/2000/svg' viewBox='{viewBox}'><rect width='100%' height='100%' fill='red'/></svg>");
        Publish("Marsh", "scenes/Marsh.xml", $"<Scene><Object name='Camera'><Camera/></Object><Object name='Frog'><SpriteView sprite='marsh/{name}' {view}/></Object></Scene>");
        loader.LoadSceneAsync("Marsh");
        Until(() => told.Count > 0);
        // Taken after loading, so only the drawing is measured. The counter adds up everything
        // allocated, including what has been freed since, so a large buffer can't hide by being
        // short-lived.
        var before = GC.GetTotalAllocatedBytes();
        var picture = Offscreen.Take();
        Assert.Equal(new(1, 0, 0), picture[360, 640]);
        // The limit is 100 MiB. At four bytes a pixel, a picture of 3,000,000 by 3,000,000 would
        // take 36 million million bytes.
        Assert.InRange(GC.GetTotalAllocatedBytes() - before, 0, 100 << 20);
    }

    [Fact]
    public void APictureThatWasAskedForTooLateIsThereOnTheReturn()
    {
        Publish("Shore", "scenes/Shore.xml", "<Scene/>");
        Publish("Marsh", "sprites/marsh/late.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 900 900'><rect width='900' height='900' fill='red'/></svg>");
        Publish("Marsh", "scenes/Marsh.xml", "<Scene><Object name='Camera'><Camera/></Object><Object name='Frog'><SpriteView sprite='marsh/late'/></Object></Scene>");
        foreach (var scene in (string[])["Marsh", "Shore", "Marsh"])
        {
            loader.LoadSceneAsync(scene);
            Until(() => !loader.IsLoading);
            // Asks for a picture of the Marsh while the Shore is shown. That failed search must
            // not be remembered, or the frog would stay without its picture on the return.
            if (scene == "Shore")
                Assets.Sprite("marsh/late").Find(1, isWhole: false);
            // Waits for pictures still being drawn, for ten seconds at most, before the next scene
            // is loaded.
            SpriteSheets.Finish(TimeSpan.FromSeconds(10));
        }
        Assert.Equal(new(1, 0, 0), Offscreen.Take()[360, 640]);
    }

    [Fact]
    public void WhatWasOpenGoesWithTheGameOrWithItsNextStart()
    {
        var opened = Path.Combine(Folders.Data, "opened");
        Directory.CreateDirectory(Path.Combine(opened, "Shore"));           // one that was killed has left it
        loader.LoadSceneAsync("Meadow");
        Until(() => told.Count > 0);
        // Opening Meadow has to clear away the Shore folder left from before, so one folder
        // remains.
        Assert.Equal([Path.Combine(opened, "Meadow")], Directory.GetDirectories(opened));
        Frame.Quit();
        Assert.False(Directory.Exists(opened));
    }

    [Fact]
    public void ADownloadAheadLeavesTheShownLocationOpen()
    {
        Publish("Shore", "scenes/Shore.xml", "<Scene><Object name='Boat'/></Scene>");
        loader.LoadSceneAsync("Meadow");
        Until(() => told.Count > 0);
        loader.DownloadSceneAsync("Shore", 8);
        // The first line told was for Meadow, so a second one means that the download has ended.
        Until(() => told.Count > 1);
        Assert.True(loader.HasSceneInCache("Shore"));
        Assert.Equal("Meadow", Shown);
        // The template can be copied only while Meadow's content is still held, so fetching Shore
        // must not have closed it.
        Assert.NotNull(Content("MeadowGate"));

        static GameObject Content(string name) => Assets.Copy(name);
    }

    [Fact]
    public void TheFolderThatWasNotUsedForLongestGoesFirst()
    {
        for (var i = 0; i < 11; i++)
        {
            var folder = Directory.CreateDirectory(Path.Combine(Folders.Cache, "bundles", $"old{i}"));
            // old0 was last used 20 days ago and old10 ten days ago, so a higher number means more
            // recent use.
            folder.LastAccessTimeUtc = DateTime.UtcNow.AddDays(i - 20);
        }
        loader.DownloadSceneAsync("Meadow", 8);
        Until(() => told.Count > 0);
        var left = Directory.GetDirectories(Path.Combine(Folders.Cache, "bundles")).Select(Path.GetFileName).ToHashSet();
        Assert.DoesNotContain("old0", left);
        Assert.Contains("old1", left);
        // Eleven old folders and the new one make twelve. One goes, which leaves old1 to old10 and
        // Meadow.
        Assert.Equal(11, left.Count);
    }

    /// <summary>
    /// Keeps what the loader hands over. A null bundle means failure, and whoever receives a bundle
    /// has to dispose of it.
    /// </summary>
    sealed class Handler : IAsyncLoaderHandler
    {
        public readonly List<(Bundle? Bundle, AsyncLoadType Type)> Finished = [];
        public void AsyncLoaderProgress(float progress) { }
        public void AsyncLoaderFinished(string bundleName, Bundle? bundle, AsyncLoadType loadType) => Finished.Add((bundle, loadType));
    }

    [Fact]
    public void APackOfLevelsStaysGoodWhenTheNextDownloadFails()
    {
        Publish("Levels", "levels/1.xml", "<Level/>");
        var handler = new Handler();
        // The result tells whether work was started: false with nothing in the cache, true for a
        // first download, false while that one is still running.
        Assert.False(loader.LoadAssetBundleFromCache("Levels", handler));
        Assert.True(loader.DownloadAssetBundle("Levels", handler));
        Assert.False(loader.DownloadAssetBundle("Levels", handler));
        Until(() => handler.Finished.Count > 0);
        Assert.True(File.Exists(Path.Combine(handler.Finished[0].Bundle!.Folder, "levels", "1.xml")));
        handler.Finished[0].Bundle!.Dispose();

        server.BreaksAfter = 100;
        loader.DownloadAssetBundle("Levels", handler);
        Until(() => handler.Finished.Count > 1);
        // The failure comes as a null bundle with the source it was sought from.
        Assert.Equal((null, AsyncLoadType.Network), handler.Finished[1]);
        // The copy of the first download must still be usable after the second one broke off.
        Assert.True(loader.LoadAssetBundleFromCache("Levels", handler));
        Until(() => handler.Finished.Count > 2);
        Assert.NotNull(handler.Finished[2].Bundle);
        handler.Finished[2].Bundle!.Dispose();
    }

    [Fact]
    public void FindsAnObjectByAPathOfNamesAtAnyDepth()
    {
        var root = new GameObject("Root");
        // The second argument is the parent, which gives Root, Hill, Tree, Nest from the top down.
        var deep = new GameObject("Nest", new GameObject("Tree", new GameObject("Hill", root)));
        // Tree is left out of the path: each name may lie at any depth below the one before it. An
        // empty name between two slashes finds nothing.
        Assert.Same(deep, SceneUtils.FindObject(root, "Hill/Nest", false));
        Assert.Same(deep, SceneUtils.FindObject("Tree/Nest", false));
        Assert.Null(SceneUtils.FindObject(root, "Hill//Nest", false));
        deep.IsActive = false;
        Assert.Null(SceneUtils.FindObject("Nest", false));
        // The last argument decides whether inactive objects are found too.
        Assert.Same(deep, SceneUtils.FindObject("Nest", true));
    }

    public override void Dispose()
    {
        // The server goes first because it serves from the folder that is deleted last.
        server.Dispose();
        base.Dispose();
        Directory.Delete(published, recursive: true);
    }
}
