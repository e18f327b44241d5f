using System.Globalization;

namespace Lirra.Game;

/// <summary>The level screen's balance of a duel: a trough in which both sides' jam meets, and whose turn it is.</summary>
public sealed class DuelTargetPanel : Component
{
    /// <summary>Seconds in which the border between the two jams goes where it belongs.</summary>
    const float FlowTime = .4f;

    /// <summary>The player's jam. It begins at the left end of the trough.</summary>
    public Image progressBar = null!;

    /// <summary>How long the player's jam is when there is none, and when it fills the trough: the heads cover both ends.</summary>
    public float shortest = 110, longest = 410;

    /// <summary>Everything that is to be seen: only duels have it.</summary>
    public GameObject body = null!;

    public Label playerCount = null!, opponentCount = null!;
    public ClipPlayer player = null!, opponent = null!;

    int _jamAcount, _jamBcount;
    float shown = -1;
    bool? isPlayerLit;

    /// <summary>The player's share of what decides the duel, 0 to 1.</summary>
    public float FillAmount { get; private set; } = .5f;

    protected override void OnEnable()
    {
        body.IsActive = LevelProfileUtils.Current?.HasTarget(FieldTarget.Duel) == true;
        if (!body.IsActive)
            return;
        (_jamAcount, _jamBcount) = (AiAssistant.main.jamAcount, AiAssistant.main.jamBcount);
        shown = -1;
        isPlayerLit = null;
        Refresh();
        UIWords.main.AttachListener(UIWords.Keys.JamACount, OnJamACount);
        UIWords.main.AttachListener(UIWords.Keys.JamBCount, OnJamBCount);
    }

    protected override void OnDisable()
    {
        UIWords.main.DetachListener(UIWords.Keys.JamACount, OnJamACount);
        UIWords.main.DetachListener(UIWords.Keys.JamBCount, OnJamBCount);
    }

    public void OnJamACount(string value)
    {
        _jamAcount = int.Parse(value, CultureInfo.InvariantCulture);
        Refresh();
    }

    public void OnJamBCount(string value)
    {
        _jamBcount = int.Parse(value, CultureInfo.InvariantCulture);
        Refresh();
    }

    public void Refresh()
    {
        if (LevelProfileUtils.Current is not { } level)
            return;
        var (left, opponentsLeft) = (level.duelWinJamsCount - _jamAcount, level.duelWinJamsCount - _jamBcount);
        FillAmount = left + opponentsLeft == 0 ? .5f : Math.Clamp((float)opponentsLeft / (left + opponentsLeft), 0, 1);
        playerCount.Text = _jamAcount.ToString(CultureInfo.InvariantCulture);
        opponentCount.Text = _jamBcount.ToString(CultureInfo.InvariantCulture);
    }

    protected override void Step()
    {
        if (!body.IsActive)
            return;
        shown = shown < 0 ? FillAmount : shown + (FillAmount - shown) * MathF.Min(1, Clock.Delta / FlowTime * 3);
        var box = progressBar.Object.Box!;
        box.SizeDelta = box.SizeDelta with { X = float.Lerp(shortest, longest, shown) };
        if (isPlayerLit == Duel.IsPlayerShown)
            return;
        if (isPlayerLit != null)
            AudioAssistant.main.Shot(Duel.IsPlayerShown ? "TurnBegins" : "TurnEnds");
        isPlayerLit = Duel.IsPlayerShown;
        Light(player, isPlayerLit == true);
        Light(opponent, isPlayerLit == false);
    }

    /// <summary>Whose turn it is steps forward, with a light behind the head.</summary>
    static void Light(ClipPlayer head, bool isOnTurn)
    {
        head.Object.Child("Glow")!.IsActive = isOnTurn;
        head.Play(isOnTurn ? "TurnBegins" : "TurnEnds");
    }
}
