namespace Lirra.Runtime.Synthesis;

/// <summary>
/// A value that changes over time, written "start,value@time,…": straight lines between the points,
/// level after the last. A single value is a constant.
/// </summary>
sealed class Curve
{
    readonly (double Time, double Value)[] points;

    public Curve(double constant) => points = [(0, constant)];

    Curve((double, double)[] points) => this.points = points;

    public bool IsConstant => points.Length == 1;

    public double At(double time)
    {
        var (fromTime, from) = points[0];
        for (var i = 1; i < points.Length; i++)
        {
            var (toTime, to) = points[i];
            if (time < toTime)
                return time <= fromTime ? from : from + (to - from) * (time - fromTime) / (toTime - fromTime);
            (fromTime, from) = (toTime, to);
        }
        return from;
    }

    /// <param name="read">Turns the text of one value into its number.</param>
    public static Curve Parse(string text, Func<string, double> read)
    {
        var points = text.Split(',').Select(point =>
        {
            var at = point.IndexOf('@');
            return at < 0
                ? (0, read(point))
                : (TextLine.ReadNumber(point[(at + 1)..]), read(point[..at]));
        }).ToArray();

        for (var i = 1; i < points.Length; i++)
            if (points[i].Item1 <= points[i - 1].Item1)
                throw new FormatException($"'{text}': every point after the first needs a later time, as in 300,900@0.2");
        return new Curve(points);
    }
}
