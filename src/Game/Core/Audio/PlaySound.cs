namespace Lirra.Game;

/// <summary>
/// Lets an object sound at set moments of one state of its state machine: each sound once for each time that the state is entered.
/// The player's mute switch for effects reaches them through the mixer alone.
/// </summary>
public sealed class PlaySound : Component
{
    /// <summary>Name of the state.</summary>
    public string state = "";

    public List<Sound> sounds = [];

    StateMachine? machine;
    Speaker? speaker;

    public sealed class Sound
    {
        public SoundClip? audioClip;

        /// <summary>0 at the start of the state, 1 at its end.</summary>
        [Range(0f, 1f)] public float normalizedDelay;

        internal bool played;
    }

    protected override void OnCreate()
    {
        (machine, speaker) = (Get<StateMachine>(), Get<Speaker>());
        if (machine != null)
            machine.Entered += OnStateEntered;
    }

    protected override void OnDestroy()
    {
        if (machine != null)
            machine.Entered -= OnStateEntered;
    }

    void OnStateEntered(string name)
    {
        if (name == state)
            foreach (var sound in sounds)
                sound.played = false;
    }

    protected override void LateStep()
    {
        if (machine?.Current != state || speaker == null)
            return;
        foreach (var sound in sounds)
            if (!sound.played && sound.normalizedDelay <= machine.NormalizedTime)
            {
                sound.played = true;
                speaker.Clip = sound.audioClip;
                speaker.Play();
            }
    }
}
