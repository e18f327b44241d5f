using KelvoDeskSDK.API;

namespace KelvoDeskSDK.Components;

/// <summary>Holds one save: the one that goes to the server with the next logout, or the one that came from there.</summary>
public sealed class StorageComponent(KelvoStorage api) : BaseComponent
{
    public enum SourceType { Empty = 0, Local = 1, Remote = 2 }

    byte[] data = [];

    public SourceType Type { get; private set; }

    /// <summary>By which the server knows its save.</summary>
    public string Key { get; private set; } = "";

    public bool HasRemoteStorage => Type == SourceType.Remote && data.Length > 0;

    /// <summary>Who changes the bytes changes the save.</summary>
    public byte[] GetStorageData() => data;

    public string GetStorageHash() => KelvoUtils.CalculateMD5(data);

    /// <summary>This device has saved.</summary>
    public void SetStorageData(byte[]? newData) => (Type, data) = (SourceType.Local, newData ?? []);

    public void OnStorageData(SourceType type, string key, byte[]? newData) => (Type, Key, data) = (type, key, newData ?? []);

    public void RequestStorage(string supportId, Action<StorageResponse>? responseHandler) => api.Get(supportId, responseHandler);
}
