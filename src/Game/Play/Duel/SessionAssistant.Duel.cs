namespace Lirra.Game;

// Duel levels: the opponent moves after each move of the player.
public sealed partial class SessionAssistant
{
    public IEnumerator DuelModeAI()
    {
        yield break;
    }
}
