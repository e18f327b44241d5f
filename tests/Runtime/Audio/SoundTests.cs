/*
 * Checks that sounds exist, are rendered at a fair volume, mix without clipping and end without
 * clicks. Recordings are examined directly; playback is tested through a Speaker whose voices
 * either get mixed by calls to SoundOutput.Mix, which fills a block with two channels in turn, or
 * run on by the clock of the frames. SoundOutput, Mixer and Frame are static, so a test acts on
 * state that does not belong to its own speaker. Clips are rendered in the background, and a test
 * has to wait for them before it counts on their sound.
 */
using System.Text.RegularExpressions;

namespace Lirra.Tests.Runtime;

public partial class SoundTests : WorldTest
{
    static IEnumerable<string> Names(string folder) => Assets.Files(folder, "*").Select(path => Path.GetFileNameWithoutExtension(path));

    [Fact, Trait("Length", "Long")]
    public void EverySoundAndTuneCanBeHeardAndIsNeverTooLoud()
    {
        // A file in sounds is a sheet that can hold many clips, while a file in music is one clip.
        var clips = Names("sounds").SelectMany(name => SoundSheet.Read(name)!.Clips).Concat(Names("music").Select(SoundClip.Find)).ToArray();
        Assert.True(clips.Length > 100);
        Parallel.ForEach(clips, static clip =>
        {
            var recording = clip.Prepare().GetAwaiter().GetResult();
            // An empty recording counts as a peak of 0 and fails the lower limit, where Max alone
            // would throw. The cast to int comes before Abs because the lowest 16-bit value,
            // -32768, has no positive counterpart in 16 bits.
            var peak = recording.Samples.ToArray().DefaultIfEmpty().Max(sample => Math.Abs((int)sample)) / (float)short.MaxValue;
            GC.KeepAlive(recording);
            Assert.True(peak is > 0.005f and < 0.9f, $"{clip} peaks at {peak}");
        });
        Assert.All(["Menu", "Field"], tune => Assert.True(SoundClip.Find(tune).Length > 60, tune));
    }

    /// <summary>
    /// Finds names in calls and in attributes of XML. A name must begin with a capital, so a
    /// variable in lower case is passed over, and so is a name with a slash, as the slash is
    /// neither part of a word nor a closing sign. One space before the closing sign is let in and
    /// trimmed later.
    /// </summary>
    [GeneratedRegex("""(?:Shot\(|sfx(?:Show|Hide) = |[sS]ound(?:Name)?="|sfx(?:Show|Hide)="|audioClipName="|SoundShot\(|voice=")"?([A-Z]\w* ?)["),]""")]
    private static partial Regex SoundName();

    /// <summary>A name that nobody made a sound for would only be noticed by a player with good ears.</summary>
    [Fact]
    public void EverySoundThatTheGameAsksForExists()
    {
        var sources = Path.Combine(Assets.Root, "..", "src", "Game");
        var asked = Directory.EnumerateFiles(sources, "*.cs", SearchOption.AllDirectories).Concat(Assets.Files("templates", "*.xml")).Concat(Assets.Files("scenes", "*.xml"))
            .SelectMany(file => SoundName().Matches(File.ReadAllText(file)).Select(match => (File: Path.GetFileName(file), Name: match.Groups[1].Value)))
            .Where(sound => sound.File != "AudioAssistant.cs").ToArray();
        // Assert.All passes on an empty list, so this guards against a moved folder or a pattern
        // that no longer matches.
        Assert.True(asked.Length > 10);
        Assert.All(asked, sound => Assert.True(SoundClip.Exists(sound.Name.Trim()), sound.ToString()));
    }

    [Fact]
    public void ManyVoicesTogetherStayWithinTheCeiling()
    {
        var clip = SoundClip.Find("ColorBombDestroying");
        Assert.True(clip.Length < 2);
        var speaker = new GameObject("Speaker").Add<Speaker>();
        var block = new float[512];
        SoundOutput.Mix(block);
        for (var i = 0; i < 40; i++)
            speaker.PlayOneShot(clip);
        var (loudest, steepest) = (0f, 0f);
        for (var blocks = 0; blocks < 400; blocks++)
        {
            SoundOutput.Mix(block);
            loudest = MathF.Max(loudest, block.Max(MathF.Abs));
            // This is a flag, not a slope: it turns to 1 for good once a block has more than four
            // samples at exactly full scale, the mark of a clipped wave.
            steepest = block.Count(sample => MathF.Abs(sample) == 1) > 4 ? 1 : steepest;
        }
        // The lower limit keeps silence from passing as a well-kept ceiling.
        Assert.InRange(loudest, 0.5f, 0.89f);                   // -1 dB
        Assert.Equal(0, steepest);
        // After 400 blocks the short clip is over, and voices that have ended must have left the
        // list.
        Assert.DoesNotContain(SoundOutput.Voices, voice => voice.Clip == clip);
    }

    /// <summary>Switches, fades and a lost focus change volumes at any point of a wave.</summary>
    public static TheoryData<string, Action<Speaker>> Changes => new()
    {
        { "stopping", speaker => speaker.Stop() },
        { "stopping what plays once", speaker => { speaker.Loop = false; speaker.Stop(); } },
        { "another clip", speaker => speaker.Clip = null },
        { "the speaker's volume", speaker => speaker.Volume = 0 },
        { "the group's volume", _ => Mixer.sfxVolume = -80 },
        { "the focus", _ => Frame.IsFocused = false },
    };

    [Theory]
    [MemberData(nameof(Changes))]
    public void NothingClicksWhenItFallsSilent(string what, Action<Speaker> change)
    {
        var clip = SoundClip.Find("Matching/1");
        WaitUntilReady(clip);
        Assert.True(clip.Length < 2);
        var speaker = new GameObject("Speaker").Add<Speaker>();
        (speaker.Clip, speaker.Loop) = (clip, true);
        var (block, heard) = (new float[512], new List<float>());
        speaker.Play();
        // The steepest jump within the untouched loop is the measure: a fade after the change may
        // not contain a steeper one, and its last sample must be near zero.
        Mix(20);
        var steepest = Steepest();
        change(speaker);
        Mix(100);
        Assert.True(Steepest() <= steepest, $"{what} clicks: {Steepest()} after {steepest}");
        Assert.InRange(heard[^1], -1e-4f, 1e-4f);

        void Mix(int blocks)
        {
            heard.Clear();
            for (; blocks > 0; blocks--)
            {
                SoundOutput.Mix(block);
                // Takes every second sample, which is one channel. With both, the difference
                // between left and right would count as a jump.
                heard.AddRange(block.Where((_, i) => i % 2 == 0));
            }
        }

        float Steepest() => heard.Zip(heard.Skip(1), (a, b) => MathF.Abs(b - a)).Max();
    }

    [Fact]
    public void ASpeakerFallsSilentWithItsObjectAndEndsByTheClockWhenNobodyHears()
    {
        var speaker = new GameObject("Speaker").Add<Speaker>();
        speaker.Clip = SoundClip.Find("ButtonClick");
        Assert.True(speaker.Clip.Length < 2);               // asking for the length waits until it has been rendered
        speaker.Play();
        Assert.True(speaker.IsPlaying);
        // Nothing mixes here, so the clock of the frames has to end the voice: 60 frames are 2
        // seconds, longer than the clip.
        Frames(60);
        Assert.False(speaker.IsPlaying);

        speaker.Loop = true;
        speaker.Play();
        Frames(60);
        Assert.True(speaker.IsPlaying);
        speaker.Object.IsActive = false;
        Assert.False(speaker.IsPlaying);
    }

    /// <summary>The device may come back after a night.</summary>
    [Fact]
    public void ALoopThatNobodyHeardForHoursGoesOnWhereItWouldBe()
    {
        var speaker = new GameObject("Speaker").Add<Speaker>();
        (speaker.Clip, speaker.Loop) = (SoundClip.Find("ButtonClick"), true);
        WaitUntilReady(speaker.Clip);
        var length = speaker.Clip.Length;
        speaker.Play();
        // A million rounds and a quarter must leave the loop a quarter into its clip. The range
        // reaches up to 0.4 because the block mixed afterwards moves it on a little.
        SoundOutput.Voices[^1].Pass(length * 1_000_000.25);
        SoundOutput.Mix(new float[512]);
        Assert.True(speaker.IsPlaying);
        Assert.InRange(speaker.Position / length, 0.2f, 0.4f);
    }

    [Theory]
    [InlineData("")]
    [InlineData("sound home=H9")]
    [InlineData("sound\nsine decay=1e12")]
    [InlineData("sound\nsine decay=-5")]
    [InlineData("sound loop=1e9\nsine")]
    [InlineData("sound\nplay nobody A4")]
    [InlineData("sound\nsine scatter=2000000000,1")]
    public void ADamagedSoundIsRefusedBeforeItTakesTimeOrMemory(string text)
    {
        // The studio reads files through this function: what lies under sounds gets the damaged
        // text, everything else comes from the real assets, so the failure stems from the text.
        var studio = new Lirra.Runtime.Synthesis.Studio(file => file.StartsWith("sounds") ? text : Assets.Text(file));
        Assert.ThrowsAny<Exception>(() => studio.Sound("damaged").Render(0, studio));
    }

    static void WaitUntilReady(SoundClip clip) => clip.Prepare().GetAwaiter().GetResult();
}
