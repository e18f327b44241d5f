using System.Security.Cryptography;

namespace KelvoDeskSDK;

public static class KelvoUtils
{
    public const string MIMETYPE_PROTOBUF = "application/protobuf";

    public static com.kelvo.gameserver.protobuf.Platform GetProtobufPlatform(PlatformType platformType)
        => platformType == PlatformType.WinPhone ? com.kelvo.gameserver.protobuf.Platform.Any : (com.kelvo.gameserver.protobuf.Platform)platformType;

    public static string CalculateMD5(byte[] data) => Convert.ToHexStringLower(MD5.HashData(data));
}

/// <summary>Kinds of accounts by which a player is known.</summary>
public static class AccountType
{
    public const string DEVICE = "device";
    public const string FACEBOOK = "facebook";
}
