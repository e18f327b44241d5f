/*
 * Command line tool that renders a sound or tune to a WAV file, draws it as a picture, or measures
 * the assets. The arguments are matched as a list pattern: render and picture share one path
 * through Studio and Report.Heard and differ only in the writer, while check hands over to
 * Report.Write. The exit code is 0 for success, 1 for a failed check or a reported error, and 2
 * for arguments that match no command.
 */
using Lirra.Runtime;
using Lirra.Runtime.Synthesis;
using Lirra.Sounds;

const string usage = """
    Renders and measures the sounds and tunes of assets, to listen to them and to look at them while writing one.
      render  NAME out.wav [clip]     clips count from 1
      picture NAME out.png [clip]     time to the right, pitch upwards
      check   [NAME …]                names what is too loud, harsh, clicks or is lost on a phone
    """;

try
{
    switch (args)
    {
        case ["render" or "picture", var name, var target, .. var rest]:
            var studio = new Studio(Assets.Text);
            // A name that exists as a tune is taken as one, and the clip is then ignored. For a
            // sound the clip is 1 unless exactly one more argument follows.
            var samples = Report.Heard(IsTune(name) ? studio.Tune(name).Render(studio) : Render(studio.Sound(name), rest is [var clip] ? int.Parse(clip) : 1, studio), studio.Rate);
            if (args[0] == "render")
                WaveFile.Write(target, samples);
            else
                Spectrogram.Write(target, samples);
            return 0;
        case ["check", .. var names]:
            // Report only filters the existing files by these names, so a misspelt one would be
            // passed over in silence and the check would succeed.
            if (names.FirstOrDefault(static name => !IsTune(name) && !File.Exists(Assets.Locate($"sounds/{name}.sound"))) is { } missing)
                throw new FormatException($"there is neither a sound nor a tune named '{missing}'");
            return Report.Write(Assets.Root, names) ? 0 : 1;
        case ["--help" or "-h"]:
            Console.WriteLine(usage);
            return 0;
        default:
            Console.Error.WriteLine(usage);
            return 2;
    }
}
catch (Exception wrong) when (wrong is FormatException or IOException)
{
    Console.Error.WriteLine(wrong.Message);
    return 1;
}

static bool IsTune(string name) => File.Exists(Assets.Locate($"music/{name}.tune"));

// Clips count from 1 for the user and from 0 for the sound: clip 1 renders index 0.
static Recording Render(Sound sound, int clip, Studio studio)
    => clip >= 1 && clip <= sound.Clips ? sound.Render(clip - 1, studio) : throw new FormatException($"there is no clip {clip}: 1 to {sound.Clips}");
