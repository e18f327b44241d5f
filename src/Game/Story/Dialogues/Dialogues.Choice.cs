/*
 * Picks the dialogue that answers an event and starts it. An event first finds the characters in
 * _possibleDialogues with a matching dialogue, then each one's dialogues are filtered by who is
 * ready, by conditions and, for some events, by who is in sight. BeginRandomDialogue draws one
 * from what is left, notes it in _said and hands it to a coroutine. Streaks, level and inventory
 * are read at that moment, so the same event can give another list later.
 */
namespace Lirra.Game;

// Which dialogue fits.
public sealed partial class Dialogues
{
    public List<ITalkingCharacter> GetEventListeners(DialogueEvent dialogueEvent)
        => [.. _possibleDialogues.Where(one => one.Value.Exists(dialogue => Answers(dialogue, dialogueEvent))).Select(one => one.Key)];

    static bool Answers(DialogueParameters dialogue, DialogueEvent dialogueEvent)
        => dialogue.dialogueEventsSettings.Exists(setting => setting.dialogueEvent == dialogueEvent);

    /// <summary>Each as often as it has speakers.</summary>
    public List<DialogueParameters> GetEventDialogues(DialogueEvent dialogueEvent)
        => [.. GetEventListeners(dialogueEvent).SelectMany(character => GetCharacterEventDialogues(character, dialogueEvent))];

    /// <summary>
    /// A dialogue with two speakers here fills two places in the list, and so is drawn twice as
    /// readily as one with a single speaker.
    /// </summary>
    public List<DialogueParameters> GetEventDialogues(DialogueEvent dialogueEvent, string parameter)
        => [.. GetEventListeners(dialogueEvent).SelectMany(character => GetCharacterEventDialogues(character, dialogueEvent, parameter))];

    /// <summary>
    /// The character must have been subscribed, or the lookup throws; OnCharacterIdle subscribes it
    /// first for this reason.
    /// </summary>
    public List<DialogueParameters> GetCharacterEventDialogues(ITalkingCharacter character, DialogueEvent dialogueEvent)
        => FilterDialogues(_possibleDialogues[character].FindAll(dialogue => Answers(dialogue, dialogueEvent)), dialogueEvent);

    /// <summary>
    /// Conditions are checked again because name and conditions must fit in one and the same
    /// setting; the filter before may have passed thanks to another.
    /// </summary>
    public List<DialogueParameters> GetCharacterEventDialogues(ITalkingCharacter character, DialogueEvent dialogueEvent, string parameter)
        => GetCharacterEventDialogues(character, dialogueEvent).FindAll(dialogue => dialogue.dialogueEventsSettings.Exists(
            setting => setting.NamesFor(dialogueEvent).Contains(parameter) && SatisfiesConditions(setting.eventConditions)));

    /// <summary>What happens before the player's eyes is talked about by those who are in sight; after a level nobody is yet.</summary>
    public List<DialogueParameters> FilterDialogues(List<DialogueParameters> dialogues, DialogueEvent dialogueEvent)
        => dialogues.FindAll(dialogue => IsAllParticipantsReady(dialogue.participants) && SatisfiesConditions(dialogue, dialogueEvent)
            && (dialogueEvent is not (DialogueEvent.Idle or DialogueEvent.Tapped) || AreAllInSight(dialogue)));

    /// <summary>
    /// Somebody who is not subscribed gives null, which counts as not ready.
    /// </summary>
    public bool IsAllParticipantsReady(List<string> participants) => participants.TrueForAll(id => GetSubscriber(id)?.IsReadyToStartDialogue() == true);

    public bool SatisfiesConditions(DialogueParameters dialogue, DialogueEvent dialogueEvent)
        => dialogue.dialogueEventsSettings.Exists(setting => setting.dialogueEvent == dialogueEvent && SatisfiesConditions(setting.eventConditions));

    public bool SatisfiesConditions(DialogueConditions conditions) => conditions.conditions.GetFlags().All(condition => Holds(condition, conditions));

    bool Holds(DialogueCondition condition, DialogueConditions of)
    {
        var level = (int)Profile.CurrentLevel;
        switch (condition)
        {
            case DialogueCondition.WinStreak:
                return _winStreak <= of.winStreak;
            case DialogueCondition.LoseStreak:
                return _loseStreak <= of.loseStreak;
            case DialogueCondition.LevelSpan:
                // Both ends belong to the span: level 9 lies in 5 to 9, and "not" turns that
                // round. One fitting span is enough.
                return of.levels.Exists(span => (span.levelFrom <= level && level <= span.levelUpTo) != span.not);
            case DialogueCondition.Location:
                return of.locations.Contains(LocationsAssistant.main.GetCurrentLocationName());
            case DialogueCondition.CharactersTalking:
                return of.charactersTalking.TrueForAll(one => GetSubscriber(one.characterId) is not { } character || character.IsInTheProcessOfDialogue() == one.not);
            case DialogueCondition.LevelComplete:
                return of.strictMatch ? level - 1 == of.levelNumber : level - 1 > of.levelNumber != of.notComplete;
            case DialogueCondition.HasInventoryItem:
                return of.hasItemConditions.Exists(one => Profile[one.item] > 0 != one.not);
            default:
                // A condition without a case of its own never holds a dialogue back.
                return true;
        }
    }

    /// <summary>Nobody tells the same joke twice in a row: what was said lately waits until all else has been said.</summary>
    public void BeginRandomDialogue(List<DialogueParameters> dialogues, DialogueEvent dialogueEvent)
    {
        if (dialogues.Count == 0)
            return;
        var fresh = dialogues.FindAll(one => !_said.Contains(one));
        // _said runs from oldest to latest, so with nothing fresh the one said longest ago is
        // taken: after A, B, C, a choice of C and B gives B. Find can't miss here, as all
        // candidates are then in _said.
        var next = fresh.Count > 0 ? fresh[Dice.Range(0, fresh.Count)] : _said.Find(dialogues.Contains)!;
        // Taken out before it is added, so that it stands there once, at the end; an old entry
        // left in front would be found again and again.
        _said.Remove(next);
        _said.Add(next);
        BeginDialogue(next, dialogueEvent);
    }

    public void BeginDialogue(DialogueParameters dialogue, DialogueEvent dialogueEvent) => StartCoroutine(DialogueRoutine(dialogue, dialogueEvent));
}
