namespace Lirra.Game;

/// <summary>The level's targets on screen, into which collected things fly.</summary>
public sealed class ChipTargetBar : Component
{
    static ChipTargetBar? current;

    /// <summary>The bar that things fly to; null without one.</summary>
    public static ChipTargetBar? main => current.OrNone();

    protected override void OnEnable() => current = this;

    public ChipTargetItem? FindTargetBarItem(FieldTarget fieldTarget, string name) => throw new NotImplementedException();
    public void Reorder(GameObject obj, string layerName, int order) => throw new NotImplementedException();
    public void ResetFlyDelay() { }
    public void ChipToTargetBar(Chip chip, FieldTarget fieldTarget, bool randomize) => throw new NotImplementedException();
    public IEnumerator ChipToTargetBarRoutine(Chip chip, FieldTarget fieldTarget, bool randomize) => throw new NotImplementedException();
    public IEnumerator GameObjectToTargetBarRoutine(GameObject obj, FieldTarget fieldTarget, bool randomize) => throw new NotImplementedException();
}
