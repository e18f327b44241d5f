namespace Lirra.Game;

// From a level's definition to its board.
public sealed partial class FieldAssistant
{
    public IEnumerator CreateField() => throw new NotImplementedException();

    public void UpdateFieldOutline(Field field) => throw new NotImplementedException();
}
