/*
 * SetDone swaps the question for the done picture and remembers the last state, so repeating a
 * value does nothing; the other methods play clips or shift drawing order.
 */
namespace Lirra.Game;

/// <summary>Sticks in a secret that was found; a question until its level is won.</summary>
public sealed class SecretPin : Component
{
    public ClipPlayer pinAnimation = null!;
    public ParticleView? effect;
    public SpriteView question = null!, done = null!;

    bool? isDone;

    public void SetDone(bool value)
    {
        if (isDone == value)
            return;
        done.Object.IsActive = value;
        // False here means true was passed after an open state; a first call, from null, sets the
        // question directly without a clip.
        if (isDone == false)
            pinAnimation.Play("PinDone");
        else
            question.Object.IsActive = !value;
        isDone = value;
    }

    public void Pump() => pinAnimation.Play("Pump");

    public void ShowAnimation()
    {
        pinAnimation.Play("ShowSecretPin");
        effect?.Play();
    }

    public void AddSortingOrder(int order)
    {
        question.Order += order;
        done.Order += order;
    }
}
