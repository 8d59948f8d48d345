using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class TeethTests
{
    [Fact]
    public void Who_stays_in_the_shadow_is_hit_and_who_leaves_it_is_not()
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
    public void They_rain_on_and_on_and_all_goes_back_to_the_pool()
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

        // A tooth that a load takes away counts no more.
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

    private static FallingTeethZone Rain(Arena arena, int chance)
    {
        var zone = new Scenery(Palette.Meadow).ToothRain("Rain", default, 4f);
        (zone.Identifier, zone.chanceOfHittingPlayer, zone.toothTemplate) = (7, chance, arena.Template<FallingTooth>("Tooth"));
        arena.Game.StepFrames(2);
        return zone;
    }
}
