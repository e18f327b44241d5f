namespace Lirra.Game;

/// <summary>
/// Who takes the money: the store of the platform. What was paid for is told again at each start until the game says that it
/// has handed it out, so nothing is lost when the game ends between the two.
/// </summary>
public abstract class PlatformStore
{
    /// <summary>Its products and their prices are known.</summary>
    public Action<IReadOnlyList<Product>> Ready = static _ => { };

    public Action<Answer> Answered = static _ => { };

    /// <summary>Connects, and tells what is still to be handed out.</summary>
    public abstract void Open(IReadOnlyList<KelvoStore.IAP> catalogue);

    /// <summary>Asks the player to pay. The answer may come in the same call, much later, or after the next start.</summary>
    public abstract void Buy(KelvoStore.IAP product);

    /// <summary>The player has got what the transaction was for.</summary>
    public abstract void Finish(string transaction);

    /// <param name="Price">as the player reads it, with its currency</param>
    public sealed record Product(string Id, string Price, decimal Amount, string Currency);

    public enum Result
    {
        /// <summary>Paid.</summary>
        Completed,

        /// <summary>Somebody still has to agree, or to bring the money: an answer follows some day.</summary>
        Pending,

        Cancelled,
        Failed,
    }

    /// <param name="Product">its id; empty when the store only knows that the purchase has ended</param>
    /// <param name="Transaction">one for each payment; empty when there was none</param>
    public sealed record Answer(Result Result, string Product, string Transaction = "");
}
