namespace Lirra.Game;

// Line by line.
public sealed partial class Dialogues
{
    /// <summary>Dialogues that a script shows, and whether it wants the next line.</summary>
    readonly Dictionary<string, bool> _forcedDialogues = [];

    /// <summary>What is being said now.</summary>
    readonly List<DialogueParameters> talking = [];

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
        talking.Add(dialogue);
        foreach (var character in Present(dialogue))
        {
            character.OnBeginDialogue(dialogueEvent);
            character.KeepQuotesInViewport(dialogue.keepQuotesInViewport);
        }
        while (!IsLocationSpectatingMode())
            yield return null;
        foreach (var quote in AreAllInSight(dialogue) ? dialogue.quotes.ToArray() : [])
        {
            if (!talking.Contains(dialogue) || !IsLocationSpectatingMode() || GetSubscriber(quote.talkerId) is not { } speaker)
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
        if (talking.Remove(dialogue))
            foreach (var character in Present(dialogue))
                character.OnEndDialogue();
    }

    /// <summary>Somebody is spoken to: the dialogue in which they take part ends, and all its speakers are free at once.</summary>
    public void Interrupt(ITalkingCharacter character)
    {
        foreach (var dialogue in talking.FindAll(one => one.participants.Contains(character.Guid)))
        {
            talking.Remove(dialogue);
            foreach (var participant in Present(dialogue))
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
