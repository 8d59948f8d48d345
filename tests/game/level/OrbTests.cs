/*
 * Lets a spawner scatter orbs, moves a hero among them and checks what he gains, what a snapshot
 * of the spawner keeps and that moving orbs allocate nothing. Spill builds the spawner with an
 * inactive orb template, MakeHero puts the hero too far away to touch an orb, and Send asks for a
 * number of orbs. An orb can't be collected until its half-second move is over, so the tests step
 * past that or set CanBeCollected themselves before the hero collects it.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Pickups;

/// <summary>Tests orbs: they land on free ground, wait, fly to the hero and then take effect.</summary>
public sealed class OrbTests
{
    [Fact]
    public void Orbs_wait_on_the_ground_until_the_hero_collects_them()
    {
        using var game = new SteppedGame();
        var (spill, hero) = game.Build(static () => (Spill<XPOrb>(8, persists: false), MakeHero()));
        game.StepFrames(3);
        Send(spill, 8);
        game.StepFrames(1);
        var orbs = Orbs();
        Assert.All(orbs, static orb => Assert.False(orb.CanBeCollected));
        game.Step(1.0);
        Assert.Equal(8, orbs.Count(static orb => orb.CanBeCollected));
        foreach (var orb in orbs) Assert.True((orb.Position - hero.Transform.Position).Length > 3f);
        Assert.Equal(0, hero.XP);

        foreach (var orb in orbs)
        {
            // A nearby orb may already have been collected on an earlier visit. Each one is worth
            // 1 and must count only once, so the sum is 8 either way.
            hero.Transform.Position = orb.Position;
            game.Step(0.3);
        }

        Assert.Equal(8, hero.XP);
        Assert.Empty(Orbs());
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Reused_orb_does_not_keep_its_previous_value()
    {
        using var game = new SteppedGame();
        var (spill, hero) = game.Build(static () => (Spill<XPOrb>(1, persists: false), MakeHero()));
        game.StepFrames(3);
        spill.spawnInfos[0].SpawnOrb(default, 40)!.Orb.CanBeCollected = true;
        hero.Transform.Position = default;
        game.Step(0.3);
        // The hero leaves so that he can't collect the next orb before its position is read,
        // because Single would then find none. The final 41 shows that the second orb is worth 1
        // and not 40 again.
        hero.Transform.Position = new Vector3(0f, 0f, -30f);
        Assert.Equal(40, hero.XP);
        Send(spill, 1);
        game.Step(0.7);
        hero.Transform.Position = Orbs().Single().Position;
        game.Step(0.3);
        Assert.Equal(41, hero.XP);
    }

    [Fact]
    public void Orb_touched_just_before_saving_is_not_lost()
    {
        using var game = new SteppedGame();
        // The fixed seed makes the positions repeatable, because the hero must touch exactly one
        // of the three orbs.
        SharedRandom.Seed(4);
        var (spill, hero) = game.Build(static () => (Spill<HealthOrb>(40, persists: true), MakeHero()));
        game.StepFrames(3);
        hero.maxHealth = 9;
        Send(spill, 3);
        game.Step(1.0);
        hero.Transform.Position = Orbs()[0].Position;
        // The duration of 0.1 seconds is six frames, so after three the touched orb has not yet
        // healed the hero. A snapshot taken now must bring it back as collectable.
        game.StepFrames(3);
        hero.Transform.Position = new Vector3(0f, 0f, -30f);
        Assert.Single(Orbs(), static orb => !orb.CanBeCollected);
        var save = Snapshot.Write(spill);
        game.Step(1.0);
        Assert.Equal(hero.baseMaxHealth + 1, hero.Health);

        Snapshot.Read(spill, save);
        Assert.Equal(3, Orbs().Count(static orb => orb.CanBeCollected));
        spill.DestroyOrbs();
        Assert.Empty(Orbs());
    }

    [Fact]
    public void Level_with_more_than_255_orbs_can_still_be_loaded()
    {
        using var game = new SteppedGame();
        var spill = game.Build(static () => Spill<XPOrb>(1, persists: true));
        game.StepFrames(3);
        Send(spill, 300);
        Send(spill, -3);
        game.StepFrames(1);
        var save = Snapshot.Write(spill);
        Snapshot.Read(spill, save);
        // Of the 300 orbs 255 are left after loading, the request for -3 adds none, and the whole
        // run leaves a single log entry.
        Assert.Equal(255, Orbs().Count);
        Assert.Single(game.Log);
    }

    [Fact]
    public void Two_hundred_moving_orbs_allocate_no_memory()
    {
        using var game = new SteppedGame();
        var spill = game.Build(static () =>
        {
            MakeHero();
            var spill = Spill<XPOrb>(1, persists: false);
            spill.spawnInfos[0].moveDuration = 60f;
            return spill;
        });
        game.StepFrames(3);
        Send(spill, 200);
        // These frames keep the spawning out of the measurement, and the move of 60 seconds keeps
        // the orbs moving throughout the measured second.
        game.StepFrames(30);
        var before = GC.GetAllocatedBytesForCurrentThread();
        game.StepFrames(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private static OrbSpawnPingable Spill<T>(int radius, bool persists) where T : Orb
    {
        var level = new Level();
        var spill = level.Place<OrbSpawnPingable>();
        var template = new SceneObject("Orb") { Layer = GameLayers.Orbs };
        // Orbs doesn't find the inactive template, which is why its list can be empty although the
        // template has an orb component.
        template.SetActive(false);
        template.Add<RigidBody>().IsKinematic = true;
        template.Add<ControlledTransform>().rigidbody = template.Get<RigidBody>();
        var ball = template.Add<SphereCollider>();
        (ball.IsTrigger, ball.Radius) = (true, 0.3f);
        var orb = template.Add<T>();
        (orb.duration, spill.persistOrbs) = (0.1f, persists);
        spill.spawnInfos = [new OrbSpawnInfo
        {
            orbTemplate = orb, originOffset = default, randomRadius = radius * 0.25f, moveDuration = 0.5f
        }];
        return spill;
    }

    private static PlayerHealth MakeHero()
    {
        var hero = Level.Hero(new Vector3(0f, 0f, -30f)).Object.Add<PlayerHealth>();
        hero.XPNeededAtLevel = [1000];
        return hero;
    }

    private static List<Orb> Orbs()
    {
        var orbs = new List<Orb>();
        SceneObject.FindAll(orbs);
        return orbs;
    }

    private static void Send(OrbSpawnPingable spill, int count) =>
        spill.Ping(null, new PingParameter { parameterType = PingParameterType.Int, intParameter = count }, 0f, 0);
}
