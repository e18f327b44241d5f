/*
 * Renders sounds and tunes as the player would hear them and prints one line of measurements for
 * each, with complaints at its end. Write goes through the assets in order of name, turns each
 * recording into samples with Heard and passes them to Line, whose verdicts add up to the result.
 * Tunes get an additional report on their notes from Score. Tuning of the instruments is printed
 * only when no names are given, and like Score it does not influence the result.
 */
using System.Diagnostics;

using Lirra.Runtime;
using Lirra.Runtime.Synthesis;

namespace Lirra.Sounds;

/// <summary>Measures what nobody has time to listen to again and again.</summary>
static class Report
{
    /// <returns>False when something is out of bounds.</returns>
    public static bool Write(string folder, string[] names)
    {
        var studio = new Studio(Read);
        var good = true;
        if (names is [])
            foreach (var name in Names("instruments"))
                Tuning(name, studio);

        Console.WriteLine("name                        clip seconds   peak  loud small  ends offset 2-5k% >8k% centre   pan   ms");
        foreach (var name in Names("sounds"))
        {
            var sound = studio.Sound(name);
            for (var clip = 0; clip < sound.Clips; clip++)
            {
                var watch = Stopwatch.StartNew();
                using var samples = Heard(sound.Render(clip, studio), studio.Rate);
                // The &= does not short-circuit, so later lines are still measured and printed
                // after a bad one. The time includes the conversion in Heard, as the watch is read
                // last.
                good &= Line($"{name,-28}{clip + 1,4}", samples, sound.Loops, sound.Loudness, loudness => loudness.Loudest, watch.Elapsed);
            }
        }
        foreach (var name in Names("music"))
        {
            var fresh = new Studio(Read);      // what the player waits for
            var watch = Stopwatch.StartNew();
            var tune = fresh.Tune(name);
            using var samples = Heard(tune.Render(fresh), fresh.Rate);
            // A tune is held to its Overall loudness, a sound to its Loudest.
            good &= Line($"{name,-32}", samples, tune.Loops, tune.Loudness, loudness => loudness.Overall, watch.Elapsed);
            Score(tune, fresh);
        }
        return good;

        string Read(string file) => File.ReadAllText(Path.Combine(folder, file));

        // No names means all files of the group; otherwise names from the other group simply find
        // nothing here.
        IEnumerable<string> Names(string group) => Directory.GetFiles(Path.Combine(folder, group))
            .Select(file => Path.GetFileNameWithoutExtension(file)).Where(name => names is [] || names.Contains(name)).Order();
    }

    /// <summary>What a player hears of it.</summary>
    public static Samples Heard(Recording recording, int rate)
    {
        // The recording interleaves left and right as 16-bit values, so two of them make one
        // sample here: index 3 comes from values 6 and 7.
        var heard = new Samples(recording.Length / 2, rate);
        for (var i = 0; i < heard.Length; i++)
            (heard.Left[i], heard.Right[i]) = (recording.Samples[2 * i] / (float)short.MaxValue, recording.Samples[2 * i + 1] / (float)short.MaxValue);
        // Keeps the recording reachable until the last value has been read, so it cannot be
        // finalized during the loop.
        GC.KeepAlive(recording);
        return heard;
    }

    static bool Line(string name, Samples sound, bool loops, double wanted, Func<Loudness, double> loudness, TimeSpan time)
    {
        double peak = 0, sum = 0, left = 0, right = 0, steepest = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            peak = Math.Max(peak, Math.Max(Math.Abs(sound.Left[i]), Math.Abs(sound.Right[i])));
            sum += sound.Left[i] + sound.Right[i];
            left += sound.Left[i] * sound.Left[i];
            right += sound.Right[i] * sound.Right[i];
            // The largest step between neighbouring samples on the left, as a measure for the seam
            // of a loop.
            if (i > 0)
                steepest = Math.Max(steepest, Math.Abs(sound.Left[i] - sound.Left[i - 1]));
        }

        // Where it starts and ends: the jump from silence, or, in a loop, from its end to its beginning.
        double ends = loops
            ? Math.Abs(sound.Left[0] - sound.Left[^1])
            : new[] { sound.Left[0], sound.Right[0], sound.Left[^1], sound.Right[^1] }.Max(Math.Abs);
        // The sum holds both channels, hence the additional division by 2.
        var offset = Math.Abs(sum / sound.Length / 2);
        using var phone = SmallSpeaker(sound);
        // The phone's loudness is kept as a difference: -7 means that 7 dB are lost on the small
        // speaker.
        double loud = loudness(new Loudness(sound)), small = loudness(new Loudness(phone)) - loud;

        // The window doubles until it covers the sound, but stops at 131072 samples: a sound of
        // 50000 gets 65536.
        var size = 2048;
        while (size < sound.Length && size < 1 << 17)
            size *= 2;
        double total = 0, harsh = 0, air = 0, centre = 0;
        // Windows overlap by half because each fades at its edges. The first starts half a window
        // early, so that the beginning of the sound lies in the middle, where it counts in full.
        for (var start = -size / 2; start < sound.Length; start += size / 2)
        {
            var spectrum = new Spectrum(sound, start, size);
            total += spectrum.Total;
            harsh += spectrum.Between(2000, 5000);
            air += spectrum.Between(8000, 20000);
            // Averages the centres as octaves, weighed by power, so quiet windows hardly move the
            // result. Math.Pow turns it back into Hz when it is printed.
            centre += spectrum.Total * Math.Log2(spectrum.Centre + 1e-9);
        }
        harsh *= 100 / total;
        air *= 100 / total;

        // One complaint is enough to make the result false.
        var wrong = new List<string>();
        if (peak > 0.85) wrong.Add("too near to full scale");
        if (loud < wanted - 0.5) wrong.Add("pressed by the limiter");
        // A loop may jump at its seam by half of its own steepest step, as that does not stand
        // out. Other sounds must start and end within 0.001 of silence.
        if (ends > Math.Max(0.001, loops ? steepest / 2 : 0)) wrong.Add("clicks");
        if (offset > 0.002) wrong.Add("offset");
        // The share of 2 to 5 kHz becomes a level of its own: at a loudness of -14 dB, 10 % gives
        // -24 and just passes, 20 % gives about -21 and is harsh.
        if (loud + 10 * Math.Log10(harsh / 100) > -24) wrong.Add("harsh");
        if (small < -7) wrong.Add("lost on a phone");
        // Pan is the power on the right against the left in dB: positive leans to the right, 0 is
        // the middle.
        Console.WriteLine($"{name}{sound.Seconds,8:0.00}{Decibels(peak),7:0.0}{loud,6:0.0}{small,6:0.0}{ends,6:0.000}{offset,7:0.0000}" +
            $"{harsh,6:0.0}{air,5:0.0}{Math.Pow(2, centre / total),7:0}{10 * Math.Log10(right / left),6:0.0}{time.TotalMilliseconds,5:0}  {string.Join(", ", wrong)}");
        return wrong is [];
    }

    /// <summary>What is left of a sound on a telephone, which has hardly anything below 400 Hz.</summary>
    static Samples SmallSpeaker(Samples sound)
    {
        var heard = new Samples(new(sound.Left, sound.Rate), new(sound.Right, sound.Rate), sound.Rate);
        // The cutoff is given as a share of the sample rate: 400 Hz at 40000 is 0.01. Each channel
        // runs through a filter of its own.
        new Filter(Filter.Kind.High, 0.7).Run(heard.Left, 400.0 / sound.Rate);
        new Filter(Filter.Kind.High, 0.7).Run(heard.Right, 400.0 / sound.Rate);
        return heard;
    }

    /// <summary>Loudness and error of pitch from the second to the seventh octave, at every D.</summary>
    static void Tuning(string name, Studio studio)
    {
        Console.Write($"{name,-12}");
        for (var octave = 2; octave <= 7; octave++)
        {
            var pitch = Pitch.Parse($"D{octave}");
            var instrument = studio.Instrument(name);
            // The instrument plays into the studio's Sketch, which is read right after, before the
            // next note.
            instrument.Play(studio.Sketch, pitch, 1, 0);
            using var note = new Samples(new(studio.Sketch.Left, studio.Rate), new(studio.Sketch.Right, studio.Rate), studio.Rate);
            // Listens from 20 ms after the start, past the first attack. Nearest searches within
            // about a semitone, so a note that is further off does not show its true error.
            double wanted = Pitch.Frequency(pitch), heard = new Spectrum(note, note.Rate / 50, 1 << 15).Nearest(wanted);
            // The error is in cents, 1200 to the octave: 443 Hz heard for 440 gives +12.
            Console.Write($"  D{octave} {instrument.Gain + new Loudness(note).Loudest,5:0.0} {1200 * Math.Log2(heard / wanted),4:+0;-0;0}c");
        }
        Console.WriteLine();
    }

    static double Decibels(double level) => 20 * Math.Log10(level + 1e-9);

    /// <summary>What a score says about itself: its notes outside the key, and the semitones that rub against each other.</summary>
    static void Score(Tune tune, Studio studio)
    {
        Console.WriteLine($"  {tune.Bars} bars, {tune.Seconds:0.0} s, {tune.Notes.Count} notes");
        Console.WriteLine("  balance: " + string.Join(", ", tune.Balance(studio).OrderByDescending(part => part.Loudness).Select(part => $"{part.Part} {part.Loudness:0.0}")));
        // Reduces the key to its place within the octave; the octave 4 is only there to make a
        // name that can be parsed.
        var tonic = (int)Pitch.Parse(tune.Key + "4") % 12;
        var notes = tune.Notes.Where(note => note.Pitch != null).Select(note => (Pitch: note.Pitch!.Value, note.Part, note.Bar, note.At, note.Held)).ToArray();
        // Bit n of the mask tells whether n semitones above the tonic belong to the major scale:
        // 0, 2, 4, 5, 7, 9 and 11 do. A note 6 above it finds a 0 and is listed, once for each
        // bar.
        var foreign = notes.Where(note => (0b101010110101 >> (note.Pitch - tonic) % 12 & 1) == 0).Select(note => (note.Bar, note.Pitch % 12)).Distinct();
        // Adding 60 makes a full pitch out of the place in the octave; the last character of its
        // name, the octave, is cut off again.
        Console.WriteLine("  outside the key: " + string.Join(", ", foreign.GroupBy(note => note.Item2, note => note.Bar)
            .Select(notes => $"{Pitch.Name(notes.Key + 60)[..^1]} in {string.Join(" ", notes.Order())}")));

        // Compares each note with each other one for a distance of a semitone, or of an octave
        // more. The overlap is the earlier end minus the later start: 1.0 to 2.0 s against 1.5 to
        // 3.0 s gives 0.5 s, and a negative value means they never meet.
        var rubs = from low in notes
                   from high in notes
                   where high.Pitch - low.Pitch is 1 or 13
                   let together = Math.Min(low.At + low.Held, high.At + high.Held) - Math.Max(low.At, high.At)
                   where together > 0.1
                   select $"    bar {high.Bar}: {high.Part.Name} {Pitch.Name(high.Pitch)} on {low.Part.Name} {Pitch.Name(low.Pitch)} for {together:0.0} s";
        // Repeats within a bar give the same text and are printed once.
        foreach (var rub in rubs.Distinct())
            Console.WriteLine(rub);
    }
}
