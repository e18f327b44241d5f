namespace Lirra.Game;

// Line by line.
public sealed partial class Dialogues
{
    /// <summary>Dialogues that a script shows, and whether it wants the next line.</summary>
    readonly Dictionary<string, bool> _forcedDialogues = [];

    /// <summary>A dialogue that was picked. It waits for the map and for a word edgeways, and whoever interrupts it takes it off the list.</summary>
    sealed class Conversation(DialogueParameters dialogue)
    {
        public readonly DialogueParameters Dialogue = dialogue;
        public bool HasBegun;
    }

    readonly List<Conversation> conversations = [];

    /// <summary>Somebody talks, or is about to.</summary>
    public bool IsAnybodyTalking => conversations.Count > 0;

    /// <summary>The map is quietly on the screen.</summary>
    public bool IsLocationSpectatingMode()
        => !UIAssistant.main.IsPanelVisible(PageType.Field) && !UIAssistant.main.IsPanelVisible(PageType.Loading) && !ServiceAssistant.main.IsServiceBusy();

    public static ListenAction? GetListenAction(string charId, QuoteInfo quote) => quote.listenActions.Find(action => action.listenerId == charId);

    /// <summary>Those who are still there.</summary>
    List<ITalkingCharacter> Present(DialogueParameters dialogue) => [.. dialogue.participants.Select(GetSubscriber).OfType<ITalkingCharacter>()];

    /// <summary>Nobody begins to talk with people who are elsewhere on the map: their answers would be missing.</summary>
    bool AreAllInSight(DialogueParameters dialogue)
        => dialogue.quotes.TrueForAll(quote => GetSubscriber(quote.talkerId) is not TalkingCharacter speaker || speaker.IsAbleToTalk());

    public IEnumerator DialogueRoutine(DialogueParameters dialogue, DialogueEvent dialogueEvent)
    {
        if (dialogueEvent == DialogueEvent.Tapped)
            End(static other => other.HasBegun);                // who is spoken to answers at once
        var conversation = new Conversation(dialogue);
        conversations.Add(conversation);
        foreach (var character in Present(dialogue))
        {
            character.OnBeginDialogue(dialogueEvent);
            character.KeepQuotesInViewport(dialogue.keepQuotesInViewport);
        }
        yield return WaitForItsTurn(conversation);
        if (dialogueEvent == DialogueEvent.LevelFailed && SessionAssistant.main.reachedTheTarget)
            End(one => one == conversation);                    // an older level was won at the next try: nobody tells of that
        // After a level it was picked before anybody could be seen: rather than half of it one hears those who are beside the heroine, if any.
        if (dialogueEvent is DialogueEvent.LevelComplete or DialogueEvent.LevelFailed && conversations.Contains(conversation) && !AreAllInSight(dialogue))
        {
            End(one => one == conversation);
            _said.Remove(dialogue);
            BeginRandomDialogue(GetEventDialogues(dialogueEvent).FindAll(AreAllInSight), dialogueEvent);
            yield break;
        }
        foreach (var quote in dialogue.quotes.ToArray())
        {
            if (!conversations.Contains(conversation) || !IsLocationSpectatingMode() || GetSubscriber(quote.talkerId) is not { } speaker)
                break;
            speaker.Talk(quote, DialogueControlType.Internal);
            foreach (var listener in Present(dialogue))
                if (listener != speaker && GetListenAction(listener.Guid, quote) is { } action)
                    listener.Listen(action);
            do
            {
                if (PlayableActivator.IsAnyActive)
                    break;
                yield return null;
            }
            while (speaker.IsTalkingQuote());
            if (PlayableActivator.IsAnyActive)
                break;
        }
        if (conversations.Remove(conversation))
            foreach (var character in Present(dialogue))
                character.OnEndDialogue();
    }

    /// <summary>
    /// Until the map is quiet, the heroine has arrived and the view stands, so that who is in sight stays there, and the others have
    /// finished.
    /// </summary>
    IEnumerator WaitForItsTurn(Conversation conversation)
    {
        var (view, before) = (View, default(Vector4));
        while (conversations.Contains(conversation)
            && (!IsLocationSpectatingMode() || Location.main is { InputEnabled: false } || Vector4.Distance(view, before) > Standstill
                || conversations.Exists(static other => other.HasBegun)))
        {
            yield return null;
            (view, before) = (View, view);
        }
        conversation.HasBegun = true;
    }

    /// <summary>World units in a frame, at which nobody sees the camera move.</summary>
    const float Standstill = 0.005f;

    /// <summary>What the map's camera shows; a round world turns before it.</summary>
    static Vector4 View => Location.main is { } map ? new(map.mainCamera.Object.Position, 100 * (map.Get<RoundWorldController>()?.progress ?? 0)) : default;

    /// <summary>Somebody is spoken to: the dialogue in which they take part ends, and all its speakers are free at once.</summary>
    public void Interrupt(ITalkingCharacter character) => End(one => one.Dialogue.participants.Contains(character.Guid));

    void End(Predicate<Conversation> which)
    {
        foreach (var one in conversations.FindAll(which))
        {
            conversations.Remove(one);
            foreach (var participant in Present(one.Dialogue))
                participant.Interrupt();
        }
    }

    /// <summary>Shows a dialogue whatever its speakers do, one line at a time.</summary>
    public void ForceShowDialogue(string dialogueId)
    {
        if (allDialogues.Find(one => one.Guid == dialogueId) is not { } dialogue || !HasAllParticipantsFor(dialogue))
            return;
        _forcedDialogues[dialogueId] = false;
        StartCoroutine(DialogueRoutineForced(dialogue));
    }

    /// <summary>The next line of a dialogue that is shown like this.</summary>
    public void AdvanceDialogue(string dialogueId)
    {
        if (_forcedDialogues.ContainsKey(dialogueId))
            _forcedDialogues[dialogueId] = true;
    }

    IEnumerator DialogueRoutineForced(DialogueParameters dialogue)
    {
        foreach (var character in Present(dialogue))
        {
            character.Interrupt();
            character.OnBeginDialogue(DialogueEvent.Other);
        }
        foreach (var quote in dialogue.quotes.ToArray())
        {
            if (GetSubscriber(quote.talkerId) is not { } speaker)
                break;
            speaker.Talk(quote, DialogueControlType.External);
            foreach (var listener in Present(dialogue))
                if (listener != speaker)
                    listener.Listen(GetListenAction(listener.Guid, quote));
            while (!_forcedDialogues[dialogue.Guid])
                yield return null;
            speaker.ResetExternalQuote();
            _forcedDialogues[dialogue.Guid] = false;
        }
        foreach (var character in Present(dialogue))
            character.OnEndDialogue();
    }
}
