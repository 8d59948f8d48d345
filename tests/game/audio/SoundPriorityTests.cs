using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.InteropServices;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Audio;

/// <summary>
/// Simulates an hour in which three sounds with different priorities compete over continuous music, while the game pauses and scenes
/// change. Each sample must match the expected sum.
/// </summary>
public sealed class SoundPriorityTests : IDisposable
{
    private const float MusicLevel = 0.25f;

    /// <summary>Number of samples in which a stopped or paused sound fades out: one block of the mixer.</summary>
    private const int Fading = 512;

    private static int Lead => (int)Math.Round(Sound.Latency * Sound.Rate);

    private static readonly float[] Priorities = [1f, 3f, 5f];
    private static readonly float[] Levels = [0.125f, 0.0625f, 0.03125f];
    private static readonly int[] Lengths = [96_077, 150_123, 48_005];

    private readonly SteppedGame game = new();
    private readonly System.Random random = new(5);
    private readonly List<float> heard = new(16_384);
    private ControlledAudioSource[] competing = [];

    // For each sound, the number of samples still to be heard, and whether its priority still counts. The mixer runs ahead of the game, so
    // the number becomes negative until the end of the sound has been heard.
    private readonly int[] left = new int[3];
    private readonly bool[] isKnown = new bool[3];
    private bool isMusicOn, isPaused, hasOpened, hasChanged;
    private int plays, refusals, scenes;
    private string? wrong;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Sound_priorities_are_respected_during_an_hour_of_play()
    {
        game.Host.SteppedSound.Recording = heard;
        Updater.AfterFrameEvent += ListenAndAct;
        Open();
        while (wrong is null && Sound.Clock < 3600.0)
        {
            game.StepFrames(1, random.Next(4) == 0 ? 1.0 / 60.0 : 1.0 / 20.0);
            if (!SceneManager.IsChangingScene)
            {
                if (random.Next(2000) == 0)
                    SceneManager.CurrentSceneTransition = new SceneManager.SceneTransition(null, new SceneMapping(), default,
                        doSave: false);
                continue;
            }

            // Opens the next scene at a random moment. Sounds that start during a scene transition are audible whatever their priority.
            if (random.Next(40) == 0) Open();
            if (random.Next(80) != 0) continue;
            SceneManager.Instance!.Arrive();
            if (isPaused) TimeManager.Instance.PauseGame();
        }

        Assert.Null(wrong);
        Assert.True(plays > 1000 && refusals > 100 && scenes > 5, $"{plays} plays, {refusals} refused, {scenes} scenes");
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    private void Open()
    {
        var music = game.Build(() =>
        {
            competing = [.. Priorities.Zip(Levels, Lengths)
                .Select(static sound => Sounds.Source(sound.First, Sounds.Clip(sound.Second, sound.Third)))];
            return Sounds.Source<ControlledAudioSequence>(0f, Sounds.Clip(MusicLevel, 192_321), Sounds.Clip(MusicLevel, 24_007),
                Sounds.Clip(MusicLevel, 336_000));
        });
        music.Play();
        hasOpened = true;
        scenes++;
    }

    // Runs after the update of all components, so changes are audible from the next frame on.
    private void ListenAndAct()
    {
        Listen();
        hasChanged = hasOpened;
        if (hasOpened)
        {
            Array.Fill(left, -Lead);
            isMusicOn = true;
            hasOpened = false;
        }

        switch (random.Next(60))
        {
            case 0 or 1 or 2:
                Play(random.Next(3));
                break;
            case 3:
                var stopped = random.Next(3);
                competing[stopped].Stop();
                left[stopped] = -Lead;
                hasChanged = true;
                break;
            case 4 when isPaused || random.Next(3) == 0:
                TimeManager.Instance.TogglePause();
                isPaused = !isPaused;
                hasChanged = true;
                break;
        }
    }

    private void Play(int played)
    {
        competing[played].Play();
        plays++;
        hasChanged = true;
        left[played] = -Lead;
        isKnown[played] = !SceneManager.IsChangingScene;
        for (var other = 0; isKnown[played] && other < left.Length; other++)
        {
            if (left[other] <= -Lead || !isKnown[other]) continue;
            if (Priorities[other] < Priorities[played])
            {
                refusals++;
                return;
            }

            left[other] = -Lead;
        }

        left[played] = Lengths[played];
    }

    private void Listen()
    {
        var samples = MemoryMarshal.Cast<float, long>(CollectionsMarshal.AsSpan(heard));
        for (var frame = hasChanged ? Fading : 0; frame < samples.Length;)
        {
            var until = samples.Length;
            var level = isMusicOn && !isPaused ? MusicLevel : 0f;
            for (var i = 0; i < left.Length && !isPaused; i++)
            {
                if (left[i] <= frame) continue;
                level += Levels[i];
                until = Math.Min(until, left[i]);
            }

            var expected = MemoryMarshal.Cast<float, long>([level, level])[0];
            var different = samples[frame..until].IndexOfAnyExcept(expected);
            if (different >= 0)
                wrong ??= $"At {Sound.Clock:0.000} s {heard[(frame + different) * 2]} is heard instead of {level} "
                    + $"(frame {frame + different} of {samples.Length}).";
            frame = until;
        }

        for (var i = 0; i < left.Length; i++)
            if (!isPaused || left[i] <= 0) left[i] = Math.Max(left[i] - samples.Length, -Lead);
        heard.Clear();
    }
}
