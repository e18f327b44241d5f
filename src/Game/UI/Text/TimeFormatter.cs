using System.Globalization;

namespace Lirra.Game;

/// <summary>Timers and durations as the player reads them. The unit words bring their own spacing.</summary>
public static class TimeFormatter
{
    /// <summary>The largest units in words: days and hours, hours and minutes, or minutes and seconds.</summary>
    /// <param name="withDeclension">three forms of the hour, for languages that need them</param>
    public static string FormatTimeSpan(TimeSpan span, bool addSecond, bool withDeclension)
    {
        if (addSecond)
            span += TimeSpan.FromSeconds(1);
        var text = "";
        if (span.Days > 0)
            text += Number(span.Days) + Word("days");
        if (span.Hours > 0)
            text += Number(span.Hours) + Word(withDeclension ? HourForm(span.Hours) : "hours");
        if (span.Days != 0)
            return text;
        if (span.Minutes > 0)
            text += Number(span.Minutes) + Word("minutes");
        if (span.Hours != 0)
            return text;
        if (span.Seconds >= 1)
            text += Number(span.Seconds) + Word("seconds");
        return text;
    }

    static string HourForm(int hours) => hours switch { 1 => "hour_1", < 5 => "hour_2", _ => "hour_3" };

    /// <summary>The time from now on the game clock.</summary>
    public static string FormatTimeLeft(DateTime dateTime) => FormatTimeSpan(dateTime - ProfileAssistant.SyncTime, addSecond: true, withDeclension: false);

    /// <summary>Digits only: minutes and seconds below an hour, else all hours with minutes and, if asked, seconds.</summary>
    public static string SimpleFormatTimeSpan(TimeSpan span, string delimiter, bool withSeconds)
    {
        if (span.Days <= 0 && span.Hours < 1)
            return $"{span.Minutes:D2}{delimiter}{span.Seconds:D2}";
        var text = $"{span.Days * 24 + span.Hours:D2}{delimiter}{span.Minutes:D2}";
        return withSeconds ? $"{text}{delimiter}{span.Seconds:D2}" : text;
    }

    /// <summary>A running clock on the last day, words before it.</summary>
    public static string FormatTimerSmart(TimeSpan span)
    {
        if (span.TotalDays >= 1)
            return $"{span.Days}{Word("days")} {span.Hours}{Word("hours")}";
        return span.Hours < 1 ? $"{span.Minutes:D2}:{span.Seconds:D2}" : $"{span.Hours:D2}:{span.Minutes:D2}:{span.Seconds:D2}";
    }

    /// <summary>The parts of a span with a started second counted as a whole one.</summary>
    public static void GetTime(TimeSpan span, out int days, out int hours, out int minutes, out int seconds)
    {
        (days, hours, minutes, seconds) = (span.Days, span.Hours, span.Minutes, span.Seconds);
        if (span.Milliseconds > 0)
            seconds++;
        Carry(ref seconds, ref minutes, 60);
        Carry(ref minutes, ref hours, 60);
        Carry(ref hours, ref days, 24);
    }

    static void Carry(ref int lower, ref int upper, int full)
    {
        if (lower != full)
            return;
        lower = 0;
        upper++;
    }

    static string Word(string key) => LocalizationAssistant.main[key];

    static string Number(int number) => number.ToString(CultureInfo.InvariantCulture);
}
