namespace Lirra.Game;

/// <summary>Lets the heroine's steps sound like the ground under her.</summary>
public sealed class WalkSound : Component, IStateBehaviour
{
    public sealed class Sound
    {
        public string groundType = "";

        /// <summary>One of its clips for each foot.</summary>
        public SoundClip? audioClip;

        /// <summary>Share of a round at which it sounds.</summary>
        [Range(0f, 1f)] public float normalizedDelay;

        [NotAuthored] public bool played;
    }

    /// <summary>The state in which she walks.</summary>
    public string state = "";

    public Sound[] sounds = [];

    int round;

    public string State => state;

    public void OnEnter(StateMachine machine) => Begin(0);

    void Begin(int next)
    {
        round = next;
        foreach (var sound in sounds)
            sound.played = false;
    }

    public void OnUpdate(StateMachine machine)
    {
        // A walk goes on for many rounds, each with its own steps.
        if ((int)machine.NormalizedTime is var now && now != round)
            Begin(now);
        var ground = PlayerController.main?.characterNavigation.GetGroundType();
        foreach (var sound in sounds)
            if (!sound.played && sound.groundType == ground && machine.NormalizedTime - round >= sound.normalizedDelay)
            {
                sound.played = true;
                if (sound.audioClip != null && machine.Object.GetAbove<Speaker>() is { } speaker)
                {
                    speaker.Clip = sound.audioClip;
                    speaker.Play();
                }
            }
    }
}
