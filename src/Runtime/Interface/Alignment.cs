namespace Lirra.Runtime;

public enum Alignment { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

public static class AlignmentParts
{
    /// <summary>0, 0.5 or 1: from the left on axis 0, from the top on axis 1.</summary>
    public static float On(this Alignment alignment, int axis) => (axis == 0 ? (int)alignment % 3 : (int)alignment / 3) * 0.5f;
}
