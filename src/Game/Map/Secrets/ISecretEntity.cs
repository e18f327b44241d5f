using System.Globalization;

namespace Lirra.Game;

/// <summary>A secret as the player knows it: found or not, open or locked, done or not.</summary>
public abstract class ISecretEntity(SecretProperties properties)
{
    public SecretProperties Properties => properties;

    /// <summary>Why it doesn't open yet.</summary>
    public virtual string GetLockString() => int.TryParse(Properties.openCondition.parameter, CultureInfo.InvariantCulture, out var level)
        ? MechanicsAssistant.main.secrets.lockStrings.levelLocked.Format(level + 1)
        : "";

    /// <summary>There is something in it.</summary>
    public abstract bool IsValid { get; }

    public abstract bool IsDone { get; }
    public abstract void EnterSecret();

    public bool IsOpened => ConditionUtils.IsCondition(Properties.openCondition);

    public bool IsFound
    {
        get => SecretData.found;
        set
        {
            SecretData.found = value;
            ProfileAssistant.main.SaveUserInventory();
        }
    }

    protected UserProfile.SecretData SecretData => ProfileAssistant.main.local_profile.GetSecretData(Properties.secretId);
}
