/*
 * Drives the audio of the Init scene frame by frame and reads the outcome from the playing track,
 * the mixer's volumes and the sounding voices. Each test goes through Start, which loads the scene
 * and silences its tune, so that the first PlayMusic of a test begins from quiet. Volumes are
 * levels where 0 is full, -15 is stepped back for a fanfare and -80 is muted. Waiting is counted
 * in frames, so the numbers given to Frames decide which phase of a fade is seen.
 */
namespace Lirra.Tests.Core;

public class AudioTests : WorldTest
{
    static AudioAssistant Start()
    {
        Assets.LoadScene("Init");
        Frames(3);
        AudioAssistant.main.PlayMusic("");      // the page with the terms has a tune
        Frames(15);
        return AudioAssistant.main;
    }

    /// <summary>
    /// Null whenever the source isn't playing, which is how the tests tell silence from a tune at
    /// low volume.
    /// </summary>
    static string? Track => AudioAssistant.main.GetMusicSource()!.IsPlaying ? AudioAssistant.main.GetMusicSource()!.Clip!.Name : null;

    [Fact]
    public void MusicFadesOutAndTheNextFadesIn()
    {
        var audio = Start();
        audio.PlayMusic("Menu");
        Frames(20);
        Assert.Equal(("Menu", 0), (Track, Mixer.musicVolume));

        audio.PlayMusic("Field");
        var heard = new List<float>();
        for (var i = 0; i < 40; i++)
        {
            Frames(1);
            // Adding 1000 marks the samples taken after the change of track: Menu at 0 stays 0,
            // while Field at -80 would be 920, so 500 parts the two.
            heard.Add(Track == "Menu" ? Mixer.musicVolume : Mixer.musicVolume + 1000);
        }
        var change = heard.FindIndex(volume => volume > 500);
        // Had the track never changed, the index would be -1 and fail here, before it is used to
        // slice the list.
        Assert.InRange(change, 11, 14);
        // A list equal to its sorted self never turns back; neighbours of the same volume are
        // allowed.
        Assert.Equal(heard[..change].OrderDescending(), heard[..change]);
        Assert.Equal(heard[change..].Order(), heard[change..]);
        Assert.Equal(1000, heard[^1]);
    }

    [Fact]
    public void AChangeInTheMiddleOfAnotherGoesOnFromItsVolume()
    {
        var audio = Start();
        audio.PlayMusic("Menu");
        Frames(20);
        audio.PlayMusic("Field");
        Frames(6);
        var before = Mixer.musicVolume;
        audio.PlayMusic("Menu");
        // No frame runs between the two readings, so a jump to full or to silence at the call
        // itself would show here.
        Assert.InRange(Mixer.musicVolume, before - 5, before);
        Frames(40);
        Assert.Equal(("Menu", 0), (Track, Mixer.musicVolume));
    }

    [Fact]
    public void WhatThePlayerMutedStaysMuted()
    {
        // Written before StartAnew, so that the audio finds the mutes already there when it
        // starts.
        Preferences.SetInt("MuteMusic", 1);
        Preferences.SetInt("MuteSound", 1);
        Preferences.Save();
        StartAnew();
        var audio = Start();
        Assert.True(audio.IsMusicMuted() && audio.IsSoundMuted());
        audio.PlayMusic("Menu");
        Frames(30);
        Assert.Null(Track);
        Assert.Equal((-80, -80), (Mixer.musicVolume, Mixer.sfxVolume));

        audio.MuteMusic(false);
        Frames(30);
        Assert.Equal("Menu", Track);
        audio.MuteMusic(true);
        Frames(30);
        Assert.Null(Track);
    }

    [Fact]
    public void AStoryTakesTheMusicOverAndGivesItBack()
    {
        var audio = Start();
        audio.PlayMusic("Menu");
        audio.StopMusic();
        // Asked for while the music is stopped, Field stays silent but is remembered, and it is
        // Field, not Menu, that resumes.
        audio.PlayMusic("Field");
        Frames(30);
        Assert.Null(Track);
        audio.ResumeMusic(playPreviousTheme: true);
        Frames(30);
        Assert.Equal("Field", Track);
    }

    [Fact]
    public void AfterAStoryTheTuneGoesOnWhereItWasLeft()
    {
        var audio = Start();
        audio.PlayMusic("Menu");
        Frames(90);
        audio.StopMusic();
        Frames(90);
        audio.ResumeMusic(playPreviousTheme: true);
        Frames(30);
        // A tune begun anew is at most at 1 after 30 frames, as the test of the win's tune shows,
        // so 2 or more means that it went on.
        Assert.InRange(audio.GetMusicSource()!.Position, 2, 4);
    }

    [Fact]
    public void TheTuneOfAWinBeginsAnewEachTime()
    {
        var audio = Start();
        audio.PlayMusic("Win");
        Frames(120);
        audio.PlayMusic("Menu");
        Frames(60);
        audio.PlayMusic("Win");
        Frames(30);
        Assert.Equal("Win", Track);
        Assert.InRange(audio.GetMusicSource()!.Position, 0, 1);
    }

    [Fact]
    public void ATuneThatBeginsDuringAFanfareStepsBackForItToo()
    {
        var audio = Start();
        audio.PlayMusic("Menu");
        // The clip has to be prepared before the shot, or the frames counted below would not start
        // with the fanfare.
        WaitUntilReady(audio.GetSoundByName("YouWin")!.clips[0]);
        Frames(20);
        audio.Shot("YouWin");
        audio.PlayMusic("Field");
        Frames(30);
        // Field has faded in by now, but only up to -15; it reaches 0 once the fanfare is over.
        Assert.Equal(("Field", -15), (Track, Mixer.musicVolume));
        Frames(90);
        Assert.Equal(0, Mixer.musicVolume);
    }

    [Fact]
    public void MusicStoppedInAFadeStaysStoppedAndLeavesTheVolumeToTheStory()
    {
        var audio = Start();
        audio.PlayMusic("Menu");
        Frames(20);
        audio.PlayMusic("Field");
        Frames(6);
        audio.StopMusic();
        // Stopping in the middle of a fade puts the volume back to 0 at once, and the frames after
        // it show that no leftover fade moves it.
        Assert.Equal(0, Mixer.musicVolume);
        Frames(30);
        Assert.Equal((null, 0), (Track, Mixer.musicVolume));
    }

    [Fact]
    public void AnEffectPlaysOncePerDelayAndSomeMakeTheMusicStepBack()
    {
        var audio = Start();
        audio.PlayMusic("Menu");
        Frames(20);
        var none = new float[512];
        SoundOutput.Mix(none);
        audio.Shot("ButtonClick");
        audio.Shot("ButtonClick");
        // Two shots without a frame between them make one voice; three frames later another is let
        // through while the first still sounds.
        Assert.Single(Voices("ButtonClick"));
        Frames(3);
        audio.Shot("ButtonClick", 7);
        Assert.Equal(2, Voices("ButtonClick").Count());
        // A number beyond the clips ends at Matching/19, and an unknown name must pass without an
        // exception.
        audio.Shot("Matching", 99);
        audio.Shot("NoSuchSound");
        Assert.Single(Voices("Matching/19"));

        WaitUntilReady(audio.GetSoundByName("YouWin")!.clips[0]);
        audio.Shot("YouWin");
        Assert.Equal(-15, Mixer.musicVolume);
        Assert.InRange(audio.GetSoundByName("YouWin")!.clips[0].Length, 2, 4);
        Frames(30);
        Assert.Equal(-15, Mixer.musicVolume);
        Frames(90);
        Assert.Equal(0, Mixer.musicVolume);

        static IEnumerable<object> Voices(string name) => SoundOutput.Voices.Where(voice => voice.Clip.Name.StartsWith(name));
    }

    /// <summary>
    /// Blocks until the clip is prepared and rethrows whatever made that fail.
    /// </summary>
    static void WaitUntilReady(SoundClip clip) => clip.Prepare().GetAwaiter().GetResult();
}
