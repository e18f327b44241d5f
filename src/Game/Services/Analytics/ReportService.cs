namespace Lirra.Game;

/// <summary>
/// Who is told how the game is played and where it fails. A service outside takes the place of <see cref="PracticeReports"/> before
/// the features start; until then nothing leaves the device.
/// </summary>
public abstract class ReportService
{
    /// <summary>Whether records name the player and the device.</summary>
    public virtual bool TakesIds => true;

    /// <summary>Connects, with what is authored for the service.</summary>
    public virtual void Open(Analytics settings) { }

    /// <param name="stream">where the record belongs</param>
    /// <param name="record">JSON</param>
    public abstract void PutRecord(string stream, string partitionKey, byte[] record);

    /// <summary>Tells who brought the player here what came of it.</summary>
    public abstract void Track(string eventName, params (string Key, string Value)[] parameters);

    // What goes along when the game fails

    public virtual void SetUser(string supportId) { }
    public virtual void SetCrashValue(string key, string value) { }
    public virtual void LogCrash(string message) { }
    public abstract void RecordException(Exception exception);
}
