namespace Lirra.Game;

/// <summary>Tells an object's kind and keeps it in the index of the field on which it was made.</summary>
public sealed class ObjectOnField : Component
{
    public ObjectTypeOnField objectType;

    /// <summary>Whether the object takes part in the index.</summary>
    public bool cacheObject = true;

    public List<ComplexTypeOnField> complexTypes = [];

    /// <summary>The field that was current when the object was made.</summary>
    public Field? field { get; private set; }

    protected override void OnCreate()
    {
        if (!cacheObject || FieldAssistant.main.OrNone()?.currentField is not { } current)
            return;
        field = current;
        current.cacheObjects.Add(Get<IObjectOnField>());
    }

    /// <summary>From now on the object no longer counts. A second call does nothing.</summary>
    public void RemoveFromCache()
    {
        if (cacheObject)
            field?.cacheObjects.Remove(Get<IObjectOnField>());
        cacheObject = false;
    }

    protected override void OnDestroy()
    {
        RemoveFromCache();
        Targets.main.CountDone(this);
    }
}
