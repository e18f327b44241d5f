namespace Lirra.Game;

/// <summary>Brings the scenes of locations and the packs of levels: from the build, from the cache or by download.</summary>
public sealed partial class AsyncLoader : IMechanic
{
}
