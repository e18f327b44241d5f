namespace Lirra.Game;

/// <summary>Lets an image of a window fall into flakes; a clip drives how far.</summary>
public sealed class DissolveAnimator : Component
{
    static readonly int _ThresholdId = MaterialValues.Id("_Threshold");

    public Image? targetSprite;

    /// <summary>0 whole, 1 gone.</summary>
    [Range(0f, 1f)] public float _dissolveStrength = 1;

    protected override void Step()
    {
        if (targetSprite.Exists())
            targetSprite.OwnMaterial.SetFloat(_ThresholdId, _dissolveStrength);
    }
}
