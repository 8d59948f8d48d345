using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Plays whole fights with a simulated gamepad.</summary>
public sealed class SpiderFightTests
{
    private static readonly string[][] Groups =
        [["Dancer"], ["Apprentice", "Apprentice", "Apprentice"], ["Dancer", "Dancer"], ["Spitter", "Spitter"],
            ["Dancer", "Spitter", "Dancer"]];

    [Fact]
    public void Attacking_wins_a_spider_fight_and_standing_still_loses_it() => FightAll(seeds: 1);

    [LongFact]
    public void Attacking_wins_and_standing_still_loses_in_100_random_spider_fights() => FightAll(seeds: 100);

    [Theory]
    [InlineData(30, 0.066)]
    [InlineData(60, 0.05)]
    [InlineData(144, 0.05)]
    public void Spider_bites_on_the_beat_of_the_music_at_every_frame_rate(int rate, double latest)
    {
        using var arena = new Arena();
        arena.Begin(rate, "Dancer", "Dancer");
        var bites = Bites(arena, () => arena.Game.Step(14, 1.0 / rate));
        Assert.True(bites.Count >= 3);
        Assert.All(bites, bite => Assert.InRange(bite.BesideBeat, -latest, latest));
        Assert.All(bites, static bite => Assert.InRange(bite.AfterTouch, 0f, 0.151f));
        Assert.All(bites, static bite => Assert.InRange(bite.Off, 0f, 1.1f));
    }

    [Fact]
    public void Spider_bites_a_running_hero_as_soon_as_it_touches_him()
    {
        using var arena = new Arena();
        arena.Begin(3, "Dancer", "Dancer");
        var player = new Rehearsal(arena.Game);
        var bites = Bites(arena, () => player.Until(Runs, "the end", 22.0));
        Assert.True(bites.Count >= 3);
        Assert.All(bites, static bite => Assert.True(bite is { AfterTouch: <= 0.04f, Off: < 1.1f } || Math.Abs(bite.BesideBeat) < 0.05));

        bool Runs()
        {
            var leaper = Arena.All<Spider>().Find(static spider => spider.State == SpiderState.AttackJumping);
            var goal = leaper.Exists() ? leaper.Position : default;
            player.Steer((goal - Rehearsal.Hero) with { y = 0f } is { Length: > 0.5f } way ? way.Normalized : default);
            return PlayerManager.Health!.Health <= 1;
        }
    }

    /// <summary>
    /// Lets two spiders attack. Returns for each bite the seconds between it and the nearest beat, the seconds since a spider touched the
    /// hero, and the distance of the nearest spider in metres.
    /// </summary>
    private static List<(double BesideBeat, float AfterTouch, float Off)> Bites(Arena arena, Action plays)
    {
        arena.LetDown(2);
        arena.Game.StepFrames(2);
        var bites = new List<(double, float, float)>();
        var touched = 0f;
        foreach (var spider in Arena.All<Spider>())
            spider.spiderJump.OnCollisionEntered += hit => touched = PlayerManager.IsPlayer(hit.Collider) ? Time.Now : touched;
        PlayerManager.Health!.WasHit += () => bites.Add((arena.BesideBeat(Sound.Clock), Time.Now - touched,
            Arena.All<Spider>().Min(static spider => VectorUtility.DistanceXZ(spider.Position, PlayerManager.Position))));
        plays();
        return bites;
    }

    /// <summary>Beside the navmesh and high above it, a hop once ended as high as it began, so that the hero never reached the spider.</summary>
    [Theory]
    [InlineData(0.2f, 1.5f)]
    [InlineData(-2f, 3f)]
    public void Spider_in_the_air_comes_down_with_its_next_hop(float besideNavmesh, float height)
    {
        using var arena = new Arena();
        // A spitting spider never walks, so only its hops can bring it down.
        Begin(arena, 1, ["Spitter"]);
        arena.Game.Step(3.0);
        var spider = Arena.All<Spider>()[0];
        Assert.True(Navigation.FindNearest(new Vector3(8f, 0f, 0f), 1f, out var edge));
        spider.controlledTransform.WarpPosition(edge.Position + new Vector3(besideNavmesh, height, 0f));
        arena.Game.Step(3.0);
        Assert.InRange(spider.Position.y, 0f, 0.5f);
    }

    [Theory]
    [InlineData(SpiderState.Jumping)]
    [InlineData(SpiderState.FlyingToWeak)]
    public void Spider_saved_in_the_air_is_on_the_ground_after_loading(SpiderState flight)
    {
        using var arena = new Arena();
        Begin(arena, 1, ["Dancer"]);
        arena.Game.Step(3.0);
        var spider = Arena.All<Spider>()[0];
        if (flight == SpiderState.FlyingToWeak) spider.ReceiveDamage(spider.maxHealth, arena.Hero.Transform, DamageType.PlayerSword);
        new Rehearsal(arena.Game).Until(() => spider.State == flight && spider.Position.y > 0.3f, "it flies");
        Snapshot.Read(arena.Spawner, Snapshot.Write(arena.Spawner));
        Assert.InRange(Arena.All<Spider>()[0].Position.y, 0f, 0.1f);
    }

    [Fact]
    public void Interrupted_spider_fight_can_be_won_after_loading() => SaveAndWin(moments: 10);

    [LongFact]
    public void Spider_fight_interrupted_at_any_moment_can_be_won_after_loading() => SaveAndWin(moments: 200);

    private static void FightAll(int seeds)
    {
        using var arena = new Arena();
        foreach (var group in Groups)
        {
            for (var seed = 0; seed < seeds; seed++)
            {
                var fight = $"{string.Join(", ", group)}, seed {seed}";
                Begin(arena, seed, group);
                var seconds = arena.Fight();
                // Number of hearts that the hero must have left. A close shot may cost one, but each leap must be avoided.
                var least = group.Contains("Spitter") ? 4 : 5;
                Assert.True(PlayerManager.Health!.Health >= least
                    && !arena.IsFighting, $"{fight}: {PlayerManager.Health.Health} hearts after {seconds} s");
                arena.Game.Step(0.5);
                Assert.False(CombatManager.InCombat, $"{fight}: the fight hasn't ended.");

                Begin(arena, seed, group);
                arena.Idle();
                Assert.True(PlayerManager.Health!.Health == 0, $"{fight}: the idle hero hasn't died.");

                Begin(arena, seed, group);
                arena.Idle(atMost: 8, runs: true);
                arena.Ping(new PingParameter(true));
                arena.Game.Step(6);
                Assert.False(arena.IsFighting || CombatManager.InCombat, $"{fight}: somebody stays when all are sent home.");
            }
        }

        Assert.DoesNotContain(arena.Game.Log, static entry => entry.Level == LogLevel.Error);
    }

    /// <summary>
    /// Saves fights at random moments, loads the saves, and checks that the hero can still win. Half of the saves are loaded in a new
    /// level, the others in the running one.
    /// </summary>
    private static void SaveAndWin(int moments)
    {
        using var arena = new Arena();
        var random = new System.Random(3);
        for (var moment = 0; moment < moments; moment++)
        {
            var group = Groups[moment % Groups.Length];
            Begin(arena, moment, group);
            var seconds = 0.1 + random.NextDouble() * 9;
            if (moment % 3 == 0) arena.Idle(seconds);
            else arena.Fight(seconds);
            var saved = Snapshot.Write(arena.Spawner);
            if (moment % 2 == 0) arena.Begin(moment, group);
            else arena.Game.Step(random.NextDouble() * 2);
            Snapshot.Read(arena.Spawner, saved);
            SaveManager.Instance.Load(preload: false);
            PlayerManager.Health!.Health = 5;
            seconds = arena.Fight();
            Assert.True(!arena.IsFighting && PlayerManager.Health!.Health > 0,
                $"Moment {moment}, {string.Join(", ", group)}: not won after {seconds} s.");
        }

        Assert.DoesNotContain(arena.Game.Log, static entry => entry.Level == LogLevel.Error);
    }

    private static void Begin(Arena arena, int seed, string[] group)
    {
        arena.Begin(seed, group);
        arena.LetDown(group.Length);
        arena.Game.StepFrames(2);
    }
}
