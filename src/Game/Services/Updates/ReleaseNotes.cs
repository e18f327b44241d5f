using System.Text.RegularExpressions;

namespace Lirra.Game;

/// <summary>Lays out what is new, line by line. Lines that begin with a hyphen stand out.</summary>
public sealed partial class ReleaseNotes : Component
{
    /// <summary>More would only fill the memory.</summary>
    const int MostLines = 100;

    public GameObject simpleTextPrefab = null!, importantTextPrefab = null!;

    [GeneratedRegex(@"^\s?-\s?")]
    private static partial Regex Mark { get; }

    public void SetText(string text)
    {
        Object.DestroyChilds(immediate: true);
        foreach (var line in text.Split('\r', '\n').Take(MostLines))
        {
            var isImportant = Mark.IsMatch(line);
            (isImportant ? importantTextPrefab : simpleTextPrefab).Copy(Object).GetBelow<Label>(inactive: true)!.Text = isImportant ? Mark.Replace(line, "") : line;
        }
    }
}
