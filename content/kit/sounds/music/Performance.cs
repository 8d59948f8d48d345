using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;

namespace Vimbrel.Content;

/// <summary>Synthesizes a score as four stems of equal length, which loop without a seam.</summary>
internal sealed class Performance
{
    /// <summary>Seconds for which a piece that doesn't loop rings on after its last bar.</summary>
    private const double Echo = 2;

    /// <summary>Loudness in LUFS above which the peaks of a piece's drums are compressed, because there is no headroom for them.</summary>
    private const double Soft = -21;

    /// <summary>Reverb of each stem. The drums sound close, and the colour stem sounds far away.</summary>
    private static readonly (double Seconds, double Darkness, float Amount)[] Rooms =
        [(0.5, 0.25, 0.12f), (0.6, 0.3, 0.14f), (1, 0.3, 0.22f), (1.1, 0.25, 0.26f)];

    private readonly Score score;
    private readonly Copyist sheet;

    public Performance(Score score, Copyist sheet)
    {
        (this.score, this.sheet) = (score, sheet);
        // Each stem has its own random source, so that all stems can be synthesized in parallel.
        Stems = new Tape[Enum.GetValues<Stem>().Length];
        Parallel.For(0, Stems.Length, i => Stems[i] = Record((Stem)i));
        var factor = (float)Math.Pow(10, (score.Loudness - Hearing.Loudness(Stems)) / 20);
        foreach (var stem in Stems) stem.Louder(factor);
    }

    /// <summary>The synthesized stems in the order of <see cref="Stem"/>.</summary>
    public Tape[] Stems { get; }

    private Tape Record(Stem stem)
    {
        var tape = new Tape(sheet.Seconds + (score.IsOnce ? Echo : 0), stereo: true, loops: !score.IsOnce);
        var chance = new Chance(7 + (int)stem);
        foreach (var player in sheet.Cues.Where(cue => cue.Part.Stem == stem)
            .GroupBy(static cue => (cue.Player, cue.Part.Volume, cue.Voice)))
        {
            if (player.Key.Player.Singer is { } singer) Sing(tape, singer, player.Key.Player, player.Key.Voice, player.Key.Volume, player);
            else foreach (var cue in player) Strike(tape, cue, chance);
        }

        var (seconds, darkness, amount) = Rooms[(int)stem];
        tape.In(new Room(seconds, darkness), amount).Follow(Level);
        return stem == Stem.Drums && score.Loudness > Soft ? tape.Press(0.45f) : tape;
    }

    private void Strike(Tape tape, Cue cue, Chance chance)
    {
        var player = cue.Player;
        var volume = player.Volume * cue.Part.Volume;
        var time = Time(cue.Beat);
        if (player.Strike is { } strike)
        {
            var late = player.IsExact || cue.Beat % 1 < 1e-6 ? 0 : chance.Between(0f, 0.007f);
            tape.Add(strike(cue.Strength * chance.About(0.08f), chance), time + late, volume, player.Place);
            return;
        }

        // The strings of a chord are plucked one after another.
        time += cue.Voice * 0.008;
        var seconds = (Time(cue.Beat + cue.Beats) - Time(cue.Beat)) * 0.97;
        var stray = player.IsPair ? 0.012f : player.Name == "Bass" ? 0.002f : 0.007f;
        foreach (var place in Places(player, player.Place))
            tape.Add(player.Pluck!(cue.Key, seconds, cue.Strength * chance.About(0.08f), chance), time + chance.Between(0f, stray),
                player.IsPair ? volume * 0.74 : volume, place);
    }

    private void Sing(Tape tape, ISinger singer, Player player, int voice, double volume, IEnumerable<Cue> cues)
    {
        var notes = cues.OrderBy(static cue => cue.Beat)
            .Select(cue => new Note(score.Swung(cue.Beat), score.Swung(cue.Beat + cue.Beats) - score.Swung(cue.Beat), cue.Key,
                (float)cue.Strength)).ToList();
        var places = Places(player, player.IsPair ? 0.75 - 0.25 * voice : player.Place);
        volume *= player.IsPair ? player.Volume * 0.72 : player.Volume;
        for (var i = 0; i < places.Length; i++)
            tape.Add(singer.Play(notes, score.Beat, new Chance(31 + voice + 26 * i), player.Detached), 0.011 * i, volume, places[i]);
    }

    private static double[] Places(Player player, double place) => player.IsPair ? [-place, place] : [place];

    /// <summary>
    /// Returns the volume at a time in seconds. The score defines a volume for each section. During the last bar of a section, the volume
    /// changes gradually to that of the next section.
    /// </summary>
    private double Level(double time)
    {
        if (score.Levels.Length == 0) return 1;
        var bar = time / score.Beat / score.BeatsInBar;
        var section = sheet.Sections.FindLastIndex(start => start <= bar);
        var end = section + 1 < sheet.Sections.Count ? sheet.Sections[section + 1] : sheet.Bars;
        var (level, next) = (score.Levels[section], score.Levels[(section + 1) % score.Levels.Length]);
        return level + (next - level) * Math.Max(0, bar - end + 1);
    }

    private double Time(double beat) => score.Swung(beat) * score.Beat;
}
