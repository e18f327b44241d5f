namespace Lirra.Game;

/// <summary>Names the text keys that a component needs beside those written in its template.</summary>
public interface ILocalized
{
    IEnumerable<string> RequriedLocalizationKeys();
}
