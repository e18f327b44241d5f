/*
 * Animates a hat generator by fading three icons and stretching the whole object. InitFromSettings
 * collects the icons, OnGenerate starts the shake, and the static ChangingSprites, once a caller
 * runs it, calls ChangeSprite on the visible hats in a loop. Show and Hide fade the hat and switch
 * isVisible, which holds off shaking and switching while the hat is away. The fades write the same
 * alphas, so their handles are kept to stop one when another takes over.
 */
using HatGeneratorPortion = Lirra.Game.GeneratorSettings.HatSettings.HatGeneratorPortion;

namespace Lirra.Game;

/// <summary>The hat that can be seen: it shows by turns a question mark and what it can release, and shakes with every piece.</summary>
public sealed class HatGeneratorView : ISlotElementView, ITouch
{
    const int maxStepsShake = 3;
    const float ShakeSpeed = 4, ShakeStep = 0.09f, SwitchSpeed = 4;

    public SpriteView hatIcon = null!, questionIcon = null!, itemIcon = null!;

    /// <summary>An icon for each kind.</summary>
    public HatSprite[] allItemSprites = [];

    readonly List<Sprite?> itemsSprites = [];
    readonly List<ParticleView> particles = [];
    Routine? showing, hiding, changing, shaking;
    /// <summary>
    /// True while the question mark is shown or fading in. It is flipped before the fade starts,
    /// since ChangeSpriteRoutine reads it to choose which icon appears.
    /// </summary>
    bool stateQuestion = true;
    int index, stepShake;

    /// <summary>
    /// False from the start of a hide until the next show has ended.
    /// </summary>
    public bool isVisible { get; private set; }

    public sealed class HatSprite
    {
        public HatGeneratorPortion portionType;
        public Sprite? sprite;
    }

    protected override void OnCreate()
    {
        Object.GetAllBelow(particles, inactive: true);
        isVisible = true;
    }

    public void InitFromSettings(GeneratorSettings.HatSettings settings)
    {
        foreach (var kind in settings.portions.GetTypes(true))
            itemsSprites.Add(FindSpriteForType(kind));
        if (itemsSprites.Count > 0)
            itemIcon.Sprite = itemsSprites[index];
    }

    /// <summary>
    /// Null when no entry has the kind; the list keeps that gap, and the item icon gets no sprite
    /// on its turn.
    /// </summary>
    Sprite? FindSpriteForType(HatGeneratorPortion type) => Array.Find(allItemSprites, item => item.portionType == type)?.sprite;

    /// <summary>A piece has just come out.</summary>
    public void OnGenerate()
    {
        if (!isVisible)
            return;
        foreach (var particle in particles)
            if (!particle.IsEmitting)
                particle.Play();
        stepShake = maxStepsShake;
        // A second Shake would take a half-stretched scale as its rest and leave the hat too tall,
        // so a running one only gets its count back.
        if (shaking is null or { HasEnded: true })
            shaking = StartRoutine(Shake());
    }

    /// <summary>Stretches and settles, less each time. Another piece meanwhile begins the count anew.</summary>
    IEnumerator Shake()
    {
        var rest = Object.LocalScale;
        // Undisturbed, it adds 0.27, 0.18 and 0.09 to the height. A piece that comes during the
        // last stretch sets the count to 3, the loop lowers it to 2, and two more stretches
        // follow.
        for (; stepShake >= 1; stepShake--)
        {
            yield return Stretch(rest, rest + new Vector3(0, ShakeStep * stepShake, 0));
            yield return Wait.Seconds(0.1f);
            yield return Stretch(Object.LocalScale, rest);
        }
        foreach (var particle in particles)
            particle.Stop();
    }

    IEnumerator Stretch(Vector3 from, Vector3 to)
    {
        for (var time = 0f; time < 1;)
        {
            time += Clock.Delta * ShakeSpeed;
            Object.LocalScale = Vector3.Lerp(from, to, MathF.Min(time, 1));
            yield return null;
        }
    }

    /// <summary>Lets all hats of the level change their icon from time to time.</summary>
    public static IEnumerator ChangingSprites()
    {
        yield return Wait.Seconds(1);
        // Collected once, after the first second, so hats made later don't take part; destroyed
        // ones are passed over below.
        List<HatGeneratorView> views = [];
        foreach (var field in Slot.fields)
            foreach (var slot in field.Values)
                if (slot.Exists() && slot.generator is HatSlotGenerator hat)
                    views.Add(hat.hatView);
        if (views.Count == 0)
            yield break;
        while (true)
        {
            yield return Wait.Seconds(2);
            foreach (var view in views)
                if (view.Exists() && view.isVisible)
                    view.ChangeSprite();
        }
    }

    public void ChangeSprite()
    {
        // A hat that releases only ordinary pieces keeps its question mark.
        if (hiding is { HasEnded: false } || itemsSprites.Count == 0)
            return;
        if (stateQuestion)
        {
            // Moves on before showing, so with three icons the order is 1, 2, 0.
            index = (index + 1) % itemsSprites.Count;
            itemIcon.Sprite = itemsSprites[index];
        }
        stateQuestion = !stateQuestion;
        changing = StartRoutine(ChangeSpriteRoutine());
    }

    IEnumerator ChangeSpriteRoutine()
    {
        var (shown, hidden) = stateQuestion ? (questionIcon, itemIcon) : (itemIcon, questionIcon);
        for (var time = 0f; time < 1; time += Clock.Delta * SwitchSpeed)
        {
            SetAlpha(shown, time);
            SetAlpha(hidden, 1 - time);
            yield return null;
        }
        // The loop leaves off with alphas short of their ends, so these are set here.
        SetAlpha(shown, 1);
        SetAlpha(hidden, 0);
    }

    static void SetAlpha(SpriteView icon, float alpha) => icon.Color = icon.Color.WithAlpha(alpha);

    public override void Show()
    {
        hiding?.Stop();
        showing = StartRoutine(ShowHideRoutine(true));
    }

    public override void Hide()
    {
        foreach (var particle in particles)
            particle.Stop(clear: true);
        showing?.Stop();
        changing?.Stop();
        hiding = StartRoutine(ShowHideRoutine(false));
    }

    IEnumerator ShowHideRoutine(bool show)
    {
        if (!show)
            isVisible = false;
        var end = show ? 1 : 0;
        // Starts from the present alphas, so a show that interrupts a hide goes on without a jump.
        var (hat, question, item) = (hatIcon.Color.A, questionIcon.Color.A, itemIcon.Color.A);
        for (var time = 0f; time < 1;)
        {
            time += Clock.Delta / showDuration;
            SetAlpha(hatIcon, float.Lerp(hat, end, MathF.Min(time, 1)));
            SetAlpha(questionIcon, float.Lerp(question, end, MathF.Min(time, 1)));
            // The item icon fades out either way, so the hat comes back with its question mark,
            // matching stateQuestion below.
            SetAlpha(itemIcon, float.Lerp(item, 0, MathF.Min(time, 1)));
            yield return null;
        }
        stateQuestion = true;
        if (show)
            isVisible = true;
    }

    public override void IgnoreMask()
    {
        SkipMasking.SkipObject(Object);
        foreach (var particle in particles)
            particle.MaskInteraction = MaskInteraction.None;
    }

    public void OnTouch() => AudioAssistant.main.Shot("HatGeneratorTouch");
}
