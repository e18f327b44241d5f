/*
 * Plays each animation on the rabbit and on his reflection together, and watches only the rabbit
 * to know when it is over. IdleRoutine fills the time with random idles as long as IsBusy is
 * false. Taps, speech, joy and stage greetings run through AnimationRoutine, which raises the
 * flag, plays once, lowers it and calls back. A finished stage first plays the change of clothes,
 * in which an event of the animation swaps the skin, and then a greeting.
 */
namespace Lirra.Game;

/// <summary>Ruffo and his reflection: both always do the same.</summary>
public sealed class RabbitAnimations : Component
{
    public sealed class AnimationSettings
    {
        /// <summary>
        /// Counted from 0. Several entries may name the same stage; OnStageComplete joins their
        /// animations.
        /// </summary>
        public int stageIdx;
        public string[] animations = [];
    }

    const string s_skinNamingPattern = "mirror_lvl_{0}", s_changeSkinEvent = "change_skin";

    public SkeletonGraphic rabbit = null!, reflection = null!;

    /// <summary>How he greets the outfit of each stage.</summary>
    public List<AnimationSettings> stageCompleteAnimations = [];

    /// <summary>One of them is chosen at random.</summary>
    public string[] idleAnimations = [], tapAnimations = [], speakAnimations = [], joyAnimations = [];

    public string changeSkinAnimation = "";

    /// <summary>Lets the reflection appear after so many seconds.</summary>
    public ClipPlayer? reflectionAnimation;

    public float initialAnimDelay = 1;
    public string fadeInAnim = "", hideImmediateAnim = "";
    /// <summary>
    /// Counted from 0, so 4 is the fifth stage. This one skips the change of clothes.
    /// </summary>
    public int lastStageIdx = 4;

    /// <summary>He does something that must not be interrupted.</summary>
    public bool IsBusy { get; private set; }

    protected override void OnEnable() => PlayIdles();
    /// <summary>
    /// A routine stopped halfway can't lower the flag itself, and the next IdleRoutine would wait
    /// on it.
    /// </summary>
    protected override void OnDisable() => IsBusy = false;

    public void PlayIdles() => StartRoutine(IdleRoutine());

    public void SetSkin(int skinId)
    {
        var skin = string.Format(s_skinNamingPattern, skinId);
        // Only the rabbit is asked, because both skins are set together here.
        if (rabbit.Skin == skin)
            return;
        SpineUtils.SetSkin(rabbit, skin);
        SpineUtils.SetSkin(reflection, skin);
    }

    /// <summary>
    /// Jumps to the end of the fade, for a window that opens without the initial animation or whose
    /// fade was cut short.
    /// </summary>
    public void ShowReflection() => reflectionAnimation?.Sample(fadeInAnim, reflectionAnimation.Length(fadeInAnim));

    public void PlayInitialAnimation() => StartRoutine(InitialRoutine());

    IEnumerator InitialRoutine()
    {
        reflectionAnimation?.Play(hideImmediateAnim);
        yield return Wait.Seconds(initialAnimDelay);
        reflectionAnimation?.Play(fadeInAnim);
    }

    public void PlayJoyAnimation(Action? callback) => PlayOneOf(joyAnimations, callback);
    public void PlayTapAnimation(Action? callback) => PlayOneOf(tapAnimations, callback);
    public void PlaySpeakAnimation(Action? callback) => PlayOneOf(speakAnimations, callback);

    void PlayOneOf(string[] animations, Action? callback)
    {
        // With nothing to choose from, no routine starts and the callback isn't called.
        if (animations.Length > 0)
            StartRoutine(AnimationRoutine(animations[Dice.Range(0, animations.Length)], callback));
    }

    /// <summary>He puts on the outfit that the stage has brought.</summary>
    public void OnStageComplete(int stageIdx, Action? callback)
    {
        var animations = stageCompleteAnimations.Where(one => one.stageIdx == stageIdx).SelectMany(one => one.animations).ToArray();
        if (stageIdx != lastStageIdx)
            StartRoutine(StageCompleteRoutine(stageIdx, animations, callback));
        else if (animations.Length > 0)
        {
            // The skin is set directly, since no change animation runs to bring its event: with a
            // lastStageIdx of 4 it is mirror_lvl_5.
            SetSkin(lastStageIdx + 1);
            PlayOneOf(animations, callback);
        }
    }

    IEnumerator StageCompleteRoutine(int stageIdx, string[] animations, Action? callback)
    {
        // Raised before the change starts: the idle under way stops waiting once its animation is
        // replaced, then finds the flag and holds still.
        IsBusy = true;
        SpineUtils.Play(reflection, changeSkinAnimation, isLoop: false);
        SpineUtils.Play(rabbit, changeSkinAnimation, isLoop: false, e =>
        {
            // The skin changes at the moment the animation marks, not at its start. Only the
            // rabbit's playing has this handler, and SetSkin dresses the reflection too. After
            // stage 0 he wears mirror_lvl_1.
            if (e.e?.Name != s_changeSkinEvent)
                return;
            SetSkin(stageIdx + 1);
            AudioAssistant.main.Shot("DressChange");
        });
        while (SpineUtils.IsPlaying(rabbit, changeSkinAnimation))
            yield return null;
        // With no greeting the flag must be lowered here; otherwise AnimationRoutine does it, and
        // calls back.
        if (animations.Length == 0)
            IsBusy = false;
        else
            yield return AnimationRoutine(animations[Dice.Range(0, animations.Length)], callback);
    }

    IEnumerator AnimationRoutine(string animation, Action? callback)
    {
        IsBusy = true;
        yield return PlayOnce(animation);
        // Lowered before the callback, which may start another animation, as the popup does with
        // joy; lowering it afterwards would clear the flag of the new one.
        IsBusy = false;
        callback?.Invoke();
    }

    IEnumerator PlayOnce(string animation)
    {
        SpineUtils.Play(rabbit, animation, isLoop: false);
        SpineUtils.Play(reflection, animation, isLoop: false);
        // Also ends when something else has taken the rabbit's track, so an interrupted idle
        // doesn't hang.
        while (SpineUtils.IsPlaying(rabbit, animation))
            yield return null;
    }

    IEnumerator IdleRoutine()
    {
        // One idle after another, chosen anew each time; a busy rabbit is looked at again every
        // frame.
        while (idleAnimations.Length > 0)
            if (IsBusy)
                yield return null;
            else
                yield return PlayOnce(idleAnimations[Dice.Range(0, idleAnimations.Length)]);
    }
}
