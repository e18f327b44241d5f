namespace Lirra.Game.CC;

#pragma warning disable CS8981
// On its way too; delete the file when it lands.
public static class tweenfunc
{
    public static float easeInOut(float t, float rate) => t < .5f ? .5f * MathF.Pow(2 * t, rate) : 1 - .5f * MathF.Pow(2 - 2 * t, rate);
    public static float quadEaseInOut(float t) => easeInOut(t, 2);
}
