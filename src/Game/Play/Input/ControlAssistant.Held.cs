namespace Lirra.Game;

// The piece under the finger answers before anything is decided: it grows a little and leans the way it is pulled.
public sealed partial class ControlAssistant
{
    /// <summary>Slots.</summary>
    const float LongestLean = .12f;

    /// <summary>Seconds.</summary>
    const float WayBack = .1f;

    Chip? heldPiece;

    protected override void LateStep()
    {
        var piece = FindHeldPiece();
        if (piece != heldPiece)
        {
            LetGo();
            heldPiece = piece;
            if (piece != null)
            {
                Tween.KillAll(piece.gfx);
                piece.Blend("Held");
            }
        }
        if (piece != null)
            piece.gfx.LocalPosition = Lean(Pointer.Position - pressPoint);
    }

    // Somebody else asks for a slot now.
    protected override void OnDisable()
    {
        LetGo();
        Slot.SlotUnselect();
    }

    Chip? FindHeldPiece()
        => Pointer.IsDown && pressingSlot.OrNone() is { } slot && SessionAssistant.main.interaction && !slot.holder.IsBlocked(withDestroying: false)
            && slot.chip is { busy: false, destroying: false, interactionLocked: < 1 } piece && piece.logic.IsSwappable() ? piece : null;

    void LetGo()
    {
        if (heldPiece is { IsGone: false, destroying: false } piece)
        {
            piece.Blend("LetGo");
            Tween.MoveLocal(piece.gfx, Vector3.Zero, WayBack);
        }
        heldPiece = null;
    }

    /// <summary>In full at the length that makes a swipe.</summary>
    Vector3 Lean(Vector2 way)
    {
        if (way == Vector2.Zero)
            return Vector3.Zero;
        var slotOffset = ProjectParameters.main.slot_offset;
        var share = MathF.Min(1, MeasureOnBoard(way) / (slotOffset * .5f));
        return new(Vector2.Normalize(way) * (share * LongestLean * slotOffset), 0);
    }
}
