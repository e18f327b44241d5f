namespace Lirra.Game;

/// <summary>Something that acts on a whole field and is told when the level's fields come and go.</summary>
public abstract class IFieldMechanic : Component
{
    /// <summary>It still arrives; the level waits for it.</summary>
    public bool isFieldShowing { get; protected set; }

    public abstract void OnFieldShowing();
    public abstract void OnFieldHiding();
}
