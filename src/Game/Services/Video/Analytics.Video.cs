using System.Collections.Concurrent;

namespace Lirra.Game;

// Videos for which the player gets something.
public sealed partial class Analytics
{
    /// <summary>Seconds. After that a video counts as closed, whatever its service says.</summary>
    const float LongestVideo = 300;

    /// <summary>Seconds until the next try after a video that could not be had; each one more takes twice as long.</summary>
    const float FirstRetry = 5, LastRetry = 300;

    public sealed class VideoEvent : News<bool>;

    /// <summary>Null for none: then nothing is offered for videos.</summary>
    public static VideoService? Videos { get; set; } = new PracticeVideos();

    /// <summary>Whether there is one now.</summary>
    public readonly VideoEvent onVideoAvailable = new();

    public readonly Signal onVideoStarted = new();

    /// <summary>Whether the player has earned something.</summary>
    public readonly VideoEvent onVideoShowed = new();

    /// <summary>The service may speak on any thread; the game hears it between its frames.</summary>
    readonly ConcurrentQueue<Action> videoNews = [];

    bool _isShowing, _isAdsShowed, _musicMute, _soundsMute;
    float shownFor, retry = FirstRetry;
    Action<bool>? whoAsked;

    void InitializeVideo()
    {
        if (Videos is not { } videos)
            return;
        videos.Loaded = isThere => videoNews.Enqueue(() => OnVideoLoaded(isThere));
        videos.Opened = () => videoNews.Enqueue(OnVideoOpened);
        videos.Earned = () => videoNews.Enqueue(() => _isAdsShowed = true);
        videos.Closed = () => videoNews.Enqueue(OnVideoClosed);
        StartCoroutine(HearVideoNews());
        videos.Load();
    }

    IEnumerator HearVideoNews()
    {
        while (true)
        {
            while (videoNews.TryDequeue(out var news))
                news();
            if (_isShowing && (shownFor += Clock.UnscaledDelta) > LongestVideo)
                OnVideoClosed();
            yield return null;
        }
    }

    public bool IsVideoAvailable() => !_isShowing && Videos is { IsLoaded: true };

    /// <param name="closed">called when the game is back, with whether the player has earned something</param>
    /// <returns>false when there is none, or one is running</returns>
    public bool ShowRewardedVideo(Action<bool>? closed = null)
    {
        if (!IsVideoAvailable())
            return false;
        (_isShowing, _isAdsShowed, shownFor, whoAsked) = (true, false, 0, closed);
        if (AudioAssistant.main is { } audio)
        {
            (_musicMute, _soundsMute) = (audio.IsMusicMuted(), audio.IsSoundMuted());
            audio.MuteMusic(true);
            audio.MuteSound(true);
        }
        Videos!.Show();
        return true;
    }

    void OnVideoLoaded(bool isThere)
    {
        if (isThere)
            retry = FirstRetry;
        else
        {
            StartCoroutine(LoadLater(retry));
            retry = Math.Min(retry * 2, LastRetry);
        }
        onVideoAvailable.Invoke(isThere);
    }

    static IEnumerator LoadLater(float seconds)
    {
        yield return Wait.Seconds(seconds);
        Videos?.Load();
    }

    void OnVideoOpened()
    {
        _isAdsShowed = false;
        onVideoStarted.Invoke();
    }

    void OnVideoClosed()
    {
        if (!_isShowing)
            return;
        _isShowing = false;
        AudioAssistant.main?.MuteMusic(_musicMute);
        AudioAssistant.main?.MuteSound(_soundsMute);
        var asker = whoAsked;
        whoAsked = null;
        Videos?.Load();
        asker?.Invoke(_isAdsShowed);
        onVideoShowed.Invoke(_isAdsShowed);
    }
}
