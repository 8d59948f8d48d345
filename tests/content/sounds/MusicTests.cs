using System;
using System.Globalization;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class MusicTests
{
    public static TheoryData<string> Pieces => [nameof(Sounds.Square), nameof(Sounds.Fight)];

    [Theory]
    [MemberData(nameof(Pieces))]
    public void A_drum_is_struck_at_every_moment_of_the_beat_file(string name)
    {
        var music = MusicOf(name);
        var drums = music.Stems[0];
        Assert.Equal(drums.Name, music.Beats.Name);
        Assert.All(music.Stems, stem => Assert.Equal(drums.FrameCount, stem.FrameCount));

        var samples = Samples(drums);
        var moments = music.Beats.Text.Split('\n').Where(static line => line.Contains(',')).Select(static line => TimeSpan.ParseExact(line, @"hh\:mm\:ss\,fff", CultureInfo.InvariantCulture)).ToList();
        Assert.NotEmpty(moments);
        foreach (var moment in moments)
        {
            var sample = moment.TotalSeconds * drums.SampleRate;
            Assert.Equal(Math.Round(sample), sample, 6);
            Assert.True(Loudest((int)sample, 100) > 1.5f * Loudest((int)sample - 100, 100), $"Nothing is struck at {moment}");
        }

        float Loudest(int from, int count) => Enumerable.Range(from, count).Max(at => MathF.Abs(samples[(at + drums.FrameCount) % drums.FrameCount]));
    }

    [Theory]
    [MemberData(nameof(Pieces))]
    public void Nobody_hears_where_a_piece_begins_again(string name)
    {
        // What sings on over the seam must go on as smoothly as anywhere; a drum may begin there.
        foreach (var stem in MusicOf(name).Stems.Skip(1))
        {
            var samples = Samples(stem);
            Assert.True(MathF.Abs(samples[0] - samples[^1]) < 0.005f, $"{stem.Name} clicks");
        }
    }

    [Fact]
    public void Stems_stay_together_through_starts_jumps_and_rounds()
    {
        using var game = new SteppedGame();
        var band = game.Build(static () => Sounds.Fight.MakeBand(plays: false));
        var drums = band.leader!;
        game.Step(0.2);
        Assert.All(band.others, static other => Assert.False(other.IsPlaying));

        drums.Play();
        game.Step(0.5);
        AssertTogether();
        drums.SampleTime = drums.ClipLength - 0.3;
        game.Step(0.2);
        AssertTogether();
        game.Step(0.3);
        Assert.InRange(drums.SampleTime, 0.0, 0.3);
        AssertTogether();

        band.Let(Stem.Melody, 0f);
        drums.Volume = 0.5f;
        game.Step(band.fade + 0.1);
        Assert.Equal([0.5f, 0f, 0.5f], band.others.Select(static other => other.Volume));
        AssertTogether();

        drums.Stop();
        game.StepFrames(2);
        Assert.All(band.others, static other => Assert.False(other.IsPlaying));

        void AssertTogether() => Assert.All(band.others, other => Assert.Equal((true, drums.TimeSamples), (other.IsPlaying, other.SamplePosition)));
    }

    [Fact]
    public void Players_take_turns_to_rest_for_a_round()
    {
        using var game = new SteppedGame();
        var band = game.Build(static () => Sounds.Fight.MakeBand());
        band.rests = [Stem.Colour, Stem.Melody];
        game.Step(band.fade + 0.1);
        Assert.Equal([1f, 1f, 0f], band.others.Select(static other => other.Volume));

        // Who has rested comes in before the next round begins.
        band.leader!.SampleTime = band.leader.ClipLength - band.fade - 0.1;
        game.Step(band.fade + 0.2);
        Assert.Equal([1f, 0f, 1f], band.others.Select(static other => other.Volume));
    }

    private static Music MusicOf(string name) => name == nameof(Sounds.Square) ? Sounds.Square : Sounds.Fight;

    /// <summary>One ear is enough.</summary>
    private static float[] Samples(AudioClip clip)
    {
        var all = new float[clip.FrameCount * clip.Channels];
        clip.Read(all, 0);
        return all.Where((_, at) => at % clip.Channels == 0).ToArray();
    }
}
