using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class DarkWaveTests
{
    [Fact]
    public void Shelter_protects_the_hero_from_a_dark_wave()
    {
        using var arena = new Arena();
        var shelter = new SceneObject("Shelter").Transform;
        var spawner = Dark(arena, shelter);
        foreach (var isSheltered in (bool[])[false, true])
        {
            PlayerManager.Health!.Health = 5;
            shelter.Position = isSheltered ? new Vector3(-1.5f, 0f, 0f) : new Vector3(0f, 0f, 4f);
            spawner.SpawnDarkness();
            arena.Game.Step(1);
            Assert.Equal(!isSheltered, spawner.Waves[0].colliderController!.ThreatensPlayer);
            arena.Game.Step(3);
            Assert.Equal(isSheltered ? 5 : 4, PlayerManager.Health.Health);
            Assert.Empty(spawner.Waves);
        }

        Assert.Empty(arena.Game.Log);
    }

    /// <summary>A wave of darkness that has faded out must be removed from its spawner, and return to the pool only once.</summary>
    [Fact]
    public void Dark_waves_are_restored_after_loading()
    {
        using var arena = new Arena();
        var spawner = Dark(arena);
        spawner.ActivateDarkness(true);
        arena.Game.Step(60);
        Assert.InRange(spawner.Waves.Count, 1, 2);
        spawner.ResetDarkness();
        arena.Game.Step(0.4);
        Assert.InRange(spawner.Waves.Count, 0, 1);

        arena.Game.Step(1.5);
        var saved = Snapshot.Write(spawner);
        var places = spawner.Waves.Select(static wave => wave.Transform.Position.x).ToArray();
        arena.Game.Step(1.3);
        Snapshot.Read(spawner, saved);
        arena.Game.StepFrames(2);
        Assert.Equal(places.Length, spawner.Waves.Count);
        for (var i = 0; i < places.Length; i++) Assert.Equal(places[i], spawner.Waves[i].Transform.Position.x, 0.3f);

        spawner.ActivateDarkness(false);
        arena.Game.Step(6);
        Assert.Empty(Arena.All<Darkness>());

        // The spawner is switched off after its last wave, but the wave itself must continue.
        spawner.setup.deactivateAfterSpawns = 1;
        spawner.SpawnDarkness();
        arena.Game.Step(1.5);
        saved = Snapshot.Write(spawner);
        arena.Game.Step(6);
        Assert.Empty(spawner.Waves);
        Snapshot.Read(spawner, saved);
        Assert.False(spawner.active);
        Assert.Single(spawner.Waves);
        Assert.Empty(arena.Game.Log);
    }

    private static DarknessSpawner Dark(Arena arena, params Transform[] shelters)
    {
        var spawner = new Scenery(Palette.Meadow).Darkness("Dark", new Vector3(-6f, 0f, 0f), new Vector3(6f, 0f, 0f), 6f, shelters);
        (spawner.Identifier, spawner.darknessTemplate) = (7, arena.Template<Darkness>("DarkWave"));
        arena.Game.StepFrames(2);
        return spawner;
    }
}
