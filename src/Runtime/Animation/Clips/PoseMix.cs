namespace Lirra.Runtime;

/// <summary>The pose of one object as the playing clips mix it. Values that no clip moves any more return to rest.</summary>
sealed class PoseMix(GameObject target)
{
    /// <summary>Seconds: two frames.</summary>
    public const float ReturnTime = 2 * Keys.Frame;

    static readonly float[] AtRest = [0, 0, 1, 1, 0, 1, 1];

    readonly float[] values = [.. AtRest], left = [.. AtRest];
    readonly float[] returned = [1, 1, 1, 1, 1, 1, 1];
    int moved;
    float axis;

    public GameObject Target => target;

    /// <summary>Some value is still on its way to rest.</summary>
    public bool IsReturning { get; private set; }

    /// <summary>Lets go of everything: what no clip takes up again returns to rest.</summary>
    public void Release()
    {
        for (var i = 0; i < values.Length; i++)
            (left[i], returned[i]) = (values[i], values[i] == AtRest[i] ? 1 : 0);
        IsReturning = true;
    }

    /// <summary>Returns to rest at once.</summary>
    public void Rest()
    {
        for (var i = 0; i < values.Length; i++)
            (values[i], returned[i]) = (AtRest[i], 1);
        IsReturning = false;
        if (!target.IsGone)
            target.Pose = Pose.Rest;
    }

    public void Begin(float step)
    {
        moved = 0;
        IsReturning = false;
        for (var i = 0; i < values.Length; i++)
            if (returned[i] < 1)
            {
                returned[i] = MathF.Min(1, returned[i] + step);
                values[i] = left[i] + (AtRest[i] - left[i]) * returned[i];
                IsReturning |= returned[i] < 1;
            }
    }

    public void Set(int value, float to, float weight)
    {
        if (weight < 1)
            to = values[value] + (to - values[value]) * weight;
        values[value] = to;
        moved |= 1 << value;
    }

    public void SetAxis(float degrees) => axis = degrees;

    public void End()
    {
        for (var i = 0; i < values.Length; i++)
            if ((moved & 1 << i) != 0)
                returned[i] = 1;
        if (!target.IsGone)
            target.Pose = new(new(values[0], values[1]), values[4], new(values[2], values[3]), axis, values[5], values[6]);
    }
}
