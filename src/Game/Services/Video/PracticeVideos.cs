/*
 * Plays a countdown in place of a video and reports it through the delegates of VideoService. Show
 * copies the prefab and calls Begin, which sends Opened; Run sends Earned when the time is up, and
 * OnDestroy sends Closed on either way out.
 */
namespace Lirra.Game;

/// <summary>Stands in for advertisements: Kip and Trill watch television.</summary>
public sealed class PracticeVideos : VideoService
{
    public override bool IsLoaded => true;

    public override void Load() => Loaded(true);

    public override void Show() => Assets.Copy<PracticeVideo>("PracticeVideo", ServiceAssistant.main.uiOverlayCanvas.Object).Begin(this);
}

/// <summary>The programme of <see cref="PracticeVideos"/>. Who closes it early gets nothing.</summary>
public sealed class PracticeVideo : Component
{
    public float seconds = 6;
    public Label? countdown;

    VideoService? service;

    public void Begin(VideoService teller)
    {
        service = teller;
        teller.Opened();
        StartRoutine(Run(teller));
    }

    IEnumerator Run(VideoService teller)
    {
        for (var left = seconds; left > 0; left -= Clock.Delta)
        {
            // Rounded up, so 5.2 seconds left reads 6 and the last second reads 1.
            countdown?.Text = MathF.Ceiling(left).ToString("0");
            yield return null;
        }
        // Must come before Closed, whose handler in Analytics reads whether something was earned.
        teller.Earned();
        Close();
    }

    public void Close() => Object.Destroy();

    protected override void OnDestroy() => service?.Closed();
}
