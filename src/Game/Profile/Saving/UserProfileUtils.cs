using System.Text;
using System.Text.Json;

namespace Lirra.Game;

/// <summary>Turns profiles into bytes and back. The same bytes are the file on the device and the cloud save.</summary>
public static class UserProfileUtils
{
    /// <summary>Raised after each successful save with the file's bytes, which nobody may change.</summary>
    public static event Action<byte[]> OnProfileSaved = static _ => { };

    /// <summary>Saves the profile; a failure is told through the attention event.</summary>
    public static void WriteProfileOnDevice(UserProfile profile) => TryWriteProfileOnDevice(profile);

    /// <returns>whether the profile is safe on the device</returns>
    internal static bool TryWriteProfileOnDevice(UserProfile profile)
    {
        IsLastSaveLost = true;
        try
        {
            var bytes = WriteProfileToMemory(profile);
            ProfileFiles.Write(bytes);
            IsLastSaveLost = false;
            OnProfileSaved(bytes);
        }
        catch (Exception error)
        {
            Log.Error(IsLastSaveLost ? $"The game could not be saved: {error.Message}" : $"After saving: {error.Message}");
            EventsAssistant.main?.Event.Attention.Invoke(error.Message);
        }
        return !IsLastSaveLost;
    }

    internal static bool IsLastSaveLost { get; private set; }

    public static byte[] WriteProfileToMemory(UserProfile profile)
    {
        profile.SaveSerializedFields();
        using var text = new MemoryStream();
        using (var writer = new Utf8JsonWriter(text, SavedFields.Format))
            SavedFields.Write(writer, profile);
        return ProfileCipher.Pack(text.GetBuffer().AsSpan(0, (int)text.Length));
    }

    /// <summary>The newest readable save, or a new player's profile.</summary>
    public static UserProfile ReadProfileFromDevice() => FindProfileOnDevice() ?? GetDefaultProfile();

    /// <summary>Null when nothing was saved yet, or when it can't be read now, which <see cref="ProfileFiles.IsUnread"/> tells.</summary>
    internal static UserProfile? FindProfileOnDevice()
    {
        _ = DeviceClock.DeviceId;                               // lies in another file: what is wrong there is no fault of the saves
        return ProfileFiles.Read(Read);
    }

    /// <summary>Deciphers the array in place. Null when the bytes are no profile; the log tells why.</summary>
    public static UserProfile? ReadProfileFromMemory(byte[] bytes)
    {
        try
        {
            return Read(bytes);
        }
        catch (Exception error)
        {
            Log.Warning($"Broken profile: {error.Message}");
            return null;
        }
    }

    static UserProfile Read(byte[] bytes)
    {
        using var text = JsonDocument.Parse(DecompressBytes(bytes));
        var profile = new UserProfile();
        SavedFields.Read(text.RootElement, profile);
        profile.LoadSerializedFields();
        return profile;
    }

    /// <summary>A new player's profile; nothing is saved yet.</summary>
    public static UserProfile GetDefaultProfile()
    {
        var profile = new UserProfile { CurrentLevel = 1, AppVersion = MobileInfo.GetVersion() };
        foreach (var item in ProfileAssistant.main?.firstStartInventory ?? [])
            profile.Inventory.Add(new() { Name = item.name, Count = item.count, PrevCount = item.count });
        profile.LoadSerializedFields();
        return profile;
    }

    public static byte[] CompressBytes(byte[] bytes) => ProfileCipher.Pack(bytes);

    /// <summary>Deciphers the array in place and returns what it held.</summary>
    public static byte[] DecompressBytes(byte[] bytes) => ProfileCipher.Unpack(bytes);

    public static byte[] CompressObject(object value) => CompressBytes(Encoding.UTF8.GetBytes(JsonSerializer.Serialize(value)));
    public static T? DecompressObject<T>(byte[] bytes) => JsonSerializer.Deserialize<T>(DecompressBytes(bytes));
}
