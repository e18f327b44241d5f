using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Lirra.Runtime;

/// <summary>
/// Everything that sounds, and the device that plays it. Without a device, or when it stops asking for samples, the voices go
/// on unheard by the frame's clock, so that the game never waits for its sound.
/// </summary>
public static unsafe class SoundOutput
{
    /// <summary>Seconds in which all fades out when the window loses the focus.</summary>
    const float FocusFade = 0.3f;

    /// <summary>Sounds and tunes leave each other room. All together is raised by 4 dB, to where other games and films are.</summary>
    const float Level = 1.6f;

    /// <summary>Seconds without a question from the device until it counts as lost.</summary>
    const double Patience = 1;

    static readonly Lock gate = new();
    static readonly List<Voice> voices = [];
    static readonly Ceiling ceiling = new();
    static readonly float[] block = new float[2 * Ceiling.Block];
    static SDL_AudioStream* stream;
    static float presence = 1;
    static long lastAsked;

    static SoundOutput() => Frame.Join(FramePhase.Always, Step);

    /// <summary>Somebody asks for what sounds.</summary>
    public static bool IsHeard => lastAsked != 0 && Stopwatch.GetElapsedTime(Interlocked.Read(ref lastAsked)).TotalSeconds < Patience;

    internal static IReadOnlyList<Voice> Voices => voices;

    /// <summary>Opens the player's device. Tests do without.</summary>
    public static void Open()
    {
        if (stream != null)
            return;
        var format = BitConverter.IsLittleEndian ? SDL_AudioFormat.SDL_AUDIO_F32LE : SDL_AudioFormat.SDL_AUDIO_F32BE;
        var form = new SDL_AudioSpec { format = format, channels = 2, freq = SoundClip.Rate };
        if (SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, &Fill, 0);
        if (stream == null)
        {
            Log.Warning($"The game plays without sound: {SDL3.SDL_GetError()}");
            return;
        }
        Interlocked.Exchange(ref lastAsked, Stopwatch.GetTimestamp());
        SDL3.SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Ends everything that sounds, and gives the device back.</summary>
    public static void Close()
    {
        if (stream != null)
        {
            SDL3.SDL_DestroyAudioStream(stream);
            SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            stream = null;
        }
        lastAsked = 0;
        presence = 1;
        lock (gate)
            voices.Clear();
    }

    internal static void Add(Voice voice)
    {
        lock (gate)
            voices.Add(voice);
    }

    static void Step()
    {
        if (IsHeard || !Frame.IsFocused)
            return;
        lock (gate)
        {
            foreach (var voice in voices)
                voice.Pass(Clock.RealDelta);
            voices.RemoveAll(voice => voice.HasEnded);
        }
    }

    /// <summary>The next <see cref="Ceiling.Block"/> of sound: left and right in turn.</summary>
    internal static void Mix(Span<float> next)
    {
        Interlocked.Exchange(ref lastAsked, Stopwatch.GetTimestamp());
        next.Clear();
        var before = presence;
        presence = Math.Clamp(before + (Frame.IsFocused ? 1 : -1) * (next.Length / 2) / (SoundClip.Rate * FocusFade), 0, 1);
        if (before > 0 || presence > 0)
            lock (gate)
            {
                foreach (var voice in voices)
                    voice.AddTo(next);
                voices.RemoveAll(static voice => voice.HasEnded);
            }
        for (var i = 0; i < next.Length; i++)
            next[i] *= Level * (before + (presence - before) * i / next.Length);
        ceiling.Run(next);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint _, SDL_AudioStream* into, int wanted, int __)
    {
        fixed (float* samples = block)
            for (; wanted > 0; wanted -= block.Length * sizeof(float))
            {
                Mix(block);
                SDL3.SDL_PutAudioStreamData(into, (nint)samples, block.Length * sizeof(float));
            }
    }
}
