namespace Lirra.Game;

// The bar below the gifts: a mark for each stage, and how much of it has been won.
public sealed partial class RabbitDressUpPopup
{
    public Slider progressBar = null!;
    public GameObject stageMarkerPrefab = null!;

    /// <summary>Holds the marks.</summary>
    public LineLayout scaleGroup = null!;

    /// <summary>What is seen of the bar, and its two widths: while the mirror is closed, the bar goes on out of sight.</summary>
    public Box sliderBg = null!;

    public float smallSize, fullSize;

    /// <summary>Seconds to fill the bar.</summary>
    public float updateTime = 0.7f;

    public ClipPlayer sliderAnimation = null!;
    [AnimationsList(nameof(sliderAnimation))] public string sliderHideAnimation = "", sliderShowAnimation = "", sliderIncreaseAnimation = "";

    /// <summary>Where it starts filling.</summary>
    [Range(0f, 1f)] public float minValue = 0.05f;

    StageMarker[] _markers = [];

    void MakeScale()
    {
        _markers = new StageMarker[_event.StageCount];
        var sum = 0;
        for (var i = 0; i < _markers.Length; i++)
        {
            _markers[i] = stageMarkerPrefab.Copy(scaleGroup.Object).Get<StageMarker>()!;
            _markers[i].Object.MoveToBack();                    // the layout begins with the last child
            _markers[i].SetText((sum += _event.GetStageInfo(i).stageDuration).ToString());
        }
    }

    /// <param name="opened">0 while only the first gifts are shown, 1 for all</param>
    void SetScale(float opened)
    {
        var width = float.Lerp(fullSize, smallSize, opened);
        progressBar.Object.Box!.SetSize(0, width);
        sliderBg.SizeDelta = sliderBg.SizeDelta with { X = smallSize - width };
    }

    IEnumerator ProgressRoutine(float delay)
    {
        var stage = Stage;
        progressBar.Maximum = _event.StageCount;
        progressBar.Share = 0;
        SetScale(stage.stageIdx < transitionStage ? 0 : 1);
        sliderAnimation.Play(sliderHideAnimation);
        foreach (var marker in _markers)
        {
            marker.HideCheck();
            marker.HideText(animated: false);
        }
        yield return Wait.Seconds(delay);
        sliderAnimation.Play(sliderShowAnimation);
        for (var i = 0; i < _markers.Length && (stage.stageIdx >= transitionStage || i < transitionStage); i++)
            if (i < stage.stageIdx || i == stage.stageIdx && stage.currentProgress == stage.stageDuration)
                _markers[i].ShowCheck(animated: true, i * 0.1f);
            else
                _markers[i].ShowText(animated: true, i * 0.1f);
        yield return FillRoutine(stage);
    }

    IEnumerator FillRoutine(GameEventBase.StageInfo stage)
    {
        progressBar.Share = minValue;
        var target = (Math.Max(stage.stageIdx, 0) + stage.ClampedProgress / (stage.stageDuration + float.Epsilon)) / _event.StageCount;
        if (stage.stageDuration == 0)
            target = 0;
        while (progressBar.Share < target)
        {
            progressBar.Share = MathF.Min(target, progressBar.Share + target / updateTime * Clock.Delta);
            yield return null;
        }
    }

    /// <summary>The bar draws together, and the marks of the last stages come into sight.</summary>
    IEnumerator WidenScale()
    {
        sliderAnimation.Play(sliderIncreaseAnimation);
        var delay = 0f;
        for (var i = Stage.stageIdx + 1; i < _markers.Length; i++)
            _markers[i].ShowText(animated: true, delay += 0.1f);
        for (var t = 0f; t < 1; t += Clock.Delta / 0.4f)
        {
            SetScale(EasingFunctions.easeOutCubic(t));
            yield return null;
        }
        SetScale(1);
    }
}
