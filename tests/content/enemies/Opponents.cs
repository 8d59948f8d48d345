using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>The enemies that attack the hero on the lawn. A new enemy or attack needs one entry in <see cref="Known"/>.</summary>
internal static class Opponents
{
    /// <summary>Number of hits to beat an enemy that repeatedly hides and returns.</summary>
    private const int Rounds = 4;

    /// <summary>Duration in seconds of a fight against falling objects, which can't be beaten.</summary>
    private const double Rain = 30;

    /// <summary>Seconds from the first sign of a spitting spider's attack until its last shot is gone.</summary>
    private const double Volley = 2.4;

    /// <summary>Time limit of a fight in seconds. After that, all remaining hearts count as lost.</summary>
    private const double Patience = 60;

    public static readonly IReadOnlyDictionary<string, Opponent> Known = new Dictionary<string, Opponent>(StringComparer.Ordinal)
    {
        ["Dancer"] = new()
        {
            IsSpider = true, IsHunted = true, Attack = LetDownOne, Fight = LetDownThree,
            Escape = static (arena, rate, _) => Run(arena, rate, tenths: 5, Arena.All<Spider>, darts: true),
        },
        ["Spitter"] = new()
        {
            IsSpider = true, IsHunted = true, Fight = LetDownThree,
            Attack = static arena =>
            {
                // The spawner is moved away from the hero, because spitting spiders keep their distance from him.
                (arena.Spawner.Transform.Position, arena.Spawner.radius) = (new Vector3(3f, 0f, 3f), 0f);
                return LetDownOne(arena);
            },
            Escape = static (arena, rate, sight) =>
            {
                // The simulated player must avoid three shots, each aimed at the hero's next position.
                var player = new Rehearsal(arena.Game, 1.0 / rate) { Sight = sight };
                new Fighter(player).Fight(0f, 0f, After(Volley), "the volley is over");
                // Stops the spider before it spits again.
                arena.Ping(new PingParameter(true));
            },
        },
        ["Rat"] = new()
        {
            IsHunted = true, IsHeardEarly = true,
            Attack = static arena =>
            {
                var rat = arena.Unearth(new Vector3(1f, 0f, 1f));
                return () => rat.State == Rat.RatState.Windup;
            },
            Escape = static (arena, rate, _) => Run(arena, rate, tenths: 12, Arena.All<Rat>),
            Fight = static arena =>
            {
                Rat[] rats = [arena.Unearth(new Vector3(1f, 0f, 1f), sneezes: 2), arena.Unearth(new Vector3(-1f, 0f, -1f), sneezes: 2)];
                return () => !Array.Exists(rats, static rat => rat.IsAlive);
            },
        },
        ["Tentacle"] = new()
        {
            Attack = static arena =>
            {
                var tentacle = arena.Plant(5, new Vector3(1.5f, 0f, 1.5f), static planted => planted.relocateOnAppear = false);
                return () => tentacle.CurrentState == Ratacle.State.Attacking;
            },
            Escape = static (arena, rate, _) =>
            {
                // Waits until the tentacle no longer turns towards the hero, which it still does at the start of its attack.
                arena.Game.Step(0.45, 1.0 / rate);
                Run(arena, rate, tenths: 5, Arena.All<Ratacle>);
            },
            Fight = static arena =>
            {
                var tentacle = arena.Plant(5, new Vector3(1.5f, 0f, 1.5f), static planted => planted.maxHealth = Rounds);
                return () => tentacle.CurrentState == Ratacle.State.Dead;
            },
        },
        ["Toad"] = new()
        {
            BlowLasts = 3.4,
            Attack = static arena =>
            {
                var toad = Hatch(arena);
                toad.EnqueueAction(CreepAction.CrushStanding);
                return () => toad.State == CreepState.LoomingCrush;
            },
            Escape = static (arena, rate, _) => Run(arena, rate, tenths: 9),
            Fight = static arena =>
            {
                var (toad, rounds, isDown) = (Hatch(arena), 0, false);
                return () =>
                {
                    if (isDown && toad.State == CreepState.Hiding) rounds++;
                    isDown = toad.State == CreepState.Vulnerable;
                    // The toad lands on its feet and on its back alternately.
                    if (toad is { State: CreepState.Hidden, CurrentAction: null })
                    {
                        toad.EnqueueAction(CreepAction.CrushStanding);
                        toad.EnqueueAction(CreepAction.CrushVulnerable);
                    }

                    return rounds == Rounds;
                };
            },
        },
        ["Bomb"] = new()
        {
            Attack = static arena =>
            {
                Thrower(arena).Ping(null, new PingParameter(), 0f, 0);
                return static () => Arena.All<GenericBombProjectile>().Count > 0;
            },
            Fight = static arena =>
            {
                var (thrower, next, end) = (Thrower(arena), Time.Now, After(Rain));
                return () =>
                {
                    if (Time.Now < next) return end();
                    next += 3.5f;
                    thrower.Ping(null, new PingParameter(), 0f, 0);
                    return end();
                };
            },
        },
        ["Tooth"] = new()
        {
            Attack = static arena =>
            {
                Cloud(arena, chance: 100).SpawnTooth();
                return static () => true;
            },
            Fight = static arena =>
            {
                Cloud(arena, chance: 34).Enabled = true;
                return After(Rain);
            },
        },
    };

    public static TheoryData<string> All => new(Known.Keys);

    /// <summary>Lets an enemy attack the hero. The returned function returns true at the first sign of the attack.</summary>
    public static Func<bool> Attack(Arena arena, string foe, int seed)
    {
        Begin(arena, foe, seed);
        return Known[foe].Attack(arena);
    }

    /// <summary>Plays a whole fight and returns the number of hearts lost.</summary>
    public static int Fight(Arena arena, string foe, int seed, Sight sight)
    {
        Begin(arena, foe, seed);
        var player = new Rehearsal(arena.Game) { Sight = sight, AfterFrame = sight is ClosedEyes ears ? ears.Listen : null };
        var (isWon, isTired) = (Known[foe].Fight(arena), After(Patience));
        var (lost, hearts) = (0, PlayerManager.Health!.Health);
        if (Known[foe].IsHunted) new Fighter(player).Fight(0f, 0f, IsOver, $"{foe} is beaten");
        else new Fencer(player).Fight(0f, 0f, IsOver, $"{foe} is beaten");
        // Waits until the last button has been released.
        player.Wait(0.2);
        return lost;

        bool IsOver()
        {
            var now = PlayerManager.Health!.Health;
            lost += Math.Max(0, hearts - now);
            hearts = now;
            if (now == 0 || isWon()) return true;
            if (!isTired()) return false;
            lost += now;
            return true;
        }
    }

    private static void Begin(Arena arena, string foe, int seed) => arena.Begin(seed, Known[foe].IsSpider ? [foe, foe, foe] : []);

    /// <summary>Makes the hero run at right angles to the line from the attacker, or to the right if no attacker aims.</summary>
    private static void Run(Arena arena, int rate, int tenths, Func<IReadOnlyList<Component>>? attackers = null, bool darts = false)
    {
        var hands = arena.Game.Host.FakeInput;
        if (darts) hands.Press(arena.Pad, DeviceControl.Action2);
        for (var left = tenths; left > 0; left--)
        {
            var line = attackers is null ? Vector3.Forward
                : (PlayerManager.Position - attackers()[0].Transform.Position) with { y = 0f };
            var aside = new Vector3(line.z, 0f, -line.x).Normalized;
            hands.Set(arena.Pad, DeviceControl.LeftStickX, aside.x);
            hands.Set(arena.Pad, DeviceControl.LeftStickY, aside.z);
            arena.Game.Step(0.1, 1.0 / rate);
            hands.Release(arena.Pad, DeviceControl.Action2);
        }

        hands.Set(arena.Pad, DeviceControl.LeftStickX, 0f);
        hands.Set(arena.Pad, DeviceControl.LeftStickY, 0f);
    }

    private static Func<bool> LetDownOne(Arena arena)
    {
        arena.LetDown(1);
        return static () => Arena.All<Spider>().Exists(static spider => spider.State is SpiderState.AttackJumping or SpiderState.Spitting);
    }

    private static Func<bool> LetDownThree(Arena arena)
    {
        arena.LetDown(3);
        arena.Game.StepFrames(2);
        return () => !arena.IsFighting;
    }

    private static Func<bool> After(double seconds)
    {
        var end = Time.Now + seconds;
        return () => Time.Now >= end;
    }

    private static FallingTeethZone Cloud(Arena arena, int chance)
    {
        var rain = new Scenery(Palette.Meadow).ToothRain("Rain", default, 4f);
        (rain.Identifier, rain.chanceOfHittingPlayer, rain.toothTemplate) = (7, chance, arena.Template<FallingTooth>("Tooth"));
        arena.Game.StepFrames(2);
        return rain;
    }

    private static Creep Hatch(Arena arena)
    {
        var toad = arena.Template<Creep>("Toad").Copy();
        toad.Identifier = 7;
        arena.Game.StepFrames(2);
        return toad;
    }

    private static ThrowBombsPingable Thrower(Arena arena)
    {
        var thrower = new Scenery(Palette.Meadow).Thrower("Thrower", new Vector3(-6f, 2f, 4f),
            arena.Template<GenericBombProjectile>("Bomb"));
        (thrower.Identifier, thrower.randomnessRadius) = (7, 0f);
        arena.Game.StepFrames(2);
        return thrower;
    }

    /// <summary>Functions for testing one enemy: its attack, the hero's escape, and a whole fight.</summary>
    internal sealed record Opponent
    {
        /// <summary>Starts one attack. The returned function returns true at the first sign of the attack.</summary>
        public required Func<Arena, Func<bool>> Attack { get; init; }

        /// <summary>
        /// Makes the hero escape the attack. The parameters are the arena, the frame rate, and how the simulated player notices attacks.
        /// </summary>
        public Action<Arena, int, Sight> Escape { get; init; } = static (arena, rate, _) => Run(arena, rate, tenths: 5);

        /// <summary>Starts a whole fight, and returns a function that reports whether the fight is over.</summary>
        public required Func<Arena, Func<bool>> Fight { get; init; }

        /// <summary>Whether the arena's spawner creates the enemy.</summary>
        public bool IsSpider { get; init; }

        /// <summary>Whether the simulated player fights as a <see cref="Fighter"/> instead of a <see cref="Fencer"/>.</summary>
        public bool IsHunted { get; init; }

        /// <summary>Whether the hero has to escape twice, because the warning is heard long before the attack.</summary>
        public bool IsHeardEarly { get; init; }

        /// <summary>
        /// Seconds to wait before the hero's health is checked. By then, the attack has hit or missed, and the next one can't have hurt him
        /// yet.
        /// </summary>
        public double BlowLasts { get; init; } = 1.6;
    }
}
