/*
 * Turns one line of settings into a layer of sound and adds it to a sketch. The constructor reads
 * the settings once into readonly fields; Play then splits the layer into crumbs, and each crumb
 * into a left and right copy if it is wide. PlayOnce renders each of these block by block: wave,
 * filters, then a ramp of loudness. Oscillator, string and filters are made anew in each PlayOnce,
 * so notes share no state and the same seed gives the same sound.
 */
namespace Lirra.Runtime.Synthesis;

/// <summary>One wave with its envelope, filters and place between left and right. A patch is a few of these on top of each other.</summary>
sealed class Layer
{
    public enum Wave { Sine, Triangle, Saw, Pulse, Noise, Pluck }

    /// <summary>Everything but the wave itself moves in steps of this many samples.</summary>
    public const int Block = 64;

    readonly Wave wave;
    readonly double start, ratio, resonance, follow, wide;
    readonly double fm, duty, pick, softness, damp;
    /// <summary>
    /// Noise leaves vibrato unread, and PlayOnce looks at its depth for every wave, hence the
    /// zeros.
    /// </summary>
    readonly double[] vibrato = [0, 0], tremolo, scatter;
    readonly Curve? pitch, low, band, high;
    readonly Curve gain, pan, index = new(1);
    readonly Envelope envelope;

    public Layer(TextLine line)
    {
        if (!Enum.TryParse(line.Keyword, ignoreCase: true, out wave))
            throw line.Error($"'{line.Keyword}' is no wave; there are {string.Join(", ", Enum.GetNames<Wave>()).ToLowerInvariant()}");

        if (line.Words.Length > 0)
            throw line.Error($"'{line.Words[0]}' has no place here; a layer is described by settings such as decay=0.3");

        start = line.Number("at", 0);
        gain = line.Curve("gain", 0);
        pan = line.Curve("pan", 0);
        envelope = new Envelope(
            line.Number("attack", 0.002), line.Number("hold", 0), line.Number("decay", 0.3), line.Number("sustain", 0),
            line.Text("release") == "" ? null : line.Number("release", 0));
        // Without a release, only the decay to silence bounds Envelope.Length; with sustain as
        // well it would be infinite, and PlayOnce counts its blocks from it.
        if (envelope.Sustain > 0 && envelope.Release == null)
            throw line.Error("a layer with sustain needs a release, or it never ends");

        low = line.Pitches("low");
        band = line.Pitches("band");
        high = line.Pitches("high");
        resonance = line.Number("q", 0.7);
        follow = line.Number("follow", 0);

        scatter = line.Numbers("scatter", 1, 0, 0);
        if (scatter[0] is < 1 or > 500)
            throw line.Error("scatter makes 1 to 500 crumbs");
        tremolo = line.Numbers("tremolo", 0, 6);
        wide = line.Number("wide", 0);
        if (wave != Wave.Noise)
        {
            pitch = line.Pitches("pitch");
            ratio = line.Number("ratio", 1);
            vibrato = line.Numbers("vibrato", 0, 5);
        }

        switch (wave)
        {
            case Wave.Sine:
                fm = line.Number("fm", 0);
                index = line.Curve("index", 1);
                break;
            case Wave.Pulse:
                duty = line.Number("duty", 0.5);
                break;
            case Wave.Pluck:
                pick = line.Number("pick", 0.3);
                softness = line.Number("soft", 3000);
                damp = line.Number("damp", 0.3);
                break;
        }
        line.Done();
    }

    /// <summary>Seconds until the layer has died away.</summary>
    /// <param name="up">Semitones from the pitch for which the patch is written to the one that is played.</param>
    /// <param name="held">Seconds for which the note is held.</param>
    public double Length(double up, double held) => start + scatter[1] + Level(up).Length(held);

    /// <summary>Adds the layer to a sound that is long enough for it.</summary>
    /// <param name="home">The pitch for which the patch is written.</param>
    public void Play(Sketch into, double home, double up, double held, uint seed)
    {
        var chance = new Chance(seed);
        var (grains, span, spread) = ((int)scatter[0], scatter[1], scatter[2]);
        for (var grain = 0; grain < grains; grain++)
        {
            // A handful of crumbs: dense at first, each one a little different.
            var single = grains == 1;
            // The power crowds crumbs towards the start: a share of 0.5 becomes 0.35, so with a
            // span of 0.4 s half of them fall within the first 0.14 s.
            var at = start + (single ? 0 : span * Math.Pow(chance.Share(), 1.5));
            var shift = single ? 0 : spread * chance.Next();
            var softer = single ? 0 : -9 * chance.Share();
            var aside = single ? 0 : 0.7 * chance.Next();
            var grainSeed = seed + 977u * (uint)grain;

            // The copies lie wide/200 semitones below and above, so wide=12 sets them 0.12
            // semitones apart. Each is 3 dB softer, as two of them add up to about the power of
            // one, and gets its own seed so that noise differs between the sides.
            if (wide == 0)
                PlayOnce(into, home, up, shift, held, at, softer, aside, grainSeed);
            else
                foreach (var side in (int[])[-1, 1])
                    PlayOnce(into, home, up, shift + side * wide / 200, held, at, softer - 3, aside + side * 0.8, grainSeed + (uint)(side + 1));
        }
    }

    /// <summary>High notes of everything struck or plucked die sooner. A string fades by itself; its envelope only ends it.</summary>
    Envelope Level(double up)
    {
        // Halves the decay for every two octaves up: 0.3 s becomes 0.15 s at up=24 and 0.6 s at
        // up=-24. With sustain it stays as written.
        var decay = envelope.Sustain > 0 ? envelope.Decay : envelope.Decay * Math.Pow(2, -up / 24);
        // The decay becomes the hold, which PlayOnce also hands to the string as its ringing time;
        // a hold in the text has no effect on a pluck.
        return wave == Wave.Pluck ? envelope with { Hold = decay, Decay = 0.05 } : envelope with { Decay = decay };
    }

    void PlayOnce(Sketch into, double home, double up, double shift, double held, double at, double softer, double aside, uint seed)
    {
        var rate = into.Rate;
        var level = Level(up);
        // The division rounds down, so one more block covers the rest: 0.302 s at 48000 are 226.5
        // blocks, and 227 are played.
        int first = (int)Math.Round(at * rate), blocks = (int)(level.Length(held) * rate) / Block + 1;

        var step = Step(0);
        var place = Place(0);
        bool bends = pitch is { IsConstant: false } || vibrato[0] != 0, moves = !gain.IsConstant || !pan.IsConstant;

        var oscillator = new Oscillator(seed);
        var plucked = wave == Wave.Pluck ? new PluckedString(step, level.Hold * rate, damp * rate, pick, softness / rate, rate) : null;
        var highPass = new Filter(Filter.Kind.High, resonance);
        var bandPass = new Filter(Filter.Kind.Band, resonance);
        var lowPass = new Filter(Filter.Kind.Low, resonance);

        // Oscillator fills whole vectors only, so Block has to stay a multiple of the vector
        // width.
        Span<float> block = stackalloc float[Block];
        var loudness = level.At(0, held);
        for (var i = 0; i < blocks; i++)
        {
            var time = (double)i * Block / rate;
            if (bends) step = Step(time);
            if (moves) place = Place(time);

            switch (wave)
            {
                case Wave.Noise: oscillator.Noise(block); break;
                case Wave.Sine when fm == 0: oscillator.Sine(block, step); break;
                case Wave.Sine: oscillator.Bell(block, step, fm, index.At(time)); break;
                case Wave.Triangle: oscillator.Triangle(block, step); break;
                case Wave.Saw: oscillator.Saw(block, step); break;
                case Wave.Pulse: oscillator.Pulse(block, step, duty); break;
                case Wave.Pluck: plucked!.Fill(block); break;
            }
            // Filters remember their last samples, so each runs over every block in order. Cutoffs
            // are worked out anew per block.
            if (high != null) highPass.Run(block, Cutoff(high, time));
            if (band != null) bandPass.Run(block, Cutoff(band, time));
            if (low != null) lowPass.Run(block, Cutoff(low, time));

            // The level is taken at the block's end and becomes the start of the next ramp, so
            // that blocks join without a step. The last edge lies past the envelope's length,
            // where the level is zero.
            var next = level.At((double)(i + 1) * Block / rate, held) * Swing(time) * Even(time);
            into.Add(block, first + i * Block, loudness, next, place);
            loudness = next;
        }

        double Step(double time)
        {
            // Vibrato grows to its full depth, in semitones, over 0.4 s; at 0.1 s it has a
            // quarter.
            var wobble = vibrato[0] == 0 ? 0
                : vibrato[0] * Math.Min(1, time / 0.4) * Math.Sin(2 * Math.PI * vibrato[1] * time);
            // A pitch curve takes the place of home, but the played note still shifts it. The
            // result is in turns per sample.
            return Pitch.Frequency((pitch?.At(time) ?? home) + up + shift + wobble) * ratio / rate;
        }

        // With follow=0.5, a note 12 semitones up raises the cutoff by 6. Noise has no pitch, so
        // the shift of crumbs and sides moves its filters instead.
        double Cutoff(Curve curve, double time) => Pitch.Frequency(curve.At(time) + follow * up + (wave == Wave.Noise ? shift : 0)) / rate;

        // Starts at the quietest point: a depth of 0.4 swings between 0.6 and 1.
        double Swing(double time) => tremolo[0] == 0 ? 1 : 1 - tremolo[0] * (0.5 + 0.5 * Math.Cos(2 * Math.PI * tremolo[1] * time));

        // Noise stays equally loud, however much of it the filters let through, and as loud as a sine.
        double Even(double time)
        {
            if (wave != Wave.Noise)
                return 1;
            // Widths are fractions of the sample rate. Unfiltered noise has 0.5 and a power of
            // 1/3; the factor squared is 0.75/0.5 = 1.5, which gives 1/2, the power of a full
            // sine. The floor of 0.002 caps the factor near 19, also where the filters leave no
            // band between them.
            double top = low == null ? 0.5 : Cutoff(low, time), bottom = high == null ? 0 : Cutoff(high, time);
            var width = band == null ? top - bottom : Math.Min(top - bottom, Math.PI / 2 * Cutoff(band, time) / resonance);
            return Math.Sqrt(0.75 / Math.Max(width, 0.002));
        }

        (float, float) Place(double time) => Stereo.Place(gain.At(time) + softer, pan.At(time) + aside);
    }
}
