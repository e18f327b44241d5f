/*
 * Reads a sound effect from its lines and renders one clip of it at a time. After the header, a
 * 'play' line adds notes of an instrument, and any other line adds a layer to the patch. Render
 * moves both by the distance from home to the clip's pitch and gives Tape a callback that plays
 * them. Patch and notes share the studio's one sketch, so each must be in the mix before the next
 * is played.
 */
namespace Lirra.Runtime.Synthesis;

/// <summary>A sound effect: layers of its own and notes of instruments, in one or several clips.</summary>
sealed class Sound
{
    readonly Patch patch;
    readonly double[] clips;
    readonly double room, send, loop;
    readonly List<Note> notes = [];

    sealed record Note(string Instrument, double Pitch, double At, double Gain, double Pan, double Held);

    public Sound(IEnumerable<TextLine> lines)
    {
        var header = lines.First();
        if (header.Keyword != "sound")
            throw header.Error("a sound starts with the line: sound loudness=-24");
        var home = header.Text("home", "D5");
        patch = new Patch(header.Understand(() => Pitch.Parse(home)));
        clips = header.Understand(() => header.Text("clips", home).Split(',').Select(Pitch.Parse).ToArray());
        room = header.Number("room", 0.9);
        send = header.Number("send", double.NegativeInfinity);
        loop = header.Number("loop", 0);
        Loudness = header.Number("loudness", -24);
        Delay = header.Number("delay", 0.05);
        MutesMusic = header.Text("muteMusic", "no") == "yes";
        header.Done();

        foreach (var line in lines.Skip(1))
            if (line.Keyword == "play")
                notes.AddRange(Phrase(line));
            else
                patch.Add(new Layer(line));
    }

    public double Loudness { get; }

    /// <summary>Seconds before the sound may start again.</summary>
    public double Delay { get; }

    /// <summary>Whether the music steps back while the sound plays.</summary>
    public bool MutesMusic { get; }

    public bool Loops => loop > 0;
    public int Clips => clips.Length;

    public Recording Render(int clip, Studio studio)
    {
        // In semitones: with home D5 (74), a clip at E5 (76) raises the notes by 2.
        var up = clips[clip] - patch.Home;
        // The patch's own length also gives Max a value when there are no notes.
        var end = notes.Select(note => note.At + studio.Instrument(note.Instrument).Length(note.Pitch + up, note.Held))
            .Append(patch.Length(clips[clip], 0)).Max();
        // A loop lasts exactly its set time, so nothing is added for the room. Without a finite
        // send, Tape gets room 0 and builds no reverb.
        return Tape.Record((int)((Loops ? loop : end + room) * studio.Rate), studio.Rate, Loops, double.IsFinite(send) ? room : 0, Play,
            loudness => Loudness - loudness.Loudest);

        // Tape calls this once for each stretch, so it has to repeat itself exactly: the seed
        // depends on the clip alone.
        void Play(Mix mix)
        {
            patch.Play(studio.Sketch, clips[clip], 0, (uint)clip * 7919);
            mix.Add(studio.Sketch, 0, 0, 0, send);
            foreach (var note in notes)
            {
                var instrument = studio.Instrument(note.Instrument);
                instrument.Play(studio.Sketch, note.Pitch + up, note.Held, clip);
                mix.Add(studio.Sketch, note.At, note.Gain + instrument.Gain, note.Pan, send);
            }
        }
    }

    /// <summary>An instrument and its notes, each with its time: play harp D4 A4@0.1</summary>
    static IEnumerable<Note> Phrase(TextLine line)
    {
        var instrument = line.Word(0);
        double gain = line.Number("gain", 0), pan = line.Number("pan", 0), held = line.Number("held", 0.5);
        line.Done();
        return line.Words[1..].Select(word => line.Understand(() =>
        {
            // Without '@' a note starts at 0 seconds.
            var parts = word.Split('@');
            return new Note(instrument, Pitch.Parse(parts[0]), parts.Length > 1 ? TextLine.ReadNumber(parts[1]) : 0, gain, pan, held);
        })).ToArray();
    }
}
