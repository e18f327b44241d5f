namespace Lirra.Runtime;

/// <summary>
/// What lies below all that moves, as a picture of its own. Without a graphics card it costs much less to copy it to where somebody breathes
/// than to draw sky, hills and trees there again.
/// </summary>
sealed partial class Ground
{
    /// <summary>Pictures after which the ground is chosen anew.</summary>
    const int Patience = 30;

    Target? target;
    int pictures;

    /// <summary>Where it has to be drawn anew.</summary>
    public Region Changes { get; } = new();

    /// <summary>The number of the camera that shows most, of whose picture the first pieces belong to it. So does all that earlier cameras draw.</summary>
    public int Camera { get; private set; }

    public void Begin(List<(Painter Now, Painter Before)> painters)
    {
        Changes.Begin(Screen.Width, Screen.Height);
        var most = 0;
        for (var i = 1; i < painters.Count - 1; i++)            // the last one is the curtain's
            if (painters[i].Now.PieceCount > painters[most].Now.PieceCount)
                most = i;
        if (most == Camera)
            return;
        Camera = most;
        foreach (var (last, _) in painters)
            last.LeaveGround();
    }

    /// <summary>Chooses it anew from time to time, and makes room for it.</summary>
    /// <param name="isWhole">the camera moves, for instance: then all is drawn</param>
    /// <returns>false when there is none</returns>
    public bool Prepare(Painter painter, bool isWhole)
    {
        if (isWhole)
        {
            painter.LeaveGround();
            pictures = 0;
            return false;
        }
        if (++pictures % Patience == 0 && painter.ChooseGround())
            Changes.AddAll();
        if (painter.GroundPieces == 0)
            return false;
        if (!HasRoom)
        {
            MakeRoom();
            Changes.AddAll();
        }
        return true;
    }

    bool HasRoom => target != null && target.Page.Width == Screen.Width && target.Page.Height == Screen.Height;

    void MakeRoom()
    {
        target?.Dispose();
        target = new(Screen.Width, Screen.Height);
    }

    /// <summary>From now on it is drawn into.</summary>
    public void Use() => target!.Use();

    /// <summary>Copies parts of it to the same places in the picture that is being drawn.</summary>
    public void Copy(List<Area> areas) => target!.Copy(areas);

    /// <summary>The graphics card is gone, and the picture with it.</summary>
    public void Lose() => (target, pictures) = (null, 0);
}
