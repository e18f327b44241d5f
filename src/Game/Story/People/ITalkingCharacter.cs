namespace Lirra.Game;

/// <summary>Whether a line times itself, or stays until it is told to go.</summary>
public enum DialogueControlType { Internal = 0, External = 1 }

public enum TalkerState { Waiting = 0, Talking = 1 }

/// <summary>Somebody who takes part in dialogues.</summary>
public interface ITalkingCharacter
{
    string Guid { get; }
    string Name { get; }
    void Talk(Dialogues.QuoteInfo quote, DialogueControlType controlType);
    void Listen(Dialogues.ListenAction? listenAction);
    void ResetExternalQuote();
    void Interrupt();
    void ResetIdleState();
    void OnBeginDialogue(Dialogues.DialogueEvent dialogueEvent);
    void OnEndDialogue();
    bool IsInIdleState();
    bool IsReadyToStartDialogue();
    bool IsInTheProcessOfDialogue();
    bool IsTalkingQuote();
    void KeepQuotesInViewport(bool keep);
}

/// <summary>How a talker's figure moves.</summary>
public interface IAnimation
{
    void Play(string clipId);
    void Stop();
    void ResetState();
    bool IsPlaying(string clipId);
}
