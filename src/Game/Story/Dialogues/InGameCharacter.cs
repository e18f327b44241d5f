namespace Lirra.Game;

/// <summary>Somebody who can talk, as the catalogue knows them.</summary>
public sealed class InGameCharacter
{
    [Authored] string _guid = "";

    public LocalizedString charName;
    public List<string> talkingAnimationsIDs = [], listenAnimationsIDs = [];
    public string defaultListenAnimation = "";

    /// <summary>World units from the upper corner of the figure to its bubble.</summary>
    public Vector2 quoteOffset;

    public string Guid => _guid != "" ? _guid : _guid = System.Guid.NewGuid().ToString();
}
