/*
 * Runs coffee foam, whose level is 0 when thin and 1 when thick, and falls below 0 when it is
 * cleared. Crush notes the move in lastCrush; AfterSwap compares that with the finished move and,
 * if no coffee was hit, thickens one foam and lets one spread. The face is driven by FaceRoutine,
 * which UpdateSpineAnimation starts or asks to end through _hideSpine whenever the level changes.
 */
namespace Lirra.Game;

/// <summary>Foam that also thickens: then a face sleeps in it, and it takes a hit more.</summary>
public sealed class Coffee : IFoam, IIncrementTargetTotalCount
{
    /// <summary>Animations of one face.</summary>
    public sealed class AnimationGroup
    {
        public string idle = "", motion = "", show = "", hide = "";
    }

    /// <summary>
    /// The last move in which coffee was hit, or that it has answered.
    /// </summary>
    static int lastCrush;

    /// <summary>The faces take turns over the whole game.</summary>
    static int _animationIdx;

    public SpineSpriteController? spineController;
    public AnimationGroup[] animations = [];

    bool _hideSpine;

    public static void ResetStaticVars() => lastCrush = SessionAssistant.main.swapEvent;

    /// <summary>Thickens in one place and grows in another, if the move has hit none.</summary>
    public static void AfterSwap(int swapEvent)
    {
        // A hit in move 7 makes AfterSwap(7) return here; if move 8 hits none, AfterSwap(8) goes
        // on.
        if (lastCrush >= swapEvent)
            return;
        // Set before looking for room, so a move is answered once even if nothing can grow.
        lastCrush = swapEvent;
        // Also false without a current field, which FindSources relies on.
        if (!IsOnField(ObjectTypeOnField.Coffee, ObjectTypeOnField.CoffeeGenerator))
            return;
        var sources = FindSources<Coffee>(swapEvent);
        if (sources.Count == 0)
            return;
        // Pots can spread but never thicken.
        var thin = sources.FindAll(static foam => !foam.generator && foam.level == 0);
        if (thin.Count > 0)
        {
            AudioAssistant.main.Shot("CoffeeCocoaGrow");
            thin[Dice.Range(0, thin.Count)].LevelUp();
        }
        // The new foam isn't among the sources, so it can't thicken in the move that brought it.
        if (Grow("Coffee", swapEvent, sources) is Coffee grown)
            grown.IncTotalCount(true);
    }

    public override void Initialize()
    {
        base.Initialize();
        // Must come before the update, which starts a face only if none is visible.
        spineController.OrNone()?.SetVisible(false);
        if (!generator)
            UpdateSpineAnimation();
    }

    public void LevelUp()
    {
        level++;
        UpdateSpineAnimation();
    }

    public override void Crush(int solutionId)
    {
        if (!PrepareCrushing(solutionId))
            return;
        // Noted before the pot is sorted out: hitting a pot changes nothing on it, but still holds
        // back the growth of this move.
        lastCrush = SessionAssistant.main.swapEvent;
        if (generator)
            return;
        // Thick foam goes from 1 to 0 and stays; thin foam goes to -1 and is cleared.
        level--;
        AudioAssistant.main.Shot("CoffeeCocoaCrush");
        if (level < 0)
        {
            Clear();
            return;
        }
        UpdateSpineAnimation();
        SpawnEffect(crush_effect);
    }

    /// <summary>The face comes and goes with the second level.</summary>
    public void UpdateSpineAnimation()
    {
        if (!spineController.Exists())
            return;
        // A visible face still has its routine running, so only the flag is changed; a second
        // routine would fight over the same animation.
        if (level < 1)
            _hideSpine = true;
        else if (!spineController.IsVisible())
            StartRoutine(FaceRoutine());
        else
            _hideSpine = false;
    }

    IEnumerator FaceRoutine()
    {
        _hideSpine = false;
        var face = spineController!;
        face.SetVisible(true);
        // The shared index wraps round: with three groups the faces are 0, 1, 2, 0.
        var group = animations[_animationIdx++ % animations.Length];
        yield return Once(group.show);
        while (!_hideSpine)
        {
            face.PlayAnimation(group.idle, true, randomFrameStart: true);
            // Rests for 3 to 7 seconds before the next motion, but gives up as soon as the face is
            // to go.
            for (var left = 3 + 4 * Dice.Value; left > 0 && !_hideSpine; left -= Clock.Delta)
                yield return null;
            if (_hideSpine)
                break;
            face.PlayAnimation(group.motion, false);
            while (face.IsPlaying() && !_hideSpine)
                yield return null;
        }
        yield return Once(group.hide);
        face.SetVisible(false);
        if (!_hideSpine)                // it has thickened again meanwhile
            StartRoutine(FaceRoutine());

        IEnumerator Once(string name)
        {
            face.PlayAnimation(name, false);
            while (face.IsPlaying())
                yield return null;
        }
    }

    public void IncTotalCount(bool fireEvent)
    {
        if (generator)
            return;
        Targets.main.CountGrown(FieldTarget.Coffee, fireEvent);
        Targets.main.CountGrown(FieldTarget.CocoaAndCoffee, fireEvent);
    }
}
