/*
 * Turns path text into arrays of points, one for each connected line. Read takes one command with
 * its numbers per turn of its loop, while the local functions move the shared position forward. A
 * new M or the end of the text hands out the points collected so far. Since Read is an iterator,
 * bad text throws only while the result is walked through.
 */
using System.Globalization;

namespace Lirra.Runtime;

/// <summary>Reads centre lines: absolute M L H V C Z, where a repeated command letter is left out. Curves become short lines.</summary>
static class StrokePath
{
    const int CurveSteps = 12;

    public static IEnumerable<Vector2[]> Read(string text)
    {
        var points = new List<Vector2>();
        // Text that begins with numbers is read as if an M stood before them.
        var command = 'M';
        var at = 0;
        while (Skip())
        {
            if (char.IsLetter(text[at]))
            {
                command = text[at++];
                if (command == 'M' && points.Count > 0)
                {
                    // A copy, since the list is emptied and used again.
                    yield return [.. points];
                    points.Clear();
                }
            }
            switch (command)
            {
                case 'M' or 'L':
                    points.Add(Point());
                    // Further pairs after an M draw lines: "M0 0 10 0" is one line of two points.
                    if (command == 'M')
                        command = 'L';
                    break;
                case 'H':
                    points.Add(new(Number(), points[^1].Y));
                    break;
                case 'V':
                    points.Add(new(points[^1].X, Number()));
                    break;
                case 'C':
                    // Read from left to right, in the order of the text. The start is already in
                    // the list, so the steps begin at 1, and the twelfth lands on the end point.
                    var (from, first, second, to) = (points[^1], Point(), Point(), Point());
                    for (var i = 1; i <= CurveSteps; i++)
                        points.Add(Curve(from, first, second, to, (float)i / CurveSteps));
                    break;
                case 'Z':
                    points.Add(points[0]);
                    break;
                default:
                    throw new FormatException($"'{command}' is not one of M L H V C Z");
            }
        }
        if (points.Count > 0)
            yield return [.. points];

        bool Skip()
        {
            while (at < text.Length && text[at] is ' ' or ',')
                at++;
            return at < text.Length;
        }

        Vector2 Point() => new(Number(), Number());

        // A minus also ends the number before it: "10-5" is 10 and -5. Where no digits stand, the
        // parse throws a FormatException.
        float Number()
        {
            Skip();
            var start = at;
            if (at < text.Length && text[at] == '-')
                at++;
            while (at < text.Length && (char.IsAsciiDigit(text[at]) || text[at] == '.'))
                at++;
            return float.Parse(text.AsSpan(start, at - start), CultureInfo.InvariantCulture);
        }
    }

    /// <summary>
    /// A cubic Bézier curve. Halfway, the four points weigh 1/8, 3/8, 3/8 and 1/8.
    /// </summary>
    static Vector2 Curve(Vector2 from, Vector2 first, Vector2 second, Vector2 to, float t)
    {
        var rest = 1 - t;
        return from * (rest * rest * rest) + first * (3 * rest * rest * t) + second * (3 * rest * t * t) + to * (t * t * t);
    }
}
