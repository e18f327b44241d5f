namespace Lirra.Game;

static class OfferTitle
{
    /// <summary>Lets the letters move when the window has nearly come.</summary>
    public static IEnumerator AnimateAfter(this Label title, float seconds)
    {
        yield return Wait.Seconds(seconds);
        title.PlayAnimation();
    }
}
