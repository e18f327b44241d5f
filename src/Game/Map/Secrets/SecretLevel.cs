namespace Lirra.Game;

/// <summary>A level off the path. It costs no life.</summary>
public sealed class SecretLevel(SecretProperties properties) : ISecretEntity(properties)
{
    /// <summary>What the level entered last is called, wherever a level's number would stand.</summary>
    public static LocalizedString titleString;

    LevelProfile? Level => Properties.level.levelProfile;

    public override bool IsValid => Level != null;
    public override bool IsDone => Level?.LevelItemData().wins > 0;

    public override void EnterSecret()
    {
        titleString = Properties.title;
        LevelProfileUtils.SetCustomCurrent(Level!);
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);
    }
}
