namespace Lirra.Game;

/// <summary>A level off the path. It costs no life.</summary>
public sealed class SecretLevel : ISecretEntity
{
    /// <summary>What the level entered last is called, wherever a level's number would stand.</summary>
    public static LocalizedString titleString;

    readonly LevelProfile? level;

    public SecretLevel(SecretProperties properties) : base(properties)
    {
        level = properties.level.levelProfile;
        level?.LevelType = LevelProfile.Type.Secret;
    }

    public override bool IsValid => level != null;
    public override bool IsDone => level?.LevelItemData().wins > 0;

    public override void EnterSecret()
    {
        titleString = Properties.title;
        LevelProfileUtils.SetCustomCurrent(level!);
        UIAssistant.main.ShowPage(PageType.LevelStartPopup);
    }
}
