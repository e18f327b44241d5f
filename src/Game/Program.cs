namespace Lirra.Game;

public static class Program
{
    public static void Main() => Console.WriteLine("Lirra");
}
