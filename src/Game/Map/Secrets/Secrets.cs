namespace Lirra.Game;

/// <summary>Hidden places of the map: tables off the path, and gifts.</summary>
public sealed class Secrets : IMechanic
{
    public sealed class LockStrings
    {
        /// <summary>With the number of the level that has to be won.</summary>
        public LocalizedString levelLocked;
    }

    public bool enabled;
    public Condition activeCondition = new();
    public List<SecretProperties> properties = [];
    public LockStrings lockStrings = new();

    /// <summary>Stands behind their levels.</summary>
    public Sprite? secretBachground;

    /// <summary>Plays in their levels.</summary>
    public SoundClip? musicTheme;

    readonly Dictionary<string, ISecretEntity> entities = [];

    public bool IsActive => enabled && ConditionUtils.IsCondition(activeCondition);

    public override void Awake()
    {
        foreach (var secret in properties)
            if (Make(secret) is { } entity)
                entities.Add(secret.secretId, entity);
    }

    static ISecretEntity? Make(SecretProperties secret) => secret.secretType switch
    {
        SecretType.Level => new SecretLevel(secret),
        SecretType.Gift => new SecretGift(secret),
        _ => null,
    };

    public ISecretEntity? GetSecretEntity(string secretId) => entities.GetValueOrDefault(secretId);
}
