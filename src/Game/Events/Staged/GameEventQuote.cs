/*
 * Shows a random line from the pool that fits what happened in an event: a tap, a finished stage,
 * the start or the end. The On methods filter a pool and hand it to ShowRandom, which draws one
 * and passes it to ShowMessage. That restarts MessageRoutine, so one routine at a time drives the
 * bubble and IsBusy.
 */
using System.Globalization;

namespace Lirra.Game;

/// <summary>A speech bubble of somebody in an event's window.</summary>
public sealed class GameEventQuote : Component
{
    public sealed class QuoteSettings
    {
        /// <summary>Number of the stage that it belongs to; empty for any.</summary>
        public string parameter = "";

        public LocalizedString quote;

        /// <summary>
        /// An empty or non-numeric parameter fails to parse and matches no stage, so
        /// OnStageComplete tests for the empty one itself.
        /// </summary>
        public bool IsFor(int stageIdx) => int.TryParse(parameter, CultureInfo.InvariantCulture, out var stage) && stage == stageIdx;
    }

    public ClipPlayer bubble = null!;
    public Label bubbleText = null!;

    [Authored] string _bubbleHideAnim = "QuoteBubbleHide", _bubbleShowAnim = "QuoteBubbleShow";

    public List<LocalizedString> eventStartedPool = [], eventCompletePool = [];
    public List<QuoteSettings> tappedPool = [], stageCompletePool = [];

    static readonly Wait waitForQuote = Wait.Seconds(3);

    /// <summary>Something is being said.</summary>
    public bool IsBusy { get; private set; }

    protected override void OnCreate() => bubble.Object.IsActive = false;

    protected override void OnDisable()
    {
        // A message that was cut off would leave the flag set. The bubble may be gone already,
        // hence OrNone.
        IsBusy = false;
        bubble.OrNone()?.Object.IsActive = false;
    }

    public void OnTapped(int stageIdx) => ShowRandom([.. tappedPool.Where(one => one.IsFor(stageIdx)).Select(one => one.quote)]);

    public void OnStageComplete(int stageIdx)
        => ShowRandom([.. stageCompletePool.Where(one => one.parameter == "" || one.IsFor(stageIdx)).Select(one => one.quote)]);

    public void OnEventStarted() => ShowRandom(eventStartedPool);
    public void OnEventComplete() => ShowRandom(eventCompletePool);

    void ShowRandom(List<LocalizedString> quotes)
    {
        // With no fitting line nothing happens, and a message already on show goes on.
        if (quotes.Count > 0)
            ShowMessage(quotes[Dice.Range(0, quotes.Count)].GetLocalizedString());
    }

    public void ShowMessage(string text)
    {
        bubble.Object.IsActive = true;
        StopRoutines();                                         // the words before are over
        StartRoutine(MessageRoutine(text));
    }

    IEnumerator MessageRoutine(string text)
    {
        IsBusy = true;
        bubble.Play(_bubbleShowAnim);
        bubbleText.Text = text;
        while (bubble.IsPlaying)
            yield return null;
        yield return waitForQuote;
        bubble.Play(_bubbleHideAnim);
        // Cleared as the hiding starts, not when it ends.
        IsBusy = false;
    }
}
