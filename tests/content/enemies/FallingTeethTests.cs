using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class FallingTeethTests
{
    [Fact]
    public void Falling_tooth_hits_only_a_hero_who_stays_in_its_shadow()
    {
        using var arena = new Arena();
        var zone = Rain(arena, chance: 100);
        foreach (var isLeaving in (bool[])[false, true])
        {
            PlayerManager.Health!.Health = 5;
            zone.SpawnTooth();
            var tooth = Assert.Single(Arena.All<FallingTooth>());
            Assert.Equal(PlayerManager.Position, tooth.FallingDestination);
            arena.Game.Step(0.7);
            if (isLeaving) arena.Hero.Transform.Position += Vector3.Right * 1.3f;
            arena.Game.Step(1);
            Assert.Equal(isLeaving ? 5 : 4, PlayerManager.Health.Health);
            arena.Game.Step(1);
        }

        Assert.Empty(arena.Game.Log);
    }

    [Fact]
    public void Fallen_teeth_are_returned_to_the_object_pool()
    {
        using var arena = new Arena();
        var zone = Rain(arena, chance: 1);
        zone.Enabled = true;
        arena.Game.Step(30);
        var made = All();
        for (var i = 0; i < 60 * 60; i++)
        {
            arena.Game.StepFrames(1);
            Assert.True(zone.ToothCount <= 2);
        }

        // Teeth that have been returned to the pool, for example because a save is loaded, must no longer be counted.
        foreach (var tooth in Arena.All<FallingTooth>()) PoolManager.Free(tooth);
        Assert.Equal(0, zone.ToothCount);
        zone.Enabled = false;
        arena.Game.Step(8);
        Assert.InRange(All(), 1, made + 2);
        Assert.Empty(Arena.All<FallingTooth>());
        Assert.Empty(Arena.All<SplinteringTooth>());
        Assert.Empty(Arena.All<FallingToothImpactCrack>());
        Assert.Empty(Arena.All<FallingToothParticle>());

        static int All()
        {
            var all = new List<Transform>();
            SceneObject.FindAll(all);
            return all.Count;
        }
    }

    [Fact]
    public void Teeth_that_fall_at_the_same_time_make_different_sounds()
    {
        using var arena = new Arena();
        var template = arena.Template<FallingTooth>("Tooth");
        foreach (var x in (float[])[-6f, -4f, 1.5f, 4f, 6f])
            FallingTooth.Drop(template, PlayerManager.Position + Vector3.Right * x, height: 8f, seconds: 1.5f, damage: 1);
        var whistles = Arena.All<FallingTooth>().ConvertAll(static tooth => tooth.fallingSounds!);
        Assert.Equal(5, whistles.Select(static whistle => whistle.ClipName).Distinct().Count());
        Assert.Equal([0.5f, 0.5f, 0.5f, 0.5f, 1f], whistles.Select(static whistle => whistle.Volume).Order());
    }

    /// <summary>
    /// Each falling tooth belongs to a note of a tune. After a save has been loaded, the next tooth must continue the tune. Saves without
    /// this information start it again.
    /// </summary>
    [Fact]
    public void Teeth_continue_to_fall_in_the_same_pattern_after_loading()
    {
        using var arena = new Arena();
        Vector3[] tune = [new(-3f, 0f, 3f), new(3f, 0f, 3f), new(0f, 0f, 4f)];
        var zone = new Scenery(Palette.Meadow).ToothTune("Tune", default, 4f, tune);
        (zone.Identifier, zone.toothTemplate) = (7, arena.Template<FallingTooth>("Tooth"));
        arena.Game.StepFrames(2);
        zone.Enabled = true;
        Assert.Equal(tune[0], Next());
        var saved = Snapshot.Write(zone);
        Assert.Equal(tune[1], Next());
        Snapshot.Read(zone, saved);
        Assert.Empty(Arena.All<FallingTooth>());
        Assert.Equal(tune[1], Next());
        Assert.Equal(tune[2], Next());
        zone.SetState(new MemoryStreamStateReader(saved[..^1]));
        Assert.Equal(tune[0], Next());

        Vector3 Next()
        {
            foreach (var tooth in Arena.All<FallingTooth>()) PoolManager.Free(tooth);
            zone.SpawnTooth();
            return Assert.Single(Arena.All<FallingTooth>()).FallingDestination;
        }
    }

    private static FallingTeethZone Rain(Arena arena, int chance)
    {
        var zone = new Scenery(Palette.Meadow).ToothRain("Rain", default, 4f);
        (zone.Identifier, zone.chanceOfHittingPlayer, zone.toothTemplate) = (7, chance, arena.Template<FallingTooth>("Tooth"));
        arena.Game.StepFrames(2);
        return zone;
    }
}
