using System;
using System.Linq;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class AudibilityTests
{
    public static TheoryData<string> Levels => [.. Enum.GetNames<SceneIdentifier>().Where(SceneManager.IsLevelInGameWorld)];

    [Theory]
    [MemberData(nameof(Levels))]
    public void Sounds_near_the_hero_are_audible_from_the_start_of_a_level(string level)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(level);
        if (AssetManager.GetAssetBundle(level) is null) return;
        game.StepUntil(static () => PlayerManager.PlayerExists);
        // The engine's audio listener only follows the hero with the next physics step.
        game.StepFrames(3);
        for (var i = 0; i < 60; i++)
        {
            Assert.InRange(Vector3.Distance(AudioListenerManager.Position, PlayerManager.Position), 0f, 5f);
            game.StepFrames(1);
        }
    }

    /// <summary>The speakers of laptops hardly play anything below 250 Hz.</summary>
    [Fact]
    public void Heartbeat_is_audible_on_small_speakers()
    {
        var clip = Sounds.Of("HeartLow")[0];
        var samples = new float[clip.FrameCount * clip.Channels];
        clip.Read(samples, 0);
        var left = samples.Where((_, i) => i % clip.Channels == 0).ToArray();
        var smoothing = MathF.Exp(-MathF.Tau * 250f / clip.SampleRate);
        for (var filter = 0; filter < 4; filter++)
        {
            var low = 0f;
            for (var i = 0; i < left.Length; i++)
            {
                low += (1f - smoothing) * (left[i] - low);
                left[i] -= low;
            }
        }

        var loudest = left.Chunk(clip.SampleRate / 20).Max(static part => part.Average(static sample => sample * sample));
        Assert.InRange(MathF.Sqrt(loudest), 0.025f, 0.2f);
    }

    [Fact]
    public void End_of_a_note_is_not_cut_off_when_the_music_repeats()
    {
        var loop = new Tape(1, loops: true).Add([1f], 0.99).OnStage();
        Assert.Contains(loop.Left[..1000].ToArray(), static sample => sample > 0.01f);
    }
}
