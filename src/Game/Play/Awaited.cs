namespace Lirra.Game;

// Types that others are about to land, so that what names them compiles already. Whoever lands one deletes its line here.
public sealed partial class SessionAssistant { IEnumerator WatchChipChangeActiveSide() { yield break; } }
public static class DebugPanel { public static void Log(string section, string group, string message) { } }
public static class Store { public static void ShowStore(string source) { } }
