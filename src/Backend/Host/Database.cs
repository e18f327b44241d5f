namespace KelvoDeskSDK.Database;

/// <summary>Keeps by which the server knows this device.</summary>
public abstract class AbstractDatabase
{
    public string SupportId { get; set; } = "";
    public string Password { get; set; } = "";

    /// <summary>They are there, but can't be read now: no new ones may take their place.</summary>
    public bool IsUnread { get; protected set; }

    public abstract void Load();

    public abstract void Save();
}

/// <summary>Keeps it where only this user of the machine can read it.</summary>
public sealed class PrefsDatabase : AbstractDatabase
{
    public const string Prefix = "KD_";

    public override void Load()
    {
        try
        {
            (SupportId, Password) = (Keyring.Get(Prefix + "supportId"), Keyring.Get(Prefix + "password"));
            IsUnread = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (!IsUnread)
                Log.Warning($"The account can't be read now: {error.Message}");
            IsUnread = true;
        }
    }

    public override void Save()
    {
        try
        {
            Keyring.Set((Prefix + "supportId", SupportId), (Prefix + "password", Password));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The account can't be kept, the next start needs a new one: {error.Message}");
        }
    }
}
