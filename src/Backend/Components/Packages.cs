using com.kelvo.gameserver.protobuf;

namespace KelvoDeskSDK.Packages;

/// <summary>Takes its part of what a login brings.</summary>
public interface IPackage
{
    void Parse(GenericPackage genericPackage);
}

public sealed class GenericPackageFactory(params IPackage[] packages)
{
    readonly IPackage[] _packages = packages;

    public void ParsePackages(GenericPackage genericPackage)
    {
        foreach (var package in _packages)
            package.Parse(genericPackage);
    }
}
