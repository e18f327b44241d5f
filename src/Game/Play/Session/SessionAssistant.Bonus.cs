namespace Lirra.Game;

// The moves left over at a win turn into special pieces, and everything bursts.
public sealed partial class SessionAssistant
{
    /// <summary>The special pieces on the current field.</summary>
    public List<Chip> FindPowerups() => throw new NotImplementedException();

    /// <summary>The special piece that the next left-over move becomes.</summary>
    public string GetPowerupName() => throw new NotImplementedException();

    public void AddGoldForRemainingPowerups() => throw new NotImplementedException();
    public IEnumerator BurnLastMovesToPowerups(List<string> powerupsList) => throw new NotImplementedException();
    public IEnumerator CollapseAllPowerups() => throw new NotImplementedException();

    /// <summary>The player has seen enough of the intro or of the bonus stage.</summary>
    public void SkipAnimation() => throw new NotImplementedException();
}
