namespace Lirra.Tests.Play;

/// <summary>Does what a lesson asks for: answers it, or makes the move at which the finger points.</summary>
/// <param name="reading">frames for which it looks at what is new</param>
public sealed class Pupil(int reading = 10)
{
    readonly Hand hand = new();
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
        if (!hand.GoOn() && --rest <= 0)
            Look();
    }

    void Look()
    {
        rest = reading;
        if (CPanel.uiAnimation > 0)
            return;
        if (GameObject.Find("TutorialPopup/Bar/Buttons/Okay") is { } okay)
            hand.Tap(Camera.Main!.ToScreen(okay.Position));
        else if (MUBoosterCheshire.NextMask != "" && GameObject.Find(MUBoosterCheshire.NextMask) is { } slot)
            hand.Tap(ControlAssistant.main.controlCamera!.ToScreen(slot.Position));
        else if (GameObject.Find("HintArrow")?.Get<HintArrow>()?.target is { Box: not null } control)
            hand.Tap(Camera.Main!.ToScreen(control.Position));
        else if (Bot.CanAct && ControlAssistant.main.InputEnabled && ControlAssistant.main.AllowedSlots is [var from, var to, ..])
            hand.Swipe(Hand.PixelOf(from), Hand.PixelOf(to));
        else if (Bot.CanAct && ControlAssistant.main is { InputEnabled: true, AllowedSlots.Count: 0 } && SessionAssistant.main.GetBestMove() is { InSinglePlace: false } move)
            hand.Swipe(Hand.PixelOf(Slot.GetSlot(move.from!.Value)!), Hand.PixelOf(Slot.GetSlot(move.to!.Value)!));
    }
}
