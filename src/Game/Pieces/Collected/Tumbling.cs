namespace Lirra.Game;

/// <summary>A piece that nobody asks for any more hops off the board and falls out of the picture.</summary>
static class Tumbling
{
    const float Gravity = 20, MostSpeed = 40;

    public static IEnumerator Run(Chip chip)
    {
        var item = chip.Object;
        var velocity = 0f;
        var impulse = new Vector3(Dice.Range(-3f, 3f), Dice.Range(1f, 5f), 0) + chip.impulse;
        chip.ResetImpulse();
        var (turn, growth) = (Dice.Range(-30f, 30f), Dice.Range(.2f, .8f));
        while (!IsOutOfView(item))
        {
            velocity = MathF.Min(velocity + Gravity * Clock.Delta, MostSpeed);
            item.Position += (impulse - Vector3.UnitY * velocity) * (Clock.Delta * item.LocalScale.X);
            item.Angle += turn * Clock.Delta;
            item.LocalScale += new Vector3(growth * Clock.Delta);
            yield return null;
        }
    }

    /// <summary>Boards that are larger than the window lie lower than others: the view counts.</summary>
    static bool IsOutOfView(GameObject item)
    {
        const float Size = 1;
        return Camera.Main is not { } camera || item.Position.Y < camera.Object.Position.Y - camera.Size - Size;
    }

    /// <summary>Over the interface, and no longer cut by the board's window.</summary>
    public static void BringToFront(GameObject item)
    {
        foreach (var renderer in item.GetAllBelow<Renderer>())
            renderer.SortingLayer = "UI";
        SkipMasking.SkipObject(item);
    }
}
