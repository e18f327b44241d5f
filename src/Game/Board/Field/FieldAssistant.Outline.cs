/*
 * Draws the border by asking IsSlotExists about each cell of the field's rectangle and its
 * neighbours. A cell with an active slot gets walls towards its empty sides, and one without gets
 * corners where two active neighbours meet. IsSlotExists reads Slot.all, which is why the field
 * must be current. The walls hang under one object, so a rebuild can replace them together.
 */
namespace Lirra.Game;

// The border around a field.
public sealed partial class FieldAssistant
{
    /// <summary>Builds the walls along the edge of the field's active slots anew. The field must be the current one.</summary>
    public void UpdateFieldOutline(Field field)
    {
        field.folder!.Child("Outline")?.Destroy();
        var outline = new GameObject("Outline", field.folder);
        for (var y = 0; y < field.height; y++)
            for (var x = 0; x < field.width; x++)
            {
                var coord = new int2(x, y);
                var position = field.LocalPosition(coord);
                if (IsSlotExists(coord, Side.Null))
                    AddWalls(coord, position, outline);
                else
                    AddInnerCorners(coord, position, outline);
            }
    }

    void AddWalls(int2 coord, Vector3 position, GameObject outline)
    {
        foreach (var side in Utils.allSides)
        {
            if (IsSlotExists(coord, side))
                continue;
            if (Utils.IsStraightSide(side))
            {
                var (next, previous) = (Utils.RotateSide(side, 1), Utils.RotateSide(side, -1));
                var (nextExists, previousExists) = (IsSlotExists(coord, next), IsSlotExists(coord, previous));
                var wall = Wall.CreateWall(side, position, inside: false, outline);
                // One turn leads to the slanted neighbour, two to the next straight one. Where
                // both are missing, the slanted branch below sets an outer corner, so the wall is
                // cut there.
                wall.CutOutside(!nextExists && !IsSlotExists(coord, Utils.RotateSide(side, 2)), !previousExists && !IsSlotExists(coord, Utils.RotateSide(side, -2)));
                // A slanted neighbour beside an empty side makes an inner corner, which
                // AddInnerCorners sets from the empty cell.
                wall.CutInside(nextExists, previousExists);
            }
            else if (!IsSlotExists(coord, Utils.SideHorizontal(side)) && !IsSlotExists(coord, Utils.SideVertical(side)))
                Wall.CreateWall(side, position, inside: false, outline);
        }
    }

    void AddInnerCorners(int2 coord, Vector3 position, GameObject outline)
    {
        foreach (var side in Utils.slantedSides)
            if (IsSlotExists(coord, Utils.SideHorizontal(side)) && IsSlotExists(coord, Utils.SideVertical(side)))
                Wall.CreateWall(side, position, inside: true, outline);
    }
}
