namespace Lirra.Game;

/// <summary>
/// Plays one scene of the story at once, on its own map, for who works on it. When an authored file is saved, everything is read
/// anew and the scene goes on from the same moment. The player is a new one and forgotten afterwards.
/// </summary>
static class SceneTrial
{
    const int StillsOfShot = 4, StillWidth = 400;

    static string name = "";
    static FileSystemWatcher? watcher;
    static volatile bool hasChanged;

    /// <summary>What would lead away from the scene only says so.</summary>
    public static bool IsRunning => name != "";

    static GameObject? Scene => Location.main == null ? null : SceneUtils.FindObject(Location.main.Object.Root, name, includeInactive: true);

    /// <exception cref="AssetException">there is no such scene, or no map on which it plays</exception>
    public static void Check(string scene)
    {
        ComponentClasses.Include(typeof(Program).Assembly);
        if (!Assets.HasTemplate(scene) || !Assets.TemplateHas<PlayableActivator>(scene))
            throw new AssetException("assets/templates/scenes", 1,
                $"there is no scene '{scene}': there are {string.Join(", ", Assets.TemplateNames.Where(Assets.TemplateHas<PlayableActivator>))}");
        _ = PlaceOf(scene);
    }

    static string PlaceOf(string scene)
        => Assets.Files("scenes", "*.xml").FirstOrDefault(path => File.ReadAllText(path).Contains($"template=\"{scene}\"")) is { } path
            ? Path.GetFileNameWithoutExtension(path)
            : throw new AssetException("assets/scenes", 1, $"no location has an object with template=\"{scene}\"");

    /// <summary>To be called when the start-up scene has been loaded, with a folder for the player's files that is empty.</summary>
    public static void Begin(string scene)
    {
        name = scene;
        GameLoader.IsTermsOfUseAccepted = true;
        var (player, locations) = (ProfileAssistant.main.local_profile, LocationsAssistant.main);
        var own = Assets.Template(scene).Get<PlayableActivator>()!;
        var levels = locations.GetLocationInfo(PlaceOf(scene))?.profiles ?? [];
        // While the place's levels are still being made, the one after which the scene plays may not be there.
        player.CurrentLevel = (levels.Find(level => own.eventType == PlayableActivator.EventType.PassLevel && level.levelNumber == own.value + 1)
            ?? levels.FirstOrDefault())?.levelNumber ?? 1;
        player.PlayableScheduled = scene;           // else a scene whose level is past counts as seen
        foreach (var lesson in Lessons.All())
            player.SetTutorialDone(lesson.Name);
        locations.StartRoutine(PlayWhenReady());
    }

    static IEnumerator PlayWhenReady()
    {
        ServiceAssistant.main.IsBusy = true;        // what the map has to say would cover the scene
        while (Location.main == null || CPanel.uiAnimation > 0 || !UIAssistant.main.IsPageActive(PageType.LevelList))
            yield return null;
        Scene!.Get<Director>()!.Play();
    }

    /// <summary>Reads what has been saved and plays on. To be called every frame.</summary>
    static void Follow()
    {
        if (!hasChanged || Scene is not { } old)
            return;
        hasChanged = false;
        Assets.Forget();
        try
        {
            var words = LocalizationAssistant.main;
            foreach (var (key, phrase) in words.Load(words.current_language))
                words[key] = phrase;
            Content.Initialize();
            _ = Assets.Template(name);              // a faulty one leaves the scene as it was, until the next save mends it
            var (time, parent) = (old.Get<Director>()!.Time, old.Parent);
            old.DestroyNow();
            // One that was cut short counts as seen, and nobody would give it its sounds.
            ProfileAssistant.main.local_profile.GetLocation(LocationsAssistant.main.GetCurrentLocationName()).playables.Remove(name);
            var director = Assets.Copy<Director>(name, parent);
            director.Play();
            director.Time = time;
        }
        catch (Exception error) when (error is AssetException or KeyNotFoundException or IOException)
        {
            Log.Error(error.Message);
        }
    }

    public static void Watch()
    {
        watcher = new(Assets.Root) { IncludeSubdirectories = true, EnableRaisingEvents = true };
        watcher.Changed += static (_, _) => hasChanged = true;
        watcher.Renamed += static (_, _) => hasChanged = true;
        Frame.Join(FramePhase.Input, Follow);
    }

    /// <summary>Plays the scene without a window and saves stills of all shots side by side.</summary>
    public static void Film(string path)
    {
        const float step = 1f / 30, longestWay = 60;

        for (var left = longestWay; Scene?.Get<Director>() is not { IsPlaying: true } && left > 0; left -= step)
            Frame.Run(step);
        if (Scene?.Get<Director>() is not { IsPlaying: true } director)
            throw new AssetException("assets/templates/scenes", 1, $"the scene '{name}' doesn't begin");
        var stills = new List<Picture>();
        var (frame, begin) = (0, 0f);
        foreach (var shot in director.shots)
        {
            for (var i = 0; i < StillsOfShot; i++)
            {
                for (var due = begin + shot.frames * (0.04f + 0.31f * i); frame < due; frame++)
                    Frame.Run(step);
                stills.Add(Offscreen.Take());
            }
            begin += shot.frames;
        }
        Picture.SaveStrip(stills, StillsOfShot, StillWidth, path);
        Frame.Quit();
    }

    public static void End()
    {
        watcher?.Dispose();
        (watcher, name) = (null, "");
    }
}
