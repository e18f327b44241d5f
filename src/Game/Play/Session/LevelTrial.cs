namespace Lirra.Game;

/// <summary>
/// Plays one level at once, for who works on it. The player is a new one who has come just that far, and is forgotten afterwards:
/// nobody's own game is touched.
/// </summary>
static class LevelTrial
{
    /// <summary>The board can be played, or the level is over already.</summary>
    public static bool HasBegun => SessionAssistant.main.State >= SessionAssistant.SessionState.Interaction;

    /// <summary>Finds a level by its file: a path, or the number or a part of the name of one that comes with the game.</summary>
    public static LevelProfile Find(string name)
        => LevelFile.Load(File.Exists(name) ? name : FilesOf(name).FirstOrDefault()
            ?? throw new LevelException(name, "there is no such level, neither a file nor a number or name in assets/levels"));

    /// <summary>The game's levels with that number, or with the text in their names. The one that is called just so comes first.</summary>
    public static IEnumerable<string> FilesOf(string name)
        => Assets.Files("levels", "*.json").Where(path => Path.GetFileName(path) is var file
            && (int.TryParse(name, out var number) ? NumberIn(file) == number : file.Contains(name, StringComparison.OrdinalIgnoreCase)))
            .OrderByDescending(path => Path.GetFileNameWithoutExtension(path) == name);

    /// <summary>To be called when the start-up scene has been loaded, with a folder for the player's files that is empty.</summary>
    public static void Begin(LevelProfile level)
    {
        // Which pieces there are is known only now.
        if (LevelCheck.FindFault(level) is { } fault)
            throw new LevelException($"{level.name}.json", fault);
        GameLoader.IsTermsOfUseAccepted = true;
        var player = ProfileAssistant.main.local_profile;
        var number = LocationsAssistant.main.GetProfile(level.levelID)?.levelNumber ?? NumberIn(level.name);
        player.CurrentLevel = level.levelNumber = number ?? 1;
        if (number == null)                         // a draft: lessons belong to the game's own levels
            foreach (var lesson in Lessons.All())
                player.SetTutorialDone(lesson.Name);
        LocationsAssistant.main.StartRoutine(StartLevel(level));
    }

    /// <summary>Files of levels begin with their numbers.</summary>
    static int? NumberIn(string name) => int.TryParse(name.Split('-')[0], out var number) ? number : null;

    static IEnumerator StartLevel(LevelProfile level)
    {
        ServiceAssistant.main.IsBusy = true;        // what the map has to say comes after the level
        while (Location.main == null || CPanel.uiAnimation > 0 || !UIAssistant.main.IsPageActive(PageType.LevelList))
            yield return null;
        ServiceAssistant.main.IsBusy = false;
        LevelProfileUtils.SetCustomCurrent(level);
        LocationsAssistant.main.LoadLevel(0);
    }
}
