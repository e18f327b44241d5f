namespace Lirra.Runtime;

// The ground is what lies below all that moves much: the first pieces of a picture.
public sealed partial class Painter
{
    /// <summary>Share of a piece's unrest that each picture forgets.</summary>
    const float Forgotten = 0.05f;

    /// <summary>Pixels that a copied ground must save in each picture.</summary>
    const float WorthCopying = 20_000;

    /// <summary>Pixels of each piece that change from picture to picture, about.</summary>
    float[] unrest = new float[256];

    internal int PieceCount => pieceCount;

    /// <summary>How many pieces belong to the ground; 0 for none.</summary>
    internal int GroundPieces { get; private set; }

    /// <summary>What comes in between pieces of the ground belongs to it too.</summary>
    void KeepGround(Painter before)
    {
        for (var i = 0; i < pieceCount; i++)
            if (same[i] >= 0)
            {
                if (same[i] < before.GroundPieces)
                    GroundPieces = i + 1;
                NoteUnrest(i, before, same[i], !isStill[i]);
            }
        if (GroundPieces > 0 && HasMaskBelow(GroundPieces))
            GroundPieces = 0;
    }

    void NoteUnrest(int piece, Painter before, int old, bool hasChanged)
        => unrest[piece] = before.unrest[old] * (1 - Forgotten) + (hasChanged ? Forgotten * PlaceOf(piece).Size : 0);

    /// <summary>Chooses how much of the picture is its ground: as much is saved as lies below what changes.</summary>
    /// <returns>whether it is another one than before</returns>
    internal bool ChooseGround()
    {
        var above = 0f;
        for (var i = 0; i < pieceCount; i++)
            above += unrest[i];
        var (below, depth, best, most) = (0f, 0f, 0, WorthCopying);
        var whole = MathF.Max(1, Whole.Size);
        for (var i = 0; i < pieceCount && !IsMasked(pieces[i].Batch); i++)
        {
            above -= unrest[i];
            below += unrest[i];
            depth += PlaceOf(i).Size / whole;
            var saved = above * (depth - 1) - below;
            // To change it costs a whole picture.
            if (i + 1 == GroundPieces)
                saved = saved * 1.5f + WorthCopying;
            if (saved > most)
                (best, most) = (i + 1, saved);
        }
        if (best == GroundPieces)
            return false;
        GroundPieces = best;
        return true;
    }

    internal void LeaveGround() => GroundPieces = 0;

    bool HasMaskBelow(int end)
    {
        for (var batch = pieces[end - 1].Batch; batch >= 0; batch--)
            if (IsMasked(batch))
                return true;
        return false;
    }

    bool IsMasked(int batch) => batches[batch].Stencil.Comparison != Comparison.Always || batches[batch].Material.Shader.IsMask;
}
