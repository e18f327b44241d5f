/*
 * Checks how text is broken into lines, measured, shrunk and aligned. The tests set up a
 * TextLayout and read its results, and Lines turns its letters back into one string per line,
 * which is compared with an expected text split at each bar.
 */
namespace Lirra.Tests.Runtime;

public class TextLayoutTests
{
    static string[] Lines(TextLayout layout)
    {
        var lines = new string[layout.LineCount];
        // Without this a line that has no letters would stay null and not equal an empty string.
        Array.Fill(lines, "");
        foreach (var letter in layout.Letters)
            lines[letter.Line] += letter.Character;
        return lines;
    }

    [Theory]
    [InlineData("one two three", 0, "one two three")]
    [InlineData("one two three", 120, "one two|three")]
    [InlineData("one\ntwo<br>three", 0, "one|two|three")]
    [InlineData("from 1 500 on", 120, "from|1 500 on")]
    [InlineData("unbreakable", 40, "un|br|ea|ka|ble")]
    [InlineData("a <color=#f00>red</color> <size=200%>word</size>", 0, "a red word")]
    [InlineData("1 < 2 <nothing> > 0", 0, "1 < 2 <nothing> > 0")]
    [InlineData("Cafe\u0301 Чаи\u0306", 0, "Café Чай")]
    public void TextIsSetInLines(string text, float width, string expected)
    {
        // A width of 0 stands for no wrapping here, so only explicit breaks divide the text.
        var layout = new TextLayout { Text = text, Style = new(30), Area = new(width, 0), Wrap = width > 0 };
        Assert.Equal(expected.Split('|'), Lines(layout));
        Assert.True(width == 0 || layout.Used.X <= width + 0.1f);
    }

    [Theory]
    [InlineData("How late is the tea?", 0.5f, "How late|is the tea?")]
    [InlineData("How late is the tea?", 0, "How late is the|tea?")]
    [InlineData("Congratulations to you", 0.5f, "Congratulations|to you")]
    public void CentredLinesAreAboutEquallyLong(string text, float alignment, string expected)
        => Assert.Equal(expected.Split('|'), Lines(new() { Text = text, Style = new(30), Area = new(235, 0), Wrap = true, Alignment = new(alignment, 0.5f) }));

    [Fact]
    public void LettersAreKernedAndDigitsAreNot()
    {
        static float Width(string text) => new TextLayout { Text = text, Style = new(100) }.Used.X;
        // At size 100 the pair To is set 5 closer than its letters alone.
        Assert.Equal(Width("T") + Width("o") - 5, Width("To"), 0.01);
        Assert.Equal(Width("11:11"), Width("88:88"), 0.01);
    }

    [Fact]
    public void TextShrinksToItsAreaAndStandsWhereItIsAligned()
    {
        var layout = new TextLayout { Text = "Congratulations", Style = new(60), Low = new(10, 20), Area = new(200, 80), SmallestSize = 10, Alignment = new(1, 0.5f) };
        Assert.InRange(layout.Used.X, 190, 200.1f);
        var last = layout.Letters[^1];
        // Right alignment puts the end of the last letter at 10 + 200 = 210, and the middle of the
        // area's height is 20 + 80 / 2 = 60.
        Assert.Equal(210, last.Position.X + last.Advance, 0.1);
        Assert.Equal(60, last.Position.Y + 0.35f * layout.FontSize, 0.1);
    }
}
