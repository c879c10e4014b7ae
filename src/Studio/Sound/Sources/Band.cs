/*
 * Maps names to ready-made sound sources, which Voices.Play looks up, asks for samples and then
 * brings to one common loudness. What is hit or plucked is a Struck, what is blown, bowed or sung
 * is a Held, noise is a Wind, grunts and cheers are a Throat, and the snare has a class of its
 * own. String and Skin work out the Struck settings that plucked strings and drums have in common.
 * The table is built once and its instances serve every later note, so a source must not store
 * anything about a single note; Held keeps a cache of waves, in a concurrent dictionary.
 */
using static Kestrin.Studio.Sound.Sources.Throat;

namespace Kestrin.Studio.Sound.Sources;

/// <summary>
/// Everything that can sound, by name. Effects and music draw on the same list, which is why a reward
/// fits into whatever piece is playing.
/// </summary>
static class Band
{
    /// <summary>
    /// Names are matched exactly, case included, and Voices.Play throws on an unknown one. A name
    /// entered twice raises no error: the later entry replaces the earlier. In a Struck, Ratios
    /// must rise, because Play stops at the first partial above 14000 Hz, and Levels needs a value
    /// for every ratio. Ring holds at 440 Hz and is scaled from there: the marimba's 1.1 s becomes
    /// 1.1 * 2^0.8, about 1.9 s, at 220 Hz. The bell's partial at 0.5 lies below the pitch, so a
    /// soft stroke raises it instead of weakening it: 0.35 becomes about 0.62 at force 0.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, ISource> All = new Dictionary<string, ISource>
    {
        // Wood
        ["marimba"] = new Struck([1, 3.93, 9.2], [1, 0.32, 0.1], Ring: 1.1, RingByPitch: 0.8, Knock: (0.12, 500, 0.004)),
        ["xylophone"] = new Struck(
            [1, 3, 6.1],
            [1, 0.35, 0.1],
            Ring: 0.45,
            RingByPitch: 0.5,
            RingByRatio: 0.7,
            Knock: (0.25, 1100, 0.003)
        ),
        ["woodblock"] = new Struck(
            [1, 1.52, 2.6],
            [1, 0.4, 0.15],
            Ring: 0.11,
            RingByPitch: 0.3,
            Bend: 1.04,
            Knock: (0.3, 900, 0.003)
        ),
        ["knock"] = new Struck(
            [1, 1.83, 2.71, 4.4],
            [1, 0.5, 0.25, 0.1],
            Ring: 0.16,
            RingByPitch: 0.4,
            Bend: 1.1,
            Knock: (0.5, 420, 0.006)
        ),

        // Metal and glass
        ["celesta"] = new Struck(
            [1, 2, 4.07],
            [1, 0.24, 0.12],
            Ring: 1.9,
            RingByPitch: 0.5,
            RingByRatio: 0.6,
            Beating: 2,
            Knock: (0.05, 900, 0.003)
        ),
        ["musicbox"] = new Struck(
            [1, 2.01, 5.9],
            [1, 0.3, 0.05],
            Ring: 1.5,
            RingByPitch: 0.5,
            RingByRatio: 1,
            Beating: 3,
            Knock: (0.1, 1300, 0.002)
        ),
        ["glass"] = new Struck([1, 2.76, 5.4], [1, 0.2, 0.04], Ring: 1.6, RingByRatio: 0.9, Beating: 4),
        ["bell"] = new Struck(
            [0.5, 1, 1.19, 1.5, 2, 2.66, 3.01],
            [0.35, 0.9, 0.3, 0.25, 0.5, 0.12, 0.1],
            Ring: 3.2,
            RingByRatio: 0.9,
            Beating: 3,
            Knock: (0.06, 1000, 0.003)
        ),
        ["gong"] = new Struck(
            [1, 1.48, 1.97, 2.43, 2.91, 3.56, 4.3, 5.27, 6.4, 7.9, 9.6],
            [1, 0.7, 0.7, 0.6, 0.6, 0.5, 0.45, 0.4, 0.3, 0.25, 0.2],
            Ring: 2.2,
            RingByPitch: 0.7,
            RingByRatio: 0.5,
            Beating: 14,
            Bend: 0.985,
            Knock: (0.5, 700, 0.02)
        ),
        ["cymbal"] = new Struck(
            [1, 1.34, 1.77, 2.11, 2.53, 3.02, 3.47, 4.05, 4.6, 5.31, 6.02, 6.9, 7.7, 8.8, 10.1, 11.6],
            [0.5, 0.6, 0.7, 0.8, 0.9, 1, 1, 1, 0.9, 0.9, 0.8, 0.8, 0.7, 0.7, 0.6, 0.6],
            Ring: 1.7,
            RingByPitch: 0.3,
            RingByRatio: 0.2,
            Beating: 20,
            Knock: (3, 3600, 0.1)
        ),
        ["anvil"] = new Struck(
            [1, 1.51, 2.33, 3.12],
            [1, 0.6, 0.35, 0.12],
            Ring: 0.5,
            RingByPitch: 0.5,
            RingByRatio: 0.9,
            Beating: 8,
            Knock: (0.2, 1200, 0.003)
        ),
        ["coin"] = new Struck(
            [1, 1.42, 2.1],
            [1, 0.5, 0.1],
            Ring: 0.55,
            RingByPitch: 0.3,
            Beating: 10,
            Knock: (0.1, 1800, 0.002)
        ),

        // Strings under fingers
        ["harp"] = String(ring: 2.2, nail: 0.22, loss: 1.1, knock: 0.04),
        ["lute"] = String(ring: 1.3, nail: 0.16, loss: 0.95, knock: 0.08),
        ["zither"] = String(ring: 1.7, nail: 0.11, loss: 0.85, knock: 0.12, bend: 1.012),
        ["pizzicato"] = String(ring: 0.42, nail: 0.2, loss: 1.2, knock: 0.1),
        ["bass"] = String(ring: 0.95, nail: 0.22, loss: 1.35, knock: 0.06, damping: 0.09),

        // Skins
        ["drum"] = Skin(ring: 0.18, bend: 1.5, knock: (1, 420, 0.007)),
        ["bigdrum"] = Skin(ring: 0.35, bend: 1.35, knock: (1.6, 300, 0.01)),
        ["handdrum"] = Skin(ring: 0.1, bend: 1.12, knock: (0.9, 650, 0.006)),
        ["snare"] = new Snare(),

        // Brass
        ["horn"] = new Held(
            (13, 6),
            [(420, 0.8, 1.1), (1700, 0.6, 0.5)],
            Attack: 0.07,
            Release: 0.16,
            Sustain: 0.85,
            Scoop: 25,
            Vibrato: (7, 4.6, 0.5),
            Players: 2,
            Apart: 4
        ),
        ["trumpet"] = new Held(
            (12, 4.5),
            [(1150, 0.7, 0.9)],
            Attack: 0.035,
            Release: 0.1,
            Sustain: 0.75,
            Scoop: 30,
            Vibrato: (9, 5.2, 0.35),
            Players: 2,
            Apart: 4
        ),
        ["trombone"] = new Held(
            (13, 5.5),
            [(560, 0.8, 1.1)],
            Attack: 0.045,
            Scoop: 35,
            Vibrato: (5, 4.8, 0.5),
            Players: 2,
            Apart: 4
        ),
        ["tuba"] = new Held((17, 9), [(260, 0.9, 1)], Attack: 0.045, Release: 0.1, Sustain: 0.75, Scoop: 20),

        // Reeds and pipes
        ["accordion"] = new Held((10, 7.5), [(900, 0.9, 0.6)], Attack: 0.05, Release: 0.09, Sustain: 0.9, Players: 3, Apart: 8),
        ["clarinet"] = new Held((12, 7), [(1400, 0.5, 0.6)], Even: 0.12, Release: 0.09, Vibrato: (4, 4.8, 0.5), Breath: 0.01),
        ["bassoon"] = new Held((11, 7), [(480, 0.5, 1.8)], Attack: 0.035, Release: 0.08, Vibrato: (5, 4.9, 0.4)),
        ["flute"] = new Held((16, 10), Attack: 0.06, Sustain: 0.88, Scoop: 15, Vibrato: (14, 5, 0.3), Breath: 0.07),
        ["whistle"] = new Held(
            (24, 17),
            Even: 0.5,
            Attack: 0.035,
            Release: 0.08,
            Sustain: 0.9,
            Scoop: 45,
            Vibrato: (12, 5.4, 0.25),
            Breath: 0.05
        ),
        ["bamboo"] = new Held((17, 10), Even: 0.6, Attack: 0.06, Scoop: 70, Vibrato: (28, 4.7, 0.3), Breath: 0.12),

        // Bows and choirs
        ["fiddle"] = new Held(
            (9, 6.5),
            [(480, 0.4, 0.7), (1100, 0.5, 0.4)],
            Attack: 0.05,
            Release: 0.1,
            Scoop: 18,
            Vibrato: (14, 5.6, 0.25)
        ),
        ["strings"] = new Held(
            (8.5, 7),
            [(350, 0.6, 0.5)],
            Attack: 0.16,
            Release: 0.35,
            Sustain: 0.95,
            Vibrato: (9, 5.2, 0.1),
            Players: 5,
            Apart: 11
        ),
        ["choir"] = new Held(
            (10, 8),
            [(420, 0.28, 3), (880, 0.25, 1.6), (2500, 0.2, 0.4)],
            Attack: 0.22,
            Release: 0.4,
            Sustain: 0.95,
            Vibrato: (16, 5, 0.2),
            Players: 5,
            Apart: 13,
            Breath: 0.012
        ),

        // Air, cloth, fire, water
        ["wind"] = new Wind(Focus: 1.2),
        ["swish"] = new Wind(Focus: 1.6, Peak: 0.55),
        ["puff"] = new Wind(Focus: 0.7, Peak: 0.03),
        ["breeze"] = new Wind(Focus: 4, Peak: 0.5, Flutter: 0.3),
        ["crackle"] = new Wind(Focus: 1.4, Peak: 0.1, Flutter: 1),
        ["shaker"] = new Wind(Focus: 1.1, Peak: 0.25),

        // Throats
        ["hup"] = new Throat([Eh, Oh], Mouth: 1.05),
        ["oof"] = new Throat([Oh, Oo]),
        ["ow"] = new Throat([Ah, Oo], Mouth: 1.08),
        ["ha"] = new Throat([Ah, Eh], Breath: 0.3),
        ["hooray"] = new Throat([Oo, Eh, Ee], Attack: 0.05),
        ["squeak"] = new Throat([Eh, Oo], Mouth: 1.3, Breath: 0.08),
        ["growl"] = new Throat([Mm, Oh, Mm], Mouth: 0.7, Breath: 0.4, Attack: 0.05),
        ["yawn"] = new Throat([Mm, Ah, Oh, Mm], Mouth: 0.75, Breath: 0.3, Attack: 0.15),
    };

    /// <param name="nail">Where the string is plucked, as a share of its length; nearer to its end it gets brighter.</param>
    /// <param name="loss">How quickly the harmonics grow weaker; 1 is a bright steel string.</param>
    private static Struck String(double ring, double nail, double loss, double knock, double bend = 1, double damping = 0.25)
    {
        // The numbers of the harmonics, from which both frequencies and levels follow, so the two
        // arrays below stay equally long and in step. Stretching by stiffness hardly touches the
        // first, but moves the 22nd to about 22.63 times the pitch. The ratios rise, as
        // Struck.Play needs: at 880 Hz it keeps 15 of them, since the 16th would lie near 14295
        // Hz.
        double[] harmonics = [.. Enumerable.Range(1, 22).Select(h => (double)h)];
        // A harmonic with a node where the nail plucks is silent: with nail 0.2 the sine is
        // practically zero for the 5th, 10th, 15th and 20th. Strings are the only Struck entries
        // here with Damping, so they alone end with the held time. A lute note at 440 Hz could
        // ring 1.3 s, but held for 0.5 s it starts to fade there and is gone at 0.75 s. A damping
        // of 0 would let it ring out.
        return new Struck(
            [.. harmonics.Select(h => h * Math.Sqrt(1 + 0.00012 * h * h))], // stiff strings sharpen their harmonics
            [.. harmonics.Select(h => Math.Abs(Math.Sin(Math.PI * h * nail)) / Math.Pow(h, loss))],
            ring,
            RingByPitch: 0.7,
            RingByRatio: 0.55,
            Beating: 1.2,
            Bend: bend,
            Knock: (knock, 700, 0.004),
            Damping: damping
        );
    }

    /// <summary>
    /// Drums share these partials and differ in ring, bend and knock. The pitch starts at bend
    /// times its rest and falls back with a time constant of 35 ms: a drum at 100 Hz starts at 150
    /// Hz and is near 118 Hz after 35 ms. RingByRatio 1.3 lets the top partial last only about a
    /// quarter as long as the lowest. Without Damping, a short note does not cut the drum off. The
    /// knock is level, Hz and seconds, in that order; the compiler cannot notice a swap.
    /// </summary>
    private static Struck Skin(double ring, double bend, (double, double, double) knock) =>
        new(
            [1, 1.59, 2.14, 2.3, 2.65, 2.92],
            [1, 0.45, 0.3, 0.2, 0.15, 0.1],
            ring,
            RingByPitch: 0.55,
            RingByRatio: 1.3,
            Bend: bend,
            Knock: knock
        );
}
