/*
 * Draws a field seen through a window two units wide and high, and compares single points of the
 * picture. Anything on the masked layers ends at x = 1, while the rest stays black.
 */
using Lirra.Tests.Runtime;

namespace Lirra.Tests.Fx;

public class CutPiecesTests : DrawingTest
{
    [Fact]
    public void APieceIsCutAtTheEdgeOfTheWindowAndOneThatFliesOutIsNot()
    {
        var field = new GameObject("Field");
        field.Add<TrueSpriteMask>().size = new(2, 2);
        var slots = Area(Blue, 0, 0, 4, .5f, field);
        slots.SortingLayer = "Slots";
        var piece = Area(Red, 1, .5f, 1, .5f, field);
        var figure = Area(Green, 1, -.5f, 1, .5f, field);
        piece.SortingLayer = figure.SortingLayer = "Chips";
        var picture = Take();
        AssertNear(Blue, At(picture, .5f, 0));
        AssertNear(Color.Black, At(picture, 1.5f, 0));
        AssertNear(Color.Black, At(picture, 0, .9f));
        AssertNear(Red, At(picture, .8f, .5f));
        AssertNear(Red, At(Take(), .8f, .5f));
        AssertNear(Color.Black, At(picture, 1.2f, .5f));

        // The piece reaches from .5 to 1.5. At 1.2 it shows only once it is skipped, while the
        // figure below on the same layer stays cut.
        SkipMasking.SkipObject(piece.Object);
        picture = Take();
        AssertNear(Red, At(picture, 1.2f, .5f));
        AssertNear(Color.Black, At(picture, 1.2f, -.5f));
    }
}
