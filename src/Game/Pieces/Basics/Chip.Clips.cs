/*
 * Plays a piece's animation clips through the ClipPlayer found on its object, and sets the drawing
 * order of the renderers below it. OnCreate calls PrepareClips before it plays "Awake"; without a
 * player, play and stop requests do nothing and the queries answer false. Complete and Flashing
 * start routines that run over several frames. The drawing-order methods work on one static list,
 * refilled at each access.
 */
namespace Lirra.Game;

// What a piece plays. A clip that it doesn't have is not played.
public sealed partial class Chip
{
    static readonly string[] clipNames =
    [
        "Flashing", "FlashingTop", "FlashingLeft", "FlashingBottom", "FlashingRight", "Awake", "HitBottom", "HitLeft", "HitRight", "HitTop",
        "HitBottomLeft", "HitBottomRight", "HitTopLeft", "HitTopRight", "LockTop", "LockLeft", "LockBottom", "LockRight", "Fire",
    ];

    ClipPlayer? player;

    void PrepareClips() => player = Get<ClipPlayer>();

    public IReadOnlyList<string> GetClipNames() => clipNames;

    public void Play(string name) => player.OrNone()?.Play(name);

    /// <summary>Lays the clip over what plays, at once and in full.</summary>
    public void Blend(string name) => player.OrNone()?.Blend(name, 0);

    public void Stop(string name) => player.OrNone()?.Stop(name);
    public void Stop() => player.OrNone()?.Stop();
    public void Rewind(string name) => player.OrNone()?.Rewind(name);
    public void Sample() => player.OrNone()?.Sample();
    public bool IsPlaying() => player.OrNone()?.IsPlaying == true;
    public bool IsPlaying(string name) => player.OrNone()?.IsPlayingClip(name) == true;

    /// <summary>Lets a looping clip end where it begins.</summary>
    public void Complete(string name)
    {
        // This check also covers the routine, which uses the player without testing it for null.
        if (player.OrNone()?.Has(name) == true)
            StartRoutine(CompleteRoutine(name));
    }

    IEnumerator CompleteRoutine(string name)
    {
        const float NearStart = 0.1f;
        // The remainder is the time within the current loop: with a length of 2, time 5.3 gives
        // 1.3 and waits, 6.05 gives 0.05 and goes on.
        while (player!.Time(name) % player.Length(name) > NearStart)
            yield return null;
        player.SetTime(name, 0);
        yield return null;
        player.Stop(name);
    }

    public void OnShowAnimation() => Play("ChipIn");
    public void OnHideAnimation() => Play("ChipOut");

    /// <summary>Draws attention to the piece as long as the move hint is shown.</summary>
    /// <param name="keyPos">the slot towards which it nods; (0, 0) for none</param>
    public void Flashing(int2 keyPos) => StartRoutine(FlashingRoutine(keyPos));

    IEnumerator FlashingRoutine(int2 keyPos)
    {
        // A side other than the four gives null: no clip plays, but the piece stays raised while
        // the hint is active.
        var clip = keyPos == int2.zero || slot is not { } owner ? "Flashing" : Utils.DirectionToSide(keyPos - owner.coord) switch
        {
            Side.Top => "FlashingTop",
            Side.Bottom => "FlashingBottom",
            Side.Right => "FlashingRight",
            Side.Left => "FlashingLeft",
            _ => null,
        };
        // Relative, so it adds up with the 110 for falling: 5 becomes 6, then 116, and is 5 again
        // once both are taken back.
        AddChildrenSortingOrder(1);
        if (clip != null)
            Play(clip);
        while (SessionAssistant.main.Hint.HasActiveHint)
            yield return null;
        SubChildrenSortingOrder(1);
        if (clip == null)
            yield break;
        // Order matters: the start pose has to be sampled before the clip stops, or the piece
        // could stay in mid-flash.
        Rewind(clip);
        Sample();
        Stop(clip);
    }

    // Drawing order of everything that belongs to the piece

    static readonly List<Renderer> renderers = [];

    /// <summary>
    /// Shared by all pieces: another read, by any piece, refills the list, so don't read it inside
    /// a loop over it.
    /// </summary>
    List<Renderer> Renderers
    {
        get
        {
            renderers.Clear();
            Object.GetAllBelow(renderers, inactive: true);
            return renderers;
        }
    }

    public void SetChildrenSortingLayer(DrawLayer layer)
    {
        foreach (var renderer in Renderers)
            renderer.SortingLayer = layer;
    }

    /// <summary>
    /// Levels out differences between the renderers, while AddChildrenSortingOrder keeps them.
    /// </summary>
    public void SetChildrenSortingOrder(int order)
    {
        foreach (var renderer in Renderers)
            renderer.Order = order;
    }

    public void AddChildrenSortingOrder(int n)
    {
        foreach (var renderer in Renderers)
            renderer.Order += n;
    }

    public void SubChildrenSortingOrder(int n) => AddChildrenSortingOrder(-n);

    public void PlaceToForeground(int order)
    {
        foreach (var renderer in Renderers)
        {
            renderer.SortingLayer = "Foreground";
            renderer.Order = order;
        }
    }
}
