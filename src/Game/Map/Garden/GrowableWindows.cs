namespace Lirra.Game;

/// <summary>The stage on which a flower opens. There is no way past it but to admire it.</summary>
public sealed class GrowableCompletePopup : Component
{
    public GameObject skipButton = null!;

    /// <summary>Where the flower stands, and how large.</summary>
    public GameObject place = null!;

    public Action onClickListener = static () => { };

    protected override void OnEnable() => skipButton.IsActive = false;

    public void ShowSkipButton() => skipButton.IsActive = true;

    public void OnButtonClick() => onClickListener();
}

/// <summary>How a garden happens, in three pictures.</summary>
public sealed class GrowableInfoPopup : Component
{
    /// <summary>Seconds from one part to the next.</summary>
    const float Pace = 0.15f;

    public ClipPlayer[] arrows = [], icons = [];

    public static void Show() => UIAssistant.main.ShowPage(PageType.GrowableInfoPopup);

    protected override void OnEnable()
    {
        FadeOutFrame.ResetShowPreviousPageFlag();
        foreach (var part in arrows.Concat(icons))
            part.Play("ComponentHideImmediate");
        StartRoutine(AppearRoutine());
    }

    IEnumerator AppearRoutine()
    {
        for (var i = 0; i < icons.Length; i++)
        {
            icons[i].Play("PumpShow");
            yield return Wait.Seconds(Pace);
            if (i >= arrows.Length)
                break;
            arrows[i].Play("ShowArrow");
            yield return Wait.Seconds(Pace);
        }
    }

    public void Hide() => UIAssistant.main.ShowPreviousPage();
}
