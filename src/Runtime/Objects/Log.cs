namespace Lirra.Runtime;

public enum LogLevel { Info, Warning, Error }

/// <summary>One line an event, to the console's error stream and to whoever listens.</summary>
public static class Log
{
    public static event Action<LogLevel, string>? Written;

    /// <summary>Lowest level that reaches the console.</summary>
    public static LogLevel Console { get; set; } = LogLevel.Info;

    public static void Info(string message) => Write(LogLevel.Info, message.ReplaceLineEndings(" "));
    public static void Warning(string message) => Write(LogLevel.Warning, message.ReplaceLineEndings(" "));
    public static void Error(string message) => Write(LogLevel.Error, message.ReplaceLineEndings(" "));

    /// <summary>An error in one component's step or routine: named with its object's path, the game goes on.</summary>
    public static void Error(Component? owner, Exception error)
        => Write(LogLevel.Error, $"{(owner == null ? "" : $"{owner.Object?.Path} ({owner.GetType().Name}): ")}{error}");

    /// <summary>What came from elsewhere may stand in a line. Nothing in it is to steer the terminal.</summary>
    static void Write(LogLevel level, string message)
    {
        if (message.Any(IsControl))
            message = string.Concat(message.Select(static letter => IsControl(letter) ? ' ' : letter));
        if (level >= Console)
            System.Console.Error.WriteLine(level == LogLevel.Info ? message : $"{level}: {message}");
        Written?.Invoke(level, message);
    }

    /// <summary>Errors have lines.</summary>
    static bool IsControl(char letter) => char.IsControl(letter) && letter is not ('\n' or '\r');
}
