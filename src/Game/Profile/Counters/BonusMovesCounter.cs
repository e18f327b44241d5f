namespace Lirra.Game;

/// <summary>Extra moves that wait for the next level; there is nothing to see while there are none.</summary>
public sealed class BonusMovesCounter : ItemCounterBase
{
    const string _id = UserProfile.BonusMovesData.INV_ID;

    public FadeGroup? canvasGroup;

    public override string GetID() => _id;
    public override long GetRealCount() => ProfileAssistant.main?.local_profile.BonusMoves.MovesCount ?? 0;

    protected override void OnEnable()
    {
        ResetDiff();
        SubtractDiff(DropTarget.HeldBackFrom(this));            // shows the count, too
    }

    public override void Refresh()
    {
        base.Refresh();
        _count.Value = GetRealCount();
        var shown = GetModifiedCount();
        canvasGroup?.Alpha = shown != 0 ? 1 : 0;
        _label?.Text = $"+ {shown}";
    }
}
