using System;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class VolumeOptionTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("vimbrel-managers-").FullName;

    [Fact]
    public void Volume_options_affect_the_sounds_of_a_level()
    {
        using var game = new SteppedGame();
        var workshop = new Workshop(Path.Combine(folder, "identifiers"));
        Managers.Add(workshop);
        workshop.Add(new Concert());
        workshop.Write(folder, Concert.Title);
        PackagedData.Initialize(folder);
        AssetManager.OnApplicationLaunch();
        game.StepFrames(10);

        Assert.Equal(0.5f, game.Host.SteppedSound.Mix(1)[0]);
        SaveManager.Configuration.VolumeMusic.Value = 0f;
        game.StepFrames(2);
        Assert.Equal(0f, game.Host.SteppedSound.Mix(1)[0]);
        SaveManager.Configuration.VolumeMusic.Value = 1f;

        // With disconnectAudioSource, a clip plays on a separate copy of the source, which can outlive it. The volume options must apply to
        // the copy, too.
        var band = SceneObject.FindFirst<ControlledAudioSource>()!;
        Assert.True(band.Identifier > 0);
        band.Stop();
        band.disconnectAudioSource = true;
        band.Play();
        game.StepFrames(2);
        Assert.Equal(0.5f, game.Host.SteppedSound.Mix(1)[0]);
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private sealed class Concert() : Level(Palette.Meadow)
    {
        public const string Title = "W01_L01";

        public override string Name => Title;

        protected override void Build(Scenery scenery)
        {
            new SceneObject("Camera").Add<Camera>();
            var band = new SceneObject("Band").Add<ControlledAudioSource>();
            band.prioritizedClips =
                new PrioritizedAudioClipCollection(
                    new PrioritizedAudioClip(new AudioClip("Song", [.. Enumerable.Repeat(0.5f, Sound.Rate * 2)], 1, Sound.Rate), 0f));
            band.CachedAudioSource.Clip = band[0];
            band.CachedAudioSource.Group = Mixing.Music;
            (band.PlayOnAwake, band.Loop) = (true, true);
        }
    }
}
