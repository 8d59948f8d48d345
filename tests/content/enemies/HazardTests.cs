using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests all hazards at the same time in one room.</summary>
public sealed class HazardTests
{
    [Fact]
    public void No_memory_is_leaked_in_two_minutes_of_attacks_and_hazards() => Rage(minutes: 2);

    [LongFact]
    public void No_memory_is_leaked_in_an_hour_of_attacks_and_hazards() => Rage(minutes: 60);

    private static void Rage(int minutes)
    {
        using var arena = new Arena();
        var (teeth, dark, thrower, toad) = Furnish(arena);
        teeth.Enabled = true;
        dark.ActivateDarkness(true);
        var (objects, memory) = (0, 0L);
        // Number of frames in which no memory was allocated, and number of all measured frames.
        int steady = 0, frames = 0;
        for (var second = 0; second < minutes * 60; second++)
        {
            if (second % 7 == 0)
            {
                // Selects whether the next bomb spawns a tentacle. It does so only while there is no tentacle, because several tentacles
                // would have to wait for each other's beats.
                thrower.AppearPinged(null, new PingParameter
                {
                    parameterType = PingParameterType.Int, intParameter = Arena.All<Ratacle>().Count == 0 ? 1 : 0
                });
                thrower.Ping(null, new PingParameter { parameterType = PingParameterType.None }, 0f, 0);
            }

            if (toad.CurrentAction is null) toad.EnqueueAction(second % 2 == 0 ? CreepAction.CrushStanding : CreepAction.CrushVulnerable);
            for (var frame = 0; frame < 60; frame++)
            {
                PlayerManager.Health!.Health = 5;
                // Attacks every tentacle that has surfaced.
                if (frame == 0) Arena.All<Ratacle>().ForEach(grown => grown.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword));
                var before = GC.GetAllocatedBytesForCurrentThread();
                arena.Game.StepFrames(1);
                if (second < 60) continue;
                frames++;
                if (GC.GetAllocatedBytesForCurrentThread() == before) steady++;
            }

            if (second == 100) (objects, memory) = (CountObjects(), GC.GetTotalMemory(forceFullCollection: true));
        }

        // At least 80 % of the frames must allocate no memory. In the others an attack or an effect starts or ends.
        Assert.InRange((double)steady / frames, 0.8, 1.0);
        // The pools may have grown slightly since the first count.
        Assert.InRange(CountObjects(), 1, objects + 260);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - memory, long.MinValue, 6_000_000);
        teeth.Enabled = false;
        dark.ActivateDarkness(false);
        toad.ClearQueue();
        for (var second = 0; second < 40; second++)
        {
            Arena.All<Ratacle>().ForEach(grown => grown.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword));
            PlayerManager.Health!.Health = 5;
            arena.Game.Step(1);
        }

        Assert.Empty(Arena.All<FallingTooth>());
        Assert.Empty(Arena.All<SplinteringTooth>());
        Assert.Empty(Arena.All<FallingToothImpactCrack>());
        Assert.Empty(Arena.All<Darkness>());
        Assert.Empty(Arena.All<GenericBombProjectile>());
        Assert.Empty(Arena.All<CreepProjectile>());
        Assert.Empty(Arena.All<Splat>());
        Assert.Empty(Arena.All<RatacleGroundEffect>());
        // While the hero is in the air, the thrower finds no target and logs this message. No other message is allowed.
        Assert.All(arena.Game.Log, static entry => Assert.Equal("No bomb target found for Thrower", entry.Message));
        Assert.InRange(PlayerManager.Position.y, -0.1f, 0.1f);
    }

    private static (FallingTeethZone, DarknessSpawner, ThrowBombsPingable, Creep) Furnish(Arena arena)
    {
        var room = new Scenery(Palette.Meadow);
        var teeth = room.ToothRain("Teeth", default, 4f);
        (teeth.Identifier, teeth.toothTemplate) = (21, arena.Template<FallingTooth>("Tooth"));
        var dark = room.Darkness("Dark", new Vector3(-6f, 0f, 0f), new Vector3(6f, 0f, 0f), 6f);
        (dark.Identifier, dark.darknessTemplate) = (22, arena.Template<Darkness>("DarkWave"));
        var thrower = room.Thrower("Thrower", new Vector3(-6f, 2f, 4f), arena.Template<GenericBombProjectile>("Bomb"),
            arena.Template<GenericBombProjectile>("Seed"));
        thrower.Identifier = 23;
        // The gas is at the side of the arena, so that the hero isn't in it all the time.
        room.Gas("Gas", new Vector3(5f, 0f, -4f), 2f).Identifier = 25;
        var toad = arena.Template<Creep>("Toad").Copy();
        (toad.Identifier, toad.firesProjectiles) = (24, true);
        arena.Game.StepFrames(2);
        return (teeth, dark, thrower, toad);
    }

    private static int CountObjects()
    {
        var all = new List<Transform>();
        SceneObject.FindAll(all);
        return all.Count;
    }
}
