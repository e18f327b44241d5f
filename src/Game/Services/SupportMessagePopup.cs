namespace Lirra.Game;

/// <summary>Brings a message from the makers.</summary>
public sealed class SupportMessagePopup : Component
{
    /// <returns>whether there is one, which is shown now</returns>
    public static bool TryShow() => false;
}
