namespace Lirra.Game;

/// <summary>What can be bought for money.</summary>
public sealed class KelvoStore : IMechanic;
