namespace Lirra.Game;

/// <summary>Tells about the mood, and shows how it rose in the last level.</summary>
public sealed class MoodPopup : Component
{
    /// <summary>From the first mood to the best.</summary>
    public Slider slider = null!;

    /// <summary>The flower; its skin "mood_3" is the third mood.</summary>
    public SkeletonGraphic? flower;

    MoodStageUI[] _stages = [];

    static Mood Mood => MechanicsAssistant.main.mood;

    protected override void OnCreate() => _stages = [.. Object.GetAllBelow<MoodStageUI>(inactive: true)];

    protected override void OnEnable()
    {
        StartRoutine(ProgressRoutine());
        Mood.ActivateTimer();
    }

    IEnumerator ProgressRoutine()
    {
        foreach (var stage in _stages)
            stage.ResetStage();
        var (from, to) = (Mood.PreviousLevel, Mood.Level);
        var isRising = to > 0 && from < to;
        ShowFlower(isRising ? from : to);
        for (var t = Clock.Delta; isRising; t += Clock.Delta)
        {
            slider.Value = float.Lerp(from, to, MathF.Min(t, 1)) - 1;
            if (t >= 1)
                break;
            yield return null;
        }
        slider.Value = Math.Max(to - 1, 0);
        ShowFlower(to);
        foreach (var stage in _stages)
            stage.UpdateStage();
    }

    void ShowFlower(int mood)
    {
        if (flower.Exists())
            SpineUtils.SetSkin(flower, $"mood_{mood}");
    }
}
