/*
 * Turns tagged text into a flat list of items, each carrying the size, weight and colour that hold
 * at its place. Read walks the text once; Tag recognises a tag and pushes or pops one of three
 * stacks, and Add stamps their tops on each item. A tag that Tag refuses is read as ordinary
 * characters.
 */
using System.Globalization;

namespace Lirra.Runtime;

/// <summary>
/// Reads text with tags: &lt;color=#rrggbb&gt;, &lt;size=30&gt; or &lt;size=120%&gt;, &lt;weight=140&gt;, &lt;b&gt;, each closed by its
/// &lt;/name&gt;; &lt;sprite=folder/name&gt; and &lt;br&gt; stand alone. What is none of these is shown as it is.
/// </summary>
static class RichText
{
    /// <summary>
    /// Above the 145 that Lettering.WeightFor gives the largest letters, so bold stands out at any
    /// size.
    /// </summary>
    const float BoldWeight = 150;

    /// <summary>
    /// A weight of 0 and a colour of null mean that no tag set one; TextLayout then takes its
    /// style's.
    /// </summary>
    public readonly record struct Item(char Character, Sprite? Sprite, float Size, float Weight, Color? Color);

    /// <summary>
    /// Appends to the list without clearing it. A tag left open holds until the text ends.
    /// </summary>
    public static void Read(string text, float size, List<Item> into)
    {
        var colors = new Stack<Color?>();
        var sizes = new Stack<float>();
        var weights = new Stack<float>();
        for (var i = 0; i < text.Length; i++)
        {
            // In "a < b <b>c" the first '<' reaches to the only '>', and " b <b" is no tag. So
            // just that '<' is added, and the real tag is found later.
            if (text[i] == '<' && text.IndexOf('>', i) is var end and > 0 && Tag(text.AsSpan(i + 1, end - i - 1)))
                i = end;
            else if (text[i] != '\r')
                Add(text[i], null);
        }

        void Add(char character, Sprite? sprite)
            => into.Add(new(character, sprite, Top(sizes, size), Top(weights, 0), Top(colors, null)));

        bool Tag(ReadOnlySpan<char> tag)
        {
            var equals = tag.IndexOf('=');
            var name = equals < 0 ? tag : tag[..equals];
            var value = equals < 0 ? [] : tag[(equals + 1)..].Trim('"');
            switch (name)
            {
                case "br":
                    Add('\n', null);
                    return true;
                case "b":
                    weights.Push(BoldWeight);
                    return true;
                // Both share a stack, so either closes the other. With nothing open TryPop fails,
                // and the stray tag is shown.
                case "/b" or "/weight":
                    return weights.TryPop(out _);
                case "/color":
                    return colors.TryPop(out _);
                case "/size":
                    return sizes.TryPop(out _);
                case "weight" when float.TryParse(value, CultureInfo.InvariantCulture, out var weight):
                    weights.Push(weight);
                    return true;
                // A share of the size given to Read, not of the enclosing tag's: with 40, 150% is
                // 60 even inside 50%.
                case "size" when value.EndsWith("%") && float.TryParse(value[..^1], CultureInfo.InvariantCulture, out var share):
                    sizes.Push(size * share / 100);
                    return true;
                case "size" when float.TryParse(value, CultureInfo.InvariantCulture, out var wanted):
                    sizes.Push(wanted);
                    return true;
                case "color":
                    try
                    {
                        colors.Push(Color.Parse(value.ToString()));
                        return true;
                    }
                    catch (FormatException)
                    {
                        return false;
                    }
                case "sprite" when Assets.HasSprite(value.ToString()):
                    // U+FFFC holds the sprite's place as one character, which is neither a space
                    // nor a line break.
                    Add('\ufffc', Assets.Sprite(value.ToString()));
                    return true;
                default:
                    return false;
            }
        }
    }

    static T Top<T>(Stack<T> stack, T otherwise) => stack.TryPeek(out var top) ? top : otherwise;
}
