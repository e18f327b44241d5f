/*
 * Shows one pig: a Spine skeleton with a number plate and a gold counter. Animate finds the entry
 * for a type in pigAnimations and plays a random clip of it, once or in an endless routine.
 * Setting a number or an amount changes only the text; whether it is seen is up to the Enable and
 * Disable methods.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>One of the pigs in a window.</summary>
public sealed class PiggyBankUI : Component
{
    public enum AnimationType { None = 0, CurrentPig = 1, NextPig = 2, CollectingCoins = 3, Idle = 4, Explode = 5 }

    public sealed class PigAnimation
    {
        public AnimationType animationType;

        /// <summary>One after the other, without an end.</summary>
        public bool loop;

        /// <summary>One of them is chosen at random.</summary>
        public List<string> animations = [];
    }

    public SkeletonGraphic skeletonGraphic = null!;
    public GameObject numberPlate = null!, goldCounter = null!;
    public Label numberText = null!;
    public ClipPlayer? counterAnim;
    [AnimationsList(nameof(counterAnim))] public string counterShowAnim = "";

    /// <summary>Of its shards.</summary>
    public Color china = Color.White;

    public List<PigAnimation> pigAnimations = [];

    Label? _goldCountText;

    public void Animate(AnimationType type)
    {
        // Comes before the lookup, so a type without an entry or without clips still ends a
        // running loop, but starts nothing.
        StopRoutines();
        if (pigAnimations.Find(one => one.animationType == type) is not { animations.Count: > 0 } found)
            return;
        if (found.loop)
            StartRoutine(LoopRoutine(found.animations));
        else
            Play(found.animations);
    }

    string Play(List<string> animations)
    {
        var animation = animations[Dice.Range(0, animations.Count)];
        SpineUtils.Play(skeletonGraphic, animation, isLoop: false);
        return animation;
    }

    IEnumerator LoopRoutine(List<string> animations)
    {
        while (true)
        {
            // Drawn anew each round, so the same clip may come twice in a row.
            var animation = Play(animations);
            // Waits a frame before it asks, so a clip that isn't playing can't keep the outer loop
            // spinning within one frame.
            do
                yield return null;
            while (SpineUtils.IsPlaying(skeletonGraphic, animation));
        }
    }

    /// <summary>
    /// Finds the label also while the counter is switched off, so the amount can be set before
    /// EnableGoldCounter.
    /// </summary>
    public void SetGoldCounter(long gold) => (_goldCountText ??= goldCounter.GetBelow<Label>(inactive: true)!).Text = gold.ToString(CultureInfo.InvariantCulture);
    public void SetPigNumber(int number) => numberText.Text = number.ToString(CultureInfo.InvariantCulture);
    /// <summary>
    /// Multiplies the scale it has now, so calls add up: 0.5 twice gives a quarter of the size.
    /// </summary>
    public void SetSizeCoefficient(float size) => Object.LocalScale *= size;

    public void EnableGoldCounter(bool withAnimation)
    {
        goldCounter.IsActive = true;
        if (withAnimation)
            counterAnim?.Play(counterShowAnim);
    }

    public void DisableGoldCounter() => goldCounter.IsActive = false;
    public void EnablePigNumber() => numberPlate.IsActive = true;
    public void DisablePigNumber() => numberPlate.IsActive = false;
}
