namespace Lirra.Game;

public enum SecretType { None = 0, Level = 1, Gift = 2 }

public sealed class SecretProperties
{
    public sealed class LevelProperties
    {
        /// <summary>Its file below assets/levels, without the ending.</summary>
        public string file = "";

        LevelProfile? profile;

        /// <summary>Read when somebody first asks for it: most secrets are far away.</summary>
        public LevelProfile? levelProfile => profile ??= Read();

        LevelProfile? Read()
        {
            var level = file == "" ? null : LevelFile.Find(file);
            level?.LevelType = LevelProfile.Type.Secret;
            return level;
        }
    }

    public sealed class GiftProperties
    {
        public Reward reward = new();
    }

    /// <summary>For reports.</summary>
    public string name = "";

    public string secretId = "";

    /// <summary>The scene that it is in.</summary>
    public string locationName = "";

    public SecretType secretType;
    public LocalizedString title;
    public Condition openCondition = new();
    public LevelProperties level = new();
    public GiftProperties gift = new();
}
