using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class VorbisTests
{
    private const int Moment = Tape.Rate / 100;

    /// <summary>A long tone goes through the whole round; strokes in silence, at the seam too, must not be heard ahead of time.</summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(0.0)]
    public void What_is_packed_sounds_as_it_was_recorded_at_every_moment_of_the_round(double tone)
    {
        var round = new Tape(3.3, stereo: true, loops: true);
        var hum = Sounding.Stretch(3.3);
        for (var i = 0; i < hum.Length; i++) hum[i] = (float)(tone * Math.Sin(2 * Math.PI * 220 * i / Tape.Rate));
        round.Add(hum, place: 0.4);
        foreach (var time in new[] { 0, 0.7, 0.71, 1.333, 2.1, 3.2995 })
            round.Add(Percussion.Wood(1020, 0.4, new Chance(3)), time, place: -0.3);

        var packed = Vorbis.Pack("Round", round);
        Assert.Equal(round.Left.Length, packed.FrameCount);
        var heard = new float[packed.FrameCount * 2];
        packed.Read(heard, 0);
        AssertSame(round.Left, ear: 0);
        AssertSame(round.Right, ear: 1);

        void AssertSame(ReadOnlySpan<float> recorded, int ear)
        {
            var moments = recorded.Length / Moment;
            double[] loud = new double[moments], wrong = new double[moments];
            for (var i = 0; i < moments * Moment; i++)
            {
                loud[i / Moment] += recorded[i] * recorded[i];
                wrong[i / Moment] += Math.Pow(heard[i * 2 + ear] - recorded[i], 2);
            }

            for (var i = 0; i < moments; i++)
            {
                // What is loud covers what follows it, and a little of what comes just before.
                var covered = Math.Max(loud[i], loud[(i + moments - 1) % moments]) / 10 + loud[(i + 1) % moments] / 1000 + 1e-7 * Moment;
                Assert.True(wrong[i] < covered, $"ear {ear}, {i * 0.01:0.00} s: {wrong[i] / covered:0.0} times what nobody hears");
            }
        }
    }

    [Fact]
    public void Music_that_nobody_has_played_for_minutes_takes_no_memory_and_sounds_the_same_again()
    {
        using var game = new SteppedGame();
        game.Host.HasWorkers = true;
        var tape = new Tape(20, stereo: true, loops: true);
        tape.Add(Percussion.Wood(1020, 0.4, new Chance(3)), time: 0.0);
        var song = Vorbis.Pack("Song", tape);
        var samples = 2 * song.FrameCount * sizeof(short);
        var source = new SceneObject("Band").Add<AudioSource>();
        (source.Clip, source.Loop) = (song, true);
        source.Play();
        var heard = game.Host.SteppedSound.Mix(2000);
        game.StepUntil(() => Unpacked.Of(song) == samples);
        game.Step(200);
        Assert.Equal(samples, Unpacked.Of(song));
        source.Stop();
        game.Step(200);
        Assert.Equal(0, Unpacked.Of(song));
        source.Play();
        Assert.Equal(heard, game.Host.SteppedSound.Mix(2000));
        Assert.Contains(heard, static sample => sample > 0.1f);
    }
}
