/*
 * Swaps the picture of the SpriteView beside it for a set time: Show starts a routine that puts
 * the other picture in, waits, and restores the one remembered at creation.
 */
namespace Lirra.Game;

/// <summary>Shows another picture for a moment, awake instead of asleep.</summary>
public sealed class Startled : Component
{
    public Sprite picture = null!;
    public float seconds = 1.6f;

    SpriteView view = null!;
    Sprite? usual;
    Routine? moment;

    protected override void OnCreate()
    {
        view = Get<SpriteView>()!;
        usual = view.Sprite;
    }

    protected override void OnDisable() => view.Sprite = usual;

    public void Show()
    {
        // A repeated call begins the full time anew; left running, the older routine would end the
        // picture early.
        moment?.Stop();
        moment = StartRoutine(Moment());
    }

    IEnumerator Moment()
    {
        view.Sprite = picture;
        yield return Wait.Seconds(seconds);
        view.Sprite = usual;
    }
}
