namespace Lirra.Tests.Profile;

/// <summary>A world with the profile's managers, a folder of its own and a clock that the test sets.</summary>
public abstract class ProfileTest : WorldTest
{
    protected static readonly DateTime Start = new(2026, 5, 4, 12, 0, 0);

    readonly string folder = Directory.CreateTempSubdirectory("lirra-").FullName;

    protected DateTime now = Start;

    /// <summary>Since the device was switched on.</summary>
    protected TimeSpan uptime = TimeSpan.FromHours(5);

    protected ProfileTest()
    {
        Folders.Data = folder;
        Preferences.Forget();
        (DeviceClock.Source, DeviceClock.Uptime, DeviceClock.Device) = (() => now, () => uptime, "this device");
        new GameObject("Managers").Add<Content>().Object.Add<EventsAssistant>();
    }

    protected static string FileAt(int index) => Path.Combine(Folders.Data, $"data.{index}");

    protected static UserProfile Profile => ProfileAssistant.main.local_profile;

    /// <summary>Starts the manager, which reads what the folder holds.</summary>
    protected static ProfileAssistant StartGame() => new GameObject("Profile").Add<ProfileAssistant>();

    /// <summary>Lets time pass on the device, and half a minute of frames in the game.</summary>
    protected void Pass(TimeSpan time)
    {
        (now, uptime) = (now + time, uptime + time);
        Frames(31);
    }

    public override void Dispose()
    {
        base.Dispose();
        (DeviceClock.Source, DeviceClock.Uptime, DeviceClock.Device) = (null, null, null);
        Preferences.Forget();
        Directory.Delete(folder, recursive: true);
    }
}
