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
            var samples = Report.Heard(File.Exists(Assets.Locate($"music/{name}.tune"))
                ? studio.Tune(name).Render(studio)
                : studio.Sound(name).Render(rest is [var clip] ? int.Parse(clip) - 1 : 0, studio), studio.Rate);
            if (args[0] == "render")
                WaveFile.Write(target, samples);
            else
                Spectrogram.Write(target, samples);
            return 0;
        case ["check", .. var names]:
            return Report.Write(Assets.Root, names) ? 0 : 1;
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
