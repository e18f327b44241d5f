namespace Lirra.Game;

// What concerns the level's fields as a whole.
public sealed partial class FieldAssistant
{
    /// <summary>Goes on to the next field, if there is one and the player has moves left.</summary>
    public void NextField()
    {
        var index = currentField == null ? -1 : fields.IndexOf(currentField);
        if (index < 0 || index >= fields.Count - 1)
            return;
        SessionAssistant.main.Hold(SessionAssistant.Holder.Camera);
        if (!SessionAssistant.main.outOfLimit)
            SwitchField(index + 1);
    }

    /// <summary>Makes a field current. The level camera activates it once it is in view.</summary>
    public void SwitchField(int idx)
    {
        currentField?.SetActive(false);
        currentField = fields[idx];
        Slot.all = Slot.fields[idx];
        LevelProfileUtils.Current!.ChooseField(idx);
        OnFieldSwitched();
    }

    public void OnFieldShowing()
    {
        foreach (var mechanic in FindMechanics<IFieldMechanic>())
            mechanic.OnFieldShowing();
    }

    public void OnFieldHiding()
    {
        foreach (var mechanic in FindMechanics<IFieldMechanic>())
            mechanic.OnFieldHiding();
    }

    /// <summary>Play waits until every mechanic has come into view.</summary>
    internal bool IsAnyMechanicShowing()
    {
        foreach (var mechanic in _fieldMechanics)
            if (mechanic is { IsGone: false, isFieldShowing: true })
                return true;
        return false;
    }

    /// <summary>Destroys the board of the level. Nothing on it counts as collected.</summary>
    public void RemoveField()
    {
        foreach (var field in fields)
        {
            field.isRemoved = true;
            if (!field.folder.Exists())
                continue;
            field.board.IsActive = false;   // at once: what still goes off there would hit the next board
            field.board.Destroy();
        }
        foreach (var mechanic in _fieldMechanics)
            mechanic.OrNone()?.Object.Destroy();
        _fieldMechanics.Clear();
        fields.Clear();
    }

    // A board that goes with the game collects nothing either: every piece asks its field.
    protected override void OnQuit()
    {
        GiveBackPrice();
        foreach (var field in fields)
            field.isRemoved = true;
    }

    /// <summary>The world position of a coordinate of the current field, also where there is no slot.</summary>
    public Vector3 GetCoordPosition(int2 coord) => currentField!.folder!.Position + currentField.LocalPosition(coord);
}
