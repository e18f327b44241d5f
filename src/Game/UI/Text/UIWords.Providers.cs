namespace Lirra.Game;

public sealed partial class UIWords
{
    void Initialize()
    {
        foreach (var key in Enum.GetValues<Keys>())
            if (key is not (Keys.None or Keys.NotUsedValue or Keys.NotUsedValue2 or Keys.__Unused2))
                Register(key, static () => "");
    }

    /// <summary>How many pieces of that name are still to be collected, "n/a" when the level doesn't ask for them.</summary>
    public string GetChipCount(string chipName) => "n/a";
}
