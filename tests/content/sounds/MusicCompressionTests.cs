using System;
using System.Linq;
using System.Threading;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class MusicCompressionTests
{
    private const int Moment = Tape.Rate / 100;

    /// <summary>
    /// Compressed music must sound like the recording at every moment, with and without a continuous tone in the background. Percussion
    /// sounds, also at the end of the loop, must not become audible too early.
    /// </summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(0.0)]
    public void Compressed_music_sounds_like_the_original_recording(double tone)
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
                // Listeners don't notice errors just after a loud sound and, to a lesser extent, just before one.
                var covered = Math.Max(loud[i], loud[(i + moments - 1) % moments]) / 10 + loud[(i + 1) % moments] / 1000 + 1e-7 * Moment;
                Assert.True(wrong[i] < covered, $"ear {ear}, {i * 0.01:0.00} s: {wrong[i] / covered:0.0} times the inaudible error");
            }
        }
    }

    [Fact]
    public void Music_is_decompressed_gradually_while_it_plays()
    {
        using var game = new SteppedGame();
        game.Host.HasWorkers = true;
        var tape = new Tape(45, stereo: true, loops: true);
        for (var time = 0.0; time < 45.0; time += 0.31) tape.Add(Percussion.Wood(600 + time * 20, 0.4, new Chance(3)), time);
        var song = Vorbis.Pack("Song", tape);
        var recorded = new float[song.FrameCount * 2];
        song.Read(recorded, 0);

        var source = new SceneObject("Band").Add<AudioSource>();
        // With this pitch, each sample of the clip is exactly one sample of the mixer.
        (source.Clip, source.Loop, source.Pitch) = (song, true, (float)Sound.Rate / song.SampleRate);
        var heard = game.Host.SteppedSound.Recording = [];
        source.Play();
        var second = song.SampleRate * 2 * sizeof(short);
        while (heard.Count < recorded.Length * 1.5)
        {
            game.Step(1.0);
            // The game runs faster than real time here, so the test waits until the worker thread has decoded enough.
            Assert.True(SpinWait.SpinUntil(() => Unpacked.Of(song) >= 7 * second, TimeSpan.FromMinutes(1.0)));
            if (heard.Count > 20 * second / sizeof(short)) Assert.InRange(Unpacked.Of(song), 0, 16 * second);
        }

        var begin = heard.FindIndex(static sample => sample != 0f) & ~1;
        var first = Array.FindIndex(recorded, static sample => sample != 0f) & ~1;
        var wrong = Enumerable.Range(0, heard.Count - begin)
            .Where(i => Math.Abs(heard[begin + i] - recorded[(first + i) % recorded.Length]) > 1e-4f).ToList();
        Assert.True(wrong.Count == 0, $"{wrong.Count} samples, the first after {wrong.FirstOrDefault() / 2.0 / song.SampleRate:0.000} s");

        source.Stop();
        game.Step(5.0);
        Assert.Equal(0, Unpacked.Of(song));
    }
}
