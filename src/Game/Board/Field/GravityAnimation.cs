namespace Lirra.Game;

/// <summary>Shows which way pieces fall: a breeze that runs from the generators down the board.</summary>
public sealed class GravityAnimation : Component
{
    public static void ResetCache() => throw new NotImplementedException();
    public static void Prepare(Field field) => throw new NotImplementedException();
    public static void StartAnimation() => throw new NotImplementedException();
}
