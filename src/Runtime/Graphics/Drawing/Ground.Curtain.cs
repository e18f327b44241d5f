namespace Lirra.Runtime;

// Behind a curtain all that the cameras show is the ground. A closed one hides it, so it is drawn bit by bit; one that fades has only to be
// drawn over it.
sealed partial class Ground
{
    /// <summary>Where something has changed behind the curtain that is not drawn yet.</summary>
    public Region Waiting { get; } = new();

    /// <summary>The first row of squares that is to be drawn next.</summary>
    int row;

    public bool HasCurtain { get; private set; }

    /// <summary>The curtain is closed.</summary>
    public bool IsHidden { get; private set; }

    /// <summary>All that waited a moment ago has been drawn.</summary>
    public bool IsDrawn => row == 0;

    /// <param name="last">the last picture: a curtain that comes falls before what it shows</param>
    public void SetCurtain(List<(Painter Now, Painter Before)> painters, Region changes, ref Target? last)
    {
        // It is there for one picture more than its renderer: what that leaves is copied too.
        var isThere = painters.Count > 0 && !Runtime.Camera.AtWork.Exists(static camera => camera.Steps != null)
            && (Screen.Curtain is { IsActiveAndEnabled: true } || HasCurtain && painters[^1].Now.PieceCount > 0);
        var isAnew = changes.IsWhole;
        if (isThere != HasCurtain)
        {
            (HasCurtain, IsHidden, row) = (isThere, false, 0);
            Waiting.Begin(Screen.Width, Screen.Height);
            foreach (var (painter, _) in painters)
                painter.LeaveGround();
            if (isThere)
            {
                (target, last) = (last, target);
                changes.AddAll();
            }
        }
        if (!isThere || !isAnew)
            return;
        if (!HasRoom)
            MakeRoom();
        Waiting.Begin(Screen.Width, Screen.Height);
        Waiting.AddAll();
    }

    /// <summary>Chooses what is drawn now.</summary>
    /// <param name="changes">gets what can be seen of it</param>
    public void Choose(Painter curtain, Region changes)
    {
        IsHidden = curtain.IsClosed;
        if (!IsHidden)
        {
            row = 0;
            changes.Add(Waiting);
        }
        row = Changes.Take(Waiting, row, IsHidden ? Screen.Width * Screen.Height / 2 : long.MaxValue);
    }
}
