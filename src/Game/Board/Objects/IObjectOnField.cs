namespace Lirra.Game;

/// <summary>Something that its field counts and finds by kind.</summary>
public interface IObjectOnField
{
    ObjectOnField GetObject();

    /// <summary>On its way out: still there, but no longer counted unless asked for.</summary>
    bool destroying { get; }
}
