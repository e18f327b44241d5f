/*
 * Turns a score into a list of timed notes and renders that list. The constructor first reads all
 * lines, filing chords and parts by name and each row under the latest section, and only then
 * performs the sections one after another. Bars and Seconds grow as it goes and serve as the
 * offset of the section being performed. Render and Balance leave the notes as they are and share
 * Play, which works out equal notes once and adds them to a mix.
 */
namespace Lirra.Runtime.Synthesis;

/// <summary>A score: the header names chords and parts, then section follows section.</summary>
sealed class Tune
{
    /// <param name="At">In seconds.</param>
    /// <param name="Pitch">None for a beat on an instrument without pitch.</param>
    public sealed record Note(Part Part, int Bar, double At, double Held, int? Pitch, double Gain);

    /// <summary>
    /// Gain is in decibels, Pan runs from -1 to 1, and Strum and Loose are in seconds.
    /// </summary>
    public sealed record Part(string Name, string Instrument, double Gain, double Pan, double Send, double Strum, double Loose);

    /// <summary>Notes are held in eighths of a second, rounded up: few different ones to work out, and legato stays legato.</summary>
    const double Lengths = 8;

    readonly Dictionary<string, int[]> chords = [];
    readonly Dictionary<string, Part> parts = [];
    /// <summary>
    /// Ordered by section and row, not by time. Perform relies on a row's newest notes standing at
    /// the end, and Play numbers notes by their place here.
    /// </summary>
    readonly List<Note> notes = [];
    readonly int beats;
    readonly double room;

    public Tune(IEnumerable<TextLine> lines)
    {
        var header = lines.First();
        if (header.Keyword != "tune")
            throw header.Error("a tune starts with the line: tune tempo=100 beats=4");
        double tempo = header.Number("tempo", 100), swing = header.Number("swing", 0.5);
        beats = (int)header.Number("beats", 4);
        room = header.Number("room", 1.6);
        Loudness = header.Number("loudness", -20);
        Loops = header.Text("loop", "yes") == "yes";
        Key = header.Text("key", "C");
        header.Done();

        var sections = new Dictionary<string, Section>();
        Section? section = null;
        foreach (var line in lines.Skip(1))
            switch (line.Keyword)
            {
                case "chord":
                    // Chords are looked up only after all lines are read, so a chord may stand
                    // below the rows that use it, and the last definition of a name counts
                    // everywhere.
                    chords[line.Word(0)] = line.Understand(() => line.Words[1..].Select(word => (int)Pitch.Parse(word)).ToArray());
                    break;
                case "part":
                    parts[line.Word(0)] = new Part(line.Word(0), line.Word(1), line.Number("gain", 0), line.Number("pan", 0),
                        line.Number("send", -14), line.Number("strum", 0), line.Number("loose", 0.006));
                    line.Done();
                    break;
                case "section":
                    var like = line.Text("like");
                    if (like != "" && !sections.ContainsKey(like))
                        throw line.Error($"there is no section '{like}' before this one");
                    // The copy is taken here, when the earlier section is already complete,
                    // because rows go only to the latest section.
                    section = new Section(line.Curve("tempo", tempo), beats, swing, like == "" ? null : sections[like]);
                    if (!sections.TryAdd(line.Word(0), section))
                        throw line.Error($"there are two sections '{line.Word(0)}'");
                    line.Done();
                    break;
                default:
                    if (section == null || line.Keyword != "harmony" && !parts.ContainsKey(line.Keyword))
                        throw line.Error($"'{line.Keyword}' is not a part of this tune");
                    section.Add(line);
                    break;
            }

        // While a section's rows are performed, Bars and Seconds must still hold the totals of the
        // sections before it, so they are raised only afterwards.
        foreach (var next in sections.Values)
        {
            foreach (var (part, row) in next.Rows)
                Perform(next, parts[part], row);
            Bars += next.Harmony.Bars.Count;
            Seconds += next.Seconds(next.Harmony.Bars.Count);
        }
    }

    /// <summary>The major key it is written in, by its tonic.</summary>
    public string Key { get; }
    public bool Loops { get; }
    public double Loudness { get; }
    public double Seconds { get; }
    public int Bars { get; }
    public IReadOnlyList<Note> Notes => notes;

    public Recording Render(Studio studio)
        => Tape.Record(Length(studio), studio.Rate, Loops, room, mix => Play(notes, mix, studio), loudness => Loudness - loudness.Overall);

    /// <summary>How loud each part is by itself, in LUFS before the whole is brought to its loudness.</summary>
    public IEnumerable<(string Part, double Loudness)> Balance(Studio studio)
    {
        foreach (var part in notes.GroupBy(note => note.Part))
        {
            // The whole tune is one stretch here, and no reverb is added, so the room does not
            // count towards a part's loudness.
            using var mix = new Mix(0, Length(studio), Length(studio), Loops, studio.Rate);
            Play(part, mix, studio);
            yield return (part.Key.Name, new Loudness(mix.Heard).Overall);
        }
    }

    /// <summary>
    /// A loop must end exactly where its first bar comes round again; otherwise four seconds are
    /// left for the last notes to die away, and Tape cuts what is silent.
    /// </summary>
    int Length(Studio studio) => (int)Math.Round((Loops ? Seconds : Seconds + 4) * studio.Rate);

    static void Play(IEnumerable<Note> notes, Mix mix, Studio studio)
    {
        // Equal notes are worked out once and added wherever they sound.
        var different = notes.Select((note, count) => (Note: note, Instrument: studio.Instrument(note.Part.Instrument), Count: count))
            .GroupBy(entry => (entry.Instrument, Pitch: entry.Note.Pitch ?? entry.Instrument.Home, Held: Math.Ceiling(entry.Note.Held * Lengths) / Lengths,
                Take: entry.Instrument.Take(entry.Count)), entry => entry.Note);
        foreach (var equal in different)
        {
            var (instrument, pitch, held, take) = equal.Key;
            var seconds = instrument.Length(pitch, held);
            Note[] heard = [.. equal.Where(note => mix.Hears(note.At, seconds))];
            if (heard.Length > 0)
                instrument.Play(studio.Sketch, pitch, held, take);
            foreach (var note in heard)
                mix.Add(studio.Sketch, note.At, note.Gain + instrument.Gain, note.Part.Pan, note.Part.Send);
        }
    }

    /// <summary>Turns a row of bars into notes. The steps of a bar share it evenly.</summary>
    void Perform(Section section, Part part, Section.Row row)
    {
        // The seed comes from the count of notes so far, so the same score gives the same seeds.
        var chance = new Chance((uint)notes.Count);
        var sounding = notes.Count;      // the first of the notes that a '-' makes longer
        for (var bar = 0; bar < section.Harmony.Bars.Count; bar++)
        {
            // A shorter row starts over: two bars in a section of eight are played four times.
            var text = row.Bars[bar % row.Bars.Count];
            var steps = Section.Steps(text);
            // With 4 beats, 1, 2, 4, 8 or 16 steps pass by the first test and 12 by the second,
            // while 3 or 6 are refused. A bracket counts as one step, and what is inside it is not
            // tested.
            if (beats * 4 % steps.Length != 0 && steps.Length % beats != 0)
                throw row.Line.Error($"{steps.Length} steps do not share a bar of {beats} beats: {text}");
            PerformSteps(steps, bar, 1);
        }

        void PerformSteps(string[] steps, double point, double length)
        {
            // Point and length are in bars. If the third of four steps is (1 2 3), it starts at
            // 0.5 with length 0.25, and its inner steps fall at 0.5, 0.583 and 0.667.
            for (var i = 0; i < steps.Length; i++)
                PerformStep(steps[i], point + length * i / steps.Length, length / steps.Length);
        }

        void PerformStep(string step, double point, double length)
        {
            // Taking the difference of two times lets tempo changes and swing shape the held time
            // as well as the start.
            double start = section.Seconds(point), held = section.Seconds(point + length) - start;
            if (step[0] == '(')
                PerformSteps(Section.Steps(step.Trim('(', ')')), point, length);
            else if (step == "-")
                for (var i = sounding; i < notes.Count; i++)
                    notes[i] = notes[i] with { Held = notes[i].Held + held };
            else
            {
                // Set before a rest returns, so that a '-' after a rest, or at the start of a row,
                // finds no notes to lengthen.
                sounding = notes.Count;
                if (step == ".")
                    return;
                // Decibels add up here. Chance is drawn once for gain and then once for lateness,
                // so the tones of a step share both; another draw would change the later notes of
                // the row.
                var gain = part.Gain + row.Gain.At(point) + Weight(point) + 0.8 * chance.Next() + (step.EndsWith('!') ? 3 : step.EndsWith('?') ? -4 : 0);
                var late = part.Loose * (1 + chance.Next());
                foreach (var tone in step.TrimEnd('!', '?').Split('+'))
                {
                    var pitch = row.Line.Understand(() => Tone(tone, section.Harmony, point));
                    // Bars count from 1 through the whole tune: after 8 earlier bars, point 2.5
                    // lies in bar 11. The tiny addition keeps a point just below a whole number
                    // from falling into the bar before.
                    notes.Add(new Note(part, Bars + (int)(point + 1e-9) + 1, Seconds + start + late, held, pitch, gain));
                    late += part.Strum;
                }
            }
        }
    }

    /// <summary>The first beat carries the bar, the other beats lean on it, and what lies between is light.</summary>
    double Weight(double point)
    {
        var beat = point * beats;
        // With 4 beats, point 1 gives 0, point 0.25 (beat 1) gives -1 and point 0.125 (beat 0.5)
        // gives -2.5. The bar is tested first because its start is also a whole beat.
        return Near(point) ? 0 : Near(beat) ? -1 : -2.5;

        static bool Near(double value) => Math.Abs(value - Math.Round(value)) < 0.001;
    }

    /// <summary>A note name, "x" for a beat, or the number of a voice in the chord of the moment, with ' or , for an octave up or down.</summary>
    int? Tone(string text, Section.Row harmony, double point)
    {
        if (text == "x")
            return null;
        if (!char.IsDigit(text[0]))
            return (int)Pitch.Parse(text);

        // The chords of a bar share it evenly: for the bar 'Am F', point 2.5 is bar 2, name 1,
        // which is F.
        var bar = (int)(point + 1e-9);
        var names = Section.Steps(harmony.Bars[bar]);
        var name = names[(int)((point - bar) * names.Length + 1e-9)];
        if (!chords.TryGetValue(name, out var voices))
            throw new FormatException($"the chord '{name}' is not defined");
        // Voices count from 1, and those beyond the chord start over an octave higher. With voices
        // 57, 60 and 64, "4'" takes 57 and adds one octave for wrapping and one for the mark,
        // giving 81; "2," gives 48.
        var voice = text[0] - '1';
        return voices[voice % voices.Length] + 12 * (voice / voices.Length + text.Count(mark => mark == '\'') - text.Count(mark => mark == ','));
    }
}
