using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Lirra.Runtime;

/// <summary>
/// Everything that sounds, and the device that plays it. Without a device, or when it stops asking for samples, the voices go
/// on unheard by the frame's clock, so that the game never waits for its sound, and is heard again as soon as there is a device.
/// </summary>
public static unsafe class SoundOutput
{
    /// <summary>Seconds in which all fades out when the window loses the focus.</summary>
    const float FocusFade = 0.3f;

    /// <summary>Sounds and tunes leave each other room. All together is raised by 4 dB, to where other games and films are.</summary>
    const float Level = 1.6f;

    /// <summary>Seconds without a question from the device until it counts as lost.</summary>
    const double Patience = 1;

    /// <summary>Seconds without a question after which the device is opened anew.</summary>
    const double LongestSilence = 5;

    /// <summary>Seconds between two looks at whether the device is still there.</summary>
    const double Round = 2;

    /// <summary>Seconds that the end of the game waits for a sound server that doesn't answer.</summary>
    const double LongestGoodbye = 0.5;

    /// <summary>
    /// Held while SDL begins or ends with sound devices. Whoever asks it for events looks at them too, and then at memory that is gone:
    /// where there is no device to find, that ended the game after some hours.
    /// </summary>
    internal static readonly Lock Search = new();

    static readonly Lock gate = new();
    static readonly List<Voice> voices = [];
    static readonly Ceiling ceiling = new();
    static readonly float[] block = new float[2 * Ceiling.Block];
    static Thread? keeper;
    static CancellationTokenSource? end;
    static float presence = 1;
    static long lastAsked;

    static SoundOutput() => Frame.Join(FramePhase.Always, Step);

    /// <summary>Somebody asks for what sounds.</summary>
    public static bool IsHeard => HasAskedWithin(Patience);

    internal static IReadOnlyList<Voice> Voices => voices;

    /// <summary>Opens the player's device, and opens it anew when it was lost. Tests do without.</summary>
    public static void Open()
    {
        if (keeper != null)
            return;
        var closed = (end = new()).Token;
        keeper = new(() => Keep(closed)) { IsBackground = true, Name = "Sound" };
        keeper.Start();
    }

    /// <summary>Ends everything that sounds, and gives the device back.</summary>
    public static void Close()
    {
        end?.Cancel();
        keeper?.Join(TimeSpan.FromSeconds(LongestGoodbye));
        keeper = null;
        lastAsked = 0;
        presence = 1;
        lock (gate)
            voices.Clear();
    }

    /// <summary>A sound server that hangs may hold any of these calls for half a minute or longer, so they have a thread of their own.</summary>
    static void Keep(CancellationToken closed)
    {
        SDL_AudioStream* stream = null;
        for (var isFirst = true; !closed.IsCancellationRequested; closed.WaitHandle.WaitOne(TimeSpan.FromSeconds(Round)))
        {
            if (Plays(stream))
                continue;
            Leave(stream, closed);
            stream = Find();
            if (!isFirst)
                continue;
            isFirst = false;
            if (stream == null)
                Log.Warning($"The game plays without sound: {SDL3.SDL_GetError()}");
            // From now on only the sound server is waited for: one that is just starting must not find the hardware taken.
            var server = stream == null ? "pulseaudio" : SDL3.SDL_GetCurrentAudioDriver();
            if (OperatingSystem.IsLinux() && server != "alsa")
                SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, server!);
        }
        Leave(stream, closed);
    }

    static SDL_AudioStream* Find()
    {
        var format = BitConverter.IsLittleEndian ? SDL_AudioFormat.SDL_AUDIO_F32LE : SDL_AudioFormat.SDL_AUDIO_F32BE;
        var form = new SDL_AudioSpec { format = format, channels = 2, freq = SoundClip.Rate };
        SDL_AudioStream* stream = null;
        if (HasBegun())
            stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, &Fill, 0);
        if (stream != null)
        {
            presence = 0;                   // what has gone on unheard fades in
            Interlocked.Exchange(ref lastAsked, Stopwatch.GetTimestamp());
            SDL3.SDL_ResumeAudioStreamDevice(stream);
        }
        return stream;

        static bool HasBegun()
        {
            lock (Search)
                return SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
    }

    static void Leave(SDL_AudioStream* stream, CancellationToken closed)
    {
        SDL3.SDL_DestroyAudioStream(stream);
        if (SDL3.SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0)
            return;
        // Of a device that has gone, SDL takes note on the main thread, between two frames: only then may its memory go, too.
        if (!closed.IsCancellationRequested)
            SDL3.SDL_RunOnMainThread(&Pass, 0, wait_complete: true);
        lock (Search)
            SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Pass(nint _)
    {
    }

    /// <summary>When a sound server goes, some streams stop asking; others run on into nothing, and only the device is missing.</summary>
    static bool Plays(SDL_AudioStream* stream)
    {
        if (stream == null || !HasAskedWithin(LongestSilence))
            return false;
        var name = SDL3.SDL_GetAudioDeviceName(SDL3.SDL_GetAudioStreamDevice(stream));
        using var there = SDL3.SDL_GetAudioPlaybackDevices();
        for (var i = 0; i < there?.Count; i++)
            if (SDL3.SDL_GetAudioDeviceName(there[i]) == name)
                return true;
        return false;
    }

    static bool HasAskedWithin(double seconds) => lastAsked != 0 && Stopwatch.GetElapsedTime(Interlocked.Read(ref lastAsked)).TotalSeconds < seconds;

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
