using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class SpiderTests
{
    /// <param name="holds">Beats for which the spider stands still with raised fangs.</param>
    [Theory]
    [InlineData("Dancer", 1)]
    [InlineData("Apprentice", 2)]
    public void Spider_hops_twice_before_it_jumps_at_the_hero(string kind, int holds)
    {
        using var arena = new Arena();
        var spider = arena.LetDown(kind, new Vector3(3f, 0f, 1f));
        var states = new List<SpiderState>();
        var landings = new List<double>();
        var lands = 0.0;
        spider.OnStateChanged += (_, state) =>
        {
            states.Add(state);
            if (state == SpiderState.AttackJumping && lands == 0.0) lands = Sound.Clock + 0.667;
        };
        spider.spiderJump.OnDone += () =>
        {
            if (spider.State == SpiderState.Jumping) landings.Add(Sound.Clock);
        };
        arena.Game.Step(12);
        SpiderState[] dance = [SpiderState.Jumping, SpiderState.PreAttackJump, SpiderState.AttackJumping];
        Assert.Equal(dance, states.Where(dance.Contains).Take(3));
        Assert.True(landings.Count >= 4);
        Assert.All(landings, landing => Assert.InRange(arena.BesideBeat(landing), -0.05, 0.05));
        Assert.Equal((holds + 1) * Arena.Beat, lands - landings[1], 0.05);
        Assert.Empty(arena.Game.Log);
    }

    [Fact]
    public void Spider_killed_during_its_jump_stays_dead()
    {
        using var arena = new Arena();
        var spider = arena.LetDown("Dancer", new Vector3(3f, 0f, 1f));
        var player = new Rehearsal(arena.Game);
        player.Until(() => spider.State == SpiderState.AttackJumping, "it leaps");
        var states = new List<SpiderState>();
        spider.OnStateChanged += (_, state) => states.Add(state);
        spider.ReceiveDamage(1, PlayerManager.Transform, DamageType.PlayerSword);
        PlayerManager.Fight!.attackable = false;
        player.Until(() => states.Contains(SpiderState.Orb), "it has burst");
        player.Wait(1.0);
        Assert.DoesNotContain(states, static state => state is not (SpiderState.FlyingToDeath or SpiderState.Orb or SpiderState.Despawned));
    }

    [Fact]
    public void Spider_killed_at_the_moment_it_touches_the_hero_does_not_hurt_him()
    {
        using var arena = new Arena();
        var spider = arena.LetDown("Dancer", new Vector3(3f, 0f, 1f));
        var touches = 0;
        spider.spiderJump.OnCollisionEntered += hit =>
        {
            if (!PlayerManager.IsPlayer(hit.Collider) || touches++ > 0) return;
            spider.FlyToDeath(Vector2.Right);
        };
        var hearts = PlayerManager.Health!.Health;
        new Rehearsal(arena.Game).Until(() => touches > 0, "it touches him");
        arena.Game.Step(0.5);
        Assert.Equal(hearts, PlayerManager.Health.Health);
    }

    /// <param name="pause">Seconds that the hero stays on each side of the border.</param>
    [Theory]
    [InlineData(0.0, false)]
    [InlineData(0.4, false)]
    [InlineData(0.4, true)]
    public void Only_spiders_that_still_fight_return_when_the_hero_comes_back(double pause, bool loads)
    {
        using var arena = new Arena();
        arena.Begin(1, "Apprentice");
        arena.LetDown(2);
        arena.Game.Step(4.0);
        for (var i = 0; i < 5; i++) LeaveAndReturn();
        arena.Game.Step(4.0);
        Assert.Equal(2, arena.Spawner.ActiveSpiderCount);

        SpiderManager.Instance.ActiveSpiders[0].FlyToDeath(Vector2.Right);
        LeaveAndReturn();
        arena.Game.Step(4.0);
        Assert.Equal(1, arena.Spawner.ActiveSpiderCount);

        void LeaveAndReturn()
        {
            foreach (var isAway in (bool[])[true, false])
            {
                arena.Ping(new PingParameter { parameterType = PingParameterType.Bool, boolParameter = isAway });
                arena.Game.Step(pause);
                if (loads) Snapshot.Read(arena.Spawner, Snapshot.Write(arena.Spawner));
            }
        }
    }

    /// <summary>Otherwise, a level that adds spiders while few are fighting would add too many.</summary>
    [Fact]
    public void Returning_spiders_find_a_place_at_once_among_those_still_leaving()
    {
        using var arena = new Arena();
        arena.Begin(1, "Apprentice");
        arena.LetDown(2);
        for (var i = 0; i < 20; i++)
        {
            arena.Game.StepFrames(1);
            Assert.Equal(2, SpiderManager.Instance.ActiveSpiders.Count);
            arena.Game.Step(0.3);
            foreach (var isAway in (bool[])[true, false]) arena.Ping(new PingParameter(isAway));
        }
    }

    [Fact]
    public void Spider_blocks_attacks_when_the_hero_runs_towards_it()
    {
        using var arena = new Arena();
        var spider = arena.LetDown("Dancer", new Vector3(5f, 0f, 1f));
        var blocks = false;
        spider.OnStateChanged += (_, state) => blocks |= state == SpiderState.Blocking;
        arena.Game.Step(6.0);
        Assert.False(blocks);
        PlayerManager.Health!.Health = 5;
        var player = new Rehearsal(arena.Game);
        player.Until(() =>
        {
            player.Steer(((spider.Position - PlayerManager.Position) with { y = 0f }).Normalized);
            return blocks;
        }, "it blocks", atMost: 10.0);
    }

    [Fact]
    public void Spitting_spider_aims_ahead_of_a_running_hero()
    {
        using var arena = new Arena();
        var spider = arena.LetDown("Spitter", new Vector3(0f, 0f, 4f));
        var player = new Rehearsal(arena.Game);
        player.Go(-6f, -2f);
        player.Until(() => spider.State == SpiderState.Spitting, "it rears up");
        player.Until(() =>
        {
            player.Steer(Vector3.Right);
            return Arena.All<GenericProjectile>().Count > 0;
        }, "it spits");
        var shot = Arena.All<GenericProjectile>()[0];
        var from = shot.Transform.Position;
        var straight = PlayerManager.Position - from;
        arena.Game.StepFrames(3);
        var way = shot.Transform.Position - from;
        Assert.True(way.x / -way.z > straight.x / -straight.z + 0.1f, $"It flies {way}, and he was at {straight}.");
    }

    [Fact]
    public void Spitting_spiders_that_stand_in_each_other_still_hit_the_hero()
    {
        using var arena = new Arena();
        for (var i = 0; i < 2; i++) arena.LetDown("Spitter", new Vector3(3f, 0f, 1f));
        var hearts = PlayerManager.Health!.Health;
        new Rehearsal(arena.Game).Until(() => PlayerManager.Health.Health < hearts, "they hit him", atMost: 5.0);
    }

    /// <summary>
    /// The spider predicts the hero's whole path with each shot. This must not take much longer than predicting the end of the path.
    /// </summary>
    [Fact]
    public void Predicting_the_path_of_a_running_hero_takes_little_computing_time()
    {
        using var arena = new Arena();
        var player = new Rehearsal(arena.Game);
        player.Go(0f, 5.5f);
        player.Steer(new Vector3(1f, 0f, 1f).Normalized);
        player.Wait(0.3);
        var end = Least(static () => PlayerManager.Movement!.PredictPosition(1.6f));
        var path = Least(static () => Spider.FindDirectionToPlayer(default, 7f, 1.6f));
        Assert.InRange(path / end, 0.0, 5.0);

        static double Least(Action predicts)
        {
            var least = double.PositiveInfinity;
            for (var i = 0; i < 50; i++)
            {
                var begin = Stopwatch.GetTimestamp();
                predicts();
                least = Math.Min(least, Stopwatch.GetElapsedTime(begin).TotalMilliseconds);
            }

            return least;
        }
    }

    [Fact]
    public void Stunned_spider_gets_up_unless_it_is_hit_again()
    {
        using var arena = new Arena();
        var spider = arena.LetDown("Apprentice", new Vector3(2f, 0f, 1f));
        arena.Game.Step(2.2);
        Assert.True(CombatManager.InCombat);
        // The first hit only throws the spider back, the second one onto its back.
        spider.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword);
        arena.Game.Step(0.5);
        spider.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword);
        arena.Game.Step(0.7);
        Assert.Equal((SpiderState.Weak, 0), (spider.State, spider.Health));
        // Stars and a health bar that fills up show that the spider is only stunned.
        var (stars, bar) = (spider.Get<FearOfLossDizzy>()!.starRenderers, (HealthBar)spider.healthbarCreator!.TargetMatcher!);
        Assert.All(stars, static star => Assert.True(star.Enabled));
        arena.Game.Step(1.5);
        Assert.InRange(bar.Health, 0.3f, 0.8f);
        arena.Game.Step(3.0);
        Assert.Equal(spider.maxHealth, spider.Health);
        Assert.All(stars, static star => Assert.False(star.Enabled));

        spider.ReceiveDamage(spider.maxHealth, arena.Hero.Transform, DamageType.PlayerSword);
        arena.Game.Step(1);
        spider.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword);
        Assert.False(CombatManager.InCombat);
        arena.Game.Step(2);
        Assert.Equal((SpiderState.Orb, true), (spider.State, spider.deathOrbSpawner!.HasActiveOrbs));
        // When its last orb has been collected, the spider returns to the pool.
        foreach (var orb in Orbs()) orb.Despawn();
        arena.Game.StepFrames(1);
        Assert.False(spider.Object.ActiveInHierarchy);
        Assert.Empty(arena.Game.Log);

        static List<XPOrb> Orbs()
        {
            var orbs = new List<XPOrb>();
            SceneObject.FindAll(orbs);
            return orbs;
        }
    }

    /// <summary>
    /// A rail must stop a spider that is thrown back, for example on a bridge that isn't down yet. The hero couldn't reach the spider
    /// behind it.
    /// </summary>
    [Fact]
    public void Spider_knocked_back_by_a_hit_is_stopped_by_a_railing()
    {
        using var arena = new Arena();
        var rail = new SceneObject("Rail") { Transform = { Position = new Vector3(4f, 0f, 0f) } }.Add<BoxCollider>();
        (rail.Center, rail.Size) = (new Vector3(0f, 0.6f, 0f), new Vector3(0.16f, 1.2f, 12f));
        var spider = arena.LetDown("Apprentice", new Vector3(2.5f, 0f, 0f));
        arena.Game.Step(2.2);
        spider.ReceiveDamage(spider.maxHealth, arena.Hero.Transform, DamageType.PlayerSword);
        arena.Game.Step(0.7);
        Assert.Equal(SpiderState.Weak, spider.State);
        Assert.InRange(spider.Position.x, -8f, 4f);
    }
}
