namespace Lirra.Tests.Play;

/// <summary>Does what a lesson asks for: answers it, or makes the move at which the finger points.</summary>
/// <param name="reading">frames for which it looks at what is new</param>
public sealed class Pupil(int reading = 10)
{
    readonly Queue<Action> hand = [];
    int rest;

    /// <summary>For tests of other things: nobody teaches this player anything, or tells the story again.</summary>
    public static void KnowAll()
    {
        foreach (var lesson in Lessons.All())
            ProfileAssistant.main.local_profile.SetTutorialDone(lesson.Name);
        foreach (var place in LocationsAssistant.main.locations)
            ProfileAssistant.main.local_profile.GetLocation(place.locationName).playables.AddRange(Assets.TemplateNames.Where(Assets.TemplateHas<PlayableActivator>));
    }

    public void Act()
    {
        if (hand.TryDequeue(out var next))
            next();
        else if (--rest <= 0)
            Look();
    }

    void Look()
    {
        rest = reading;
        if (CPanel.uiAnimation > 0)
            return;
        if (GameObject.Find("TutorialPopup/Bar/Buttons/Okay") is { } okay)
            Tap(Camera.Main!.ToScreen(okay.Position));
        else if (MUBoosterCheshire.NextMask != "" && GameObject.Find(MUBoosterCheshire.NextMask) is { } slot)
            Tap(ControlAssistant.main.controlCamera!.ToScreen(slot.Position));
        else if (GameObject.Find("HintArrow")?.Get<HintArrow>()?.target is { Box: not null } control)
            Tap(Camera.Main!.ToScreen(control.Position));
        else if (Bot.CanAct && ControlAssistant.main.InputEnabled && ControlAssistant.main.AllowedSlots is [var from, var to, ..])
            Swipe(PixelOf(from), PixelOf(to));
    }

    static Vector2 PixelOf(Slot slot) => ControlAssistant.main.controlCamera!.ToScreen(slot.Object.Position);

    void Tap(Vector2 at)
    {
        hand.Enqueue(() => Injected.Press(at));
        hand.Enqueue(() => Injected.Release());
    }

    void Swipe(Vector2 from, Vector2 to)
    {
        hand.Enqueue(() => Injected.Press(from));
        hand.Enqueue(() => Injected.Move(Vector2.Lerp(from, to, .8f)));
        hand.Enqueue(() => Injected.Release());
    }
}
