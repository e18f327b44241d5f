namespace Lirra.Game;

/// <summary>The heroine in a dialogue. She talks also where she can't be seen, but not while she walks.</summary>
public sealed class TalkingPlayer : TalkingCharacter
{
    CharacterNavigation? _characterNavigation;

    protected override void OnCreate()
    {
        _characterNavigation = Get<CharacterNavigation>();
        base.OnCreate();
    }

    public bool InTheProcessOfLocomotion() => _characterNavigation?.IsMoving == true;

    protected override bool IsVisibleFromCamera() => true;

    public override bool IsReadyToStartDialogue() => !InTheProcessOfLocomotion() && base.IsReadyToStartDialogue();
}
