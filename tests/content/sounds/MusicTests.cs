using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Vimbrel.Content.W02;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class MusicTests
{
    /// <summary>Minimum difference between the soft and loud parts of fight music, in LU. Long fights need quiet passages.</summary>
    private const double Relief = 4;

    /// <summary>All looping music, with its overall loudness in LUFS.</summary>
    private static readonly Dictionary<string, double> Pieces = new()
    {
        [nameof(Sounds.Title)] = -26, [nameof(Sounds.Square)] = -24, [nameof(Sounds.CurtainCall)] = -22,
        ["MeadowWalk"] = -24, ["TownWalk"] = -24, ["HollowWalk"] = -25,
        ["MeadowFight"] = -19, ["TownFight"] = -19, ["HollowFight"] = -19,
        [nameof(Sounds.Loom)] = -18, [nameof(Sounds.Chimney)] = -18, [nameof(Sounds.LastStage)] = -18,
    };

    [Fact]
    public void Calm_and_fight_music_have_their_target_loudness() => AssertLoudness(["MeadowWalk", "MeadowFight"]);

    [LongFact]
    public void All_music_has_its_target_loudness() => AssertLoudness(Pieces.Keys);

    [Theory]
    [InlineData(nameof(Sounds.Square))]
    [InlineData("MeadowWalk")]
    [InlineData("TownWalk")]
    [InlineData("HollowWalk")]
    [InlineData(nameof(Sounds.Loom))]
    [InlineData(nameof(Sounds.Chimney))]
    [InlineData(nameof(Sounds.LastStage))]
    public void Drum_is_heard_at_every_beat_on_which_enemies_attack(string name)
    {
        var music = MusicOf(name);
        var drums = music.Stems[0];
        Assert.Equal(drums.Name, music.Beats.Name);
        Assert.All(music.Stems, stem => Assert.Equal(drums.FrameCount, stem.FrameCount));

        var samples = Samples(drums);
        var moments = music.Beats.Text.Split('\n').Where(static line => line.Contains(','))
            .Select(static line => TimeSpan.ParseExact(line, @"hh\:mm\:ss\,fff", CultureInfo.InvariantCulture)).ToList();
        var silent = new List<TimeSpan>();
        foreach (var moment in moments)
        {
            var sample = moment.TotalSeconds * drums.SampleRate;
            Assert.Equal(Math.Round(sample), sample, 6);
            if (Loudest((int)sample, 100) <= 1.5f * Loudest((int)sample - 150, 100)) silent.Add(moment);
        }

        Assert.True(silent.Count == 0, $"{silent.Count} of {moments.Count}: {string.Join(' ', silent.Take(12))}");

        float Loudest(int from, int count) =>
            Enumerable.Range(from, count).Max(at => MathF.Abs(samples[(at + drums.FrameCount) % drums.FrameCount]));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Compressed_music_starts_exactly_at_the_requested_position(bool isUnpackedMeanwhile)
    {
        using var game = new SteppedGame();
        game.Host.HasWorkers = isUnpackedMeanwhile;
        var stem = Sounds.Meadow.Fight.Stems[0];
        var whole = new float[stem.FrameCount * 2];
        stem.Read(whole, 0);
        var chance = new Random(3);
        for (var i = 0; i < 12; i++)
        {
            var packed = AudioClip.Decode("Fresh", stem.Encode(), ".sound");
            var source = new SceneObject("Player").Add<AudioSource>();
            // With this pitch, each sample of the clip is exactly one sample of the mixer.
            (source.Clip, source.Pitch) = (packed, (float)Sound.Rate / stem.SampleRate);
            source.Play();
            var at = source.SamplePosition = chance.Next(stem.FrameCount - 200);
            Assert.Equal(whole[(at * 2)..(at * 2 + 200)], game.Host.SteppedSound.Mix(100));
            source.Stop();
            game.Host.SteppedSound.Mix(Sound.Rate / 10);
        }
    }

    [Fact]
    public void Music_tracks_stay_synchronised_when_they_repeat_or_change_volume()
    {
        using var game = new SteppedGame();
        var band = game.Build(static () => Sounds.Meadow.MakeBand(plays: false));
        var leader = band.leader;
        game.Step(0.2);
        Assert.All(band.stems, static stem => Assert.False(stem.IsPlaying));

        leader.Play();
        game.Step(0.5);
        AssertTogether();
        leader.SampleTime = leader.ClipLength - 0.3;
        game.Step(0.2);
        AssertTogether();
        game.Step(0.3);
        Assert.InRange(leader.SampleTime, 0.0, 0.3);
        AssertTogether();

        band.Let(Stem.Melody, 0f);
        leader.Volume = 0.5f;
        game.Step(band.fade + 0.1);
        Assert.Equal([0.5f, 0.5f, 0f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f], band.stems.Select(static stem => stem.Volume));
        AssertTogether();

        leader.Stop();
        game.StepFrames(2);
        Assert.All(band.stems, static stem => Assert.False(stem.IsPlaying));

        void AssertTogether() =>
            Assert.All(band.stems, stem => Assert.Equal((true, leader.TimeSamples), (stem.IsPlaying, stem.SamplePosition)));
    }

    [Fact]
    public void Sound_of_a_hidden_picture_uses_only_notes_that_fit_the_music()
    {
        using var game = new SteppedGame();
        var band = game.Build(static () => Sounds.Meadow.MakeBand());
        const int a = 9, bFlat = 10;
        // The first chord is C major, which has no A. The next one is A minor.
        Assert.False(band.Fits(a));
        band.leader.SampleTime = 4 * 0.72;
        Assert.True(band.Fits(a));
        // B flat belongs to none of the chords and would sound wrong here.
        Assert.False(band.Fits(bFlat));
    }

    [Fact]
    public void Town_bells_are_in_tune()
    {
        foreach (var name in TownParts.Notes)
        {
            var bell = Sounds.Of(name)[0];
            var (samples, height) = (Samples(bell), Tune.Frequency(Tune.Key(name["Bell".Length..])));
            var heard = Enumerable.Range(-80, 161)
                .MaxBy(cents => Strength(samples, height * Math.Pow(2, cents / 1200.0) / bell.SampleRate));
            Assert.True(Math.Abs(heard) <= 8, $"{name} is out of tune by {heard} cents.");
        }

        static double Strength(float[] samples, double frequency)
        {
            var (real, imaginary) = (0.0, 0.0);
            for (var i = 0; i < samples.Length; i++)
            {
                var (sine, cosine) = Math.SinCos(Math.Tau * frequency * i);
                real += samples[i] * cosine;
                imaginary += samples[i] * sine;
            }

            return real * real + imaginary * imaginary;
        }
    }

    [Fact]
    public void A_different_music_track_is_muted_each_time_the_music_repeats()
    {
        using var game = new SteppedGame();
        var band = game.Build(static () => Sounds.Square.MakeBand());
        band.rests = [Stem.Colour, Stem.Melody];
        game.Step(band.fade + 0.1);
        Assert.Equal([1f, 1f, 1f, 0f], band.stems.Select(static stem => stem.Volume));

        // A stem that was silent during one repetition of the music must fade in before the next repetition starts.
        band.leader.SampleTime = band.leader.ClipLength - band.fade - 0.1;
        game.Step(band.fade + 0.2);
        Assert.Equal([1f, 1f, 0f, 1f], band.stems.Select(static stem => stem.Volume));
    }

    private static Music MusicOf(string name) => name switch
    {
        "MeadowWalk" => Sounds.Meadow.Walk,
        "MeadowFight" => Sounds.Meadow.Fight,
        "TownWalk" => Sounds.Town.Walk,
        "TownFight" => Sounds.Town.Fight,
        "HollowWalk" => Sounds.Hollow.Walk,
        "HollowFight" => Sounds.Hollow.Fight,
        _ => (Music)typeof(Sounds).GetProperty(name)!.GetValue(null)!,
    };

    private static void AssertLoudness(IEnumerable<string> names)
    {
        foreach (var name in names)
        {
            var music = MusicOf(name);
            using var game = new SteppedGame();
            game.Build(() => music.MakeBand());
            var heard = game.Host.SteppedSound.Mix((int)(music.Stems[0].Length * Sound.Rate));
            float[] left = [.. heard.Where(static (_, at) => at % 2 == 0)], right = [.. heard.Where(static (_, at) => at % 2 == 1)];
            Assert.Equal(Pieces[name], Hearing.Loudness(left, right, Sound.Rate), 0.5);

            if (Pieces[name] >= -19) Assert.InRange(Hearing.Range(left, right, Sound.Rate), Relief, 9);

            // The music must leave headroom for the sounds of attacks.
            Assert.InRange(heard.Max(MathF.Abs), 0.05f, 0.9f);
        }
    }

    /// <summary>Returns the samples of the first channel.</summary>
    private static float[] Samples(AudioClip clip)
    {
        var all = new float[clip.FrameCount * clip.Channels];
        clip.Read(all, 0);
        return all.Where((_, at) => at % clip.Channels == 0).ToArray();
    }
}
