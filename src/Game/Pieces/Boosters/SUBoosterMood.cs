/*
 * Throws one special piece for each step of the player's mood, then lets the flower leave.
 * StartBooster replaces the base version, so nothing is taken from the bag or the inventory; it
 * waits for the tutorial and the board, then starts Throw. Step notes a press in _skip, which
 * Throw reads before each piece and while it waits for the flower's first clip to end.
 */
namespace Lirra.Game;

/// <summary>The flower of levels won in a row: throws a special piece for each petal. A press places the rest at once.</summary>
public sealed class SUBoosterMood : SUBoosterBase
{
    public SkeletonView moodAnimation = null!;

    /// <summary>One for each step of the mood.</summary>
    public SUBoosterBase[] boosters = [];

    bool _skip;
    int _mood;

    /// <returns>the flower, when the player's mood is up</returns>
    public static GameObject? GenerateIfNeed()
        => MechanicsAssistant.main.mood is { IsMoodActive: true, Level: > 0, moodPrefab: { } template } ? template.Copy() : null;

    protected override void OnCreate()
    {
        _mood = MechanicsAssistant.main.mood.Level;
        moodAnimation.Object.IsActive = false;
    }

    /// <summary>
    /// A press counts only while the flower is shown, and is then remembered.
    /// </summary>
    protected override void Step() => _skip |= moodAnimation.Object.IsActive && Pointer.WentDown;

    protected override IEnumerator StartBooster()
    {
        if (_mood < 1)
            yield break;
        yield return Utils.WaitFor(static () => !Tutorial.IsActive(), 0);
        var session = SessionAssistant.main;
        // Without autospawn nothing is held or thrown until SpawnBooster is called from elsewhere.
        if (autospawn)
            session.Hold(SessionAssistant.Holder.Booster);
        yield return Utils.WaitFor(session.CanIWait, 0);
        if (autospawn)
            SpawnBooster();
    }

    public override void SpawnBooster() => StartRoutine(Throw());

    IEnumerator Throw()
    {
        var session = SessionAssistant.main;
        session.Hold(SessionAssistant.Holder.Booster);
        session.bonusBoosterCreation = true;
        Object.Position = FieldArea.main.Object.Position with { Z = 0 };
        moodAnimation.Object.IsActive = true;
        var (isThrowing, isComplete) = (false, false);
        SpineUtils.Play(moodAnimation, "boost_appear", false, e =>
        {
            // The first event after Start opens the throwing, and Complete counts too, so a clip
            // without events of its own can't block it.
            isThrowing |= e.type != SpineEventType.Start;
            isComplete |= e.type == SpineEventType.Complete;
        });
        while (!isThrowing)
            yield return null;

        var activatedBoosters = 0;
        // A mood of 5 with 3 boosters throws 3.
        for (var i = 0; i < Math.Min(_mood, boosters.Length); i++)
        {
            var booster = boosters[i];
            // Also fixes targetPosition, which the missile reads below. A booster without a place
            // is passed over.
            if (!booster.PredefineTarget())
                continue;
            // This way has no pause: if the press comes after the first of three throws, the other
            // two are placed in one go while the first flies on.
            if (_skip || booster.Get<MissileDynamic>() is not { } missile)
            {
                booster.SpawnBooster();
                continue;
            }
            // Counted before Play, so that a landing can't bring the number below 0.
            activatedBoosters++;
            missile.finishAction += () =>
            {
                activatedBoosters--;
                if (booster.Object.IsActiveInTree)
                    booster.SpawnBooster();
            };
            missile.Object.Position = Object.Position;
            missile.targetPosition = new(booster.targetPosition.X, booster.targetPosition.Y);
            missile.Play();
            AudioAssistant.main.Shot("MoodBoost");
            missile.Object.GetBelow<ParticleView>()?.Play();
            yield return Wait.Seconds(.1f);
        }
        while (!isComplete && !_skip)
            yield return null;
        session.bonusBoosterCreation = false;
        session.Release(SessionAssistant.Holder.Booster);
        // Used again, now for the leaving clip.
        isComplete = false;
        SpineUtils.Play(moodAnimation, "boost_leave", false, e => isComplete |= e.type == SpineEventType.Complete);
        // A press does not shorten this: the flower stays until its clip is over and each missile
        // has reported its landing.
        while (!isComplete || activatedBoosters > 0)
            yield return null;
        Object.Destroy();
    }
}
