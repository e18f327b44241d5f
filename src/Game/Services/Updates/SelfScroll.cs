namespace Lirra.Game;

/// <summary>Moves a long text on by itself until the player takes it in hand.</summary>
public sealed class SelfScroll : Component, IPointerDown
{
    /// <summary>Units of the canvas a second.</summary>
    public float autoscrollSpeed = 20;

    /// <summary>Seconds before it begins.</summary>
    public float delay = 1.5f;

    ScrollView scroll = null!;
    Routine? moving;

    protected override void OnCreate() => scroll = Get<ScrollView>()!;

    protected override void OnEnable()
    {
        scroll.Position = Vector2.One;
        moving = StartRoutine(Move());
    }

    IEnumerator Move()
    {
        yield return Wait.Seconds(delay);
        while (scroll.Position.Y > 0)
        {
            scroll.Content!.AnchoredPosition += new Vector2(0, autoscrollSpeed * Clock.Delta);
            yield return null;
        }
    }

    public void OnPointerDown(PointerEvent pointer) => StopRoutine(moving);
}
