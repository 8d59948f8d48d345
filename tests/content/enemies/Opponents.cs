using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Everybody who attacks the hero on the lawn: one attack, the way out of it, and a whole fight.</summary>
internal static class Opponents
{
    /// <summary>So often the hero gets at whoever comes and goes.</summary>
    private const int Rounds = 4;

    /// <summary>Seconds in which things fall that nobody can beat.</summary>
    private const double Rain = 30;

    /// <summary>Seconds from the rattle until the last shot is gone.</summary>
    private const double Volley = 2.4;

    /// <summary>Seconds after which he gives up, and with that all his hearts.</summary>
    private const double Patience = 60;

    public static TheoryData<string> All => ["Dancer", "Spitter", "Rat", "Tentacle", "Toad", "Bomb", "Tooth"];

    /// <summary>Lets a foe attack the hero, and answers what shows that it does.</summary>
    public static Func<bool> Attack(Arena arena, string foe, int seed)
    {
        arena.Begin(seed, Spiders(foe));
        switch (foe)
        {
            case "Tooth":
                var rain = Cloud(arena, chance: 100);
                rain.SpawnTooth();
                return static () => true;
            case "Toad":
                var toad = Hatch(arena);
                toad.EnqueueAction(CreepAction.CrushStanding);
                return () => toad.State == CreepState.LoomingCrush;
            case "Bomb":
                Thrower(arena).Ping(null, new PingParameter(), 0f, 0);
                return static () => Arena.All<GenericBombProjectile>().Count > 0;
            case "Rat":
                var rat = arena.Unearth(new Vector3(1f, 0f, 1f));
                return () => rat.State == Rat.RatState.Windup;
            case "Tentacle":
                var tentacle = arena.Plant(5, new Vector3(1.5f, 0f, 1.5f), static planted => planted.relocateOnAppear = false);
                return () => tentacle.CurrentState == Ratacle.State.Attacking;
            default:
                // Spitters keep their distance.
                if (foe == "Spitter") (arena.Spawner.Transform.Position, arena.Spawner.radius) = (new Vector3(3f, 0f, 3f), 0f);
                arena.LetDown(1);
                return static () => Arena.All<Spider>().Exists(static spider =>
                    spider.State is SpiderState.AttackJumping or SpiderState.Spitting);
        }
    }

    /// <summary>One dart for what leaps or flies, else he simply runs. Who aims along a line is run round until he strikes.</summary>
    public static void Go(Arena arena, string foe, int rate, Sight sight)
    {
        if (foe == "Spitter")
        {
            // Three shots, each meant for where he will be.
            var player = new Rehearsal(arena.Game, 1.0 / rate) { Sight = sight };
            new Fighter(player).Fight(0f, 0f, After(Volley), "the volley is over");
            // The next one is another matter.
            arena.Ping(new PingParameter(true));
            return;
        }

        var hands = arena.Game.Host.FakeInput;
        // A tentacle still turns after him at first.
        if (foe == "Tentacle") arena.Game.Step(0.45, 1.0 / rate);
        if (foe == "Dancer") hands.Press(arena.Pad, DeviceControl.Action2);
        for (var left = foe switch { "Toad" => 9, "Rat" => 12, _ => 5 }; left > 0; left--)
        {
            Component? striker = foe switch
            {
                "Rat" => Arena.All<Rat>()[0],
                "Tentacle" => Arena.All<Ratacle>()[0],
                "Dancer" => Arena.All<Spider>()[0],
                _ => null,
            };
            var line = striker is null ? Vector3.Forward : (PlayerManager.Position - striker.Transform.Position) with { y = 0f };
            var aside = new Vector3(line.z, 0f, -line.x).Normalized;
            hands.Set(arena.Pad, DeviceControl.LeftStickX, aside.x);
            hands.Set(arena.Pad, DeviceControl.LeftStickY, aside.z);
            arena.Game.Step(0.1, 1.0 / rate);
            hands.Release(arena.Pad, DeviceControl.Action2);
        }

        hands.Set(arena.Pad, DeviceControl.LeftStickX, 0f);
        hands.Set(arena.Pad, DeviceControl.LeftStickY, 0f);
    }

    /// <summary>A whole fight; answers how many hearts it has cost.</summary>
    public static int Fight(Arena arena, string foe, int seed, Sight sight)
    {
        arena.Begin(seed, Spiders(foe));
        var player = new Rehearsal(arena.Game) { Sight = sight, AfterFrame = sight is ClosedEyes ears ? ears.Listen : null };
        var (isWon, isTired) = (Begin(arena, foe), After(Patience));
        var (lost, hearts) = (0, PlayerManager.Health!.Health);
        if (foe is "Dancer" or "Spitter" or "Rat") new Fighter(player).Fight(0f, 0f, IsOver, $"{foe} is beaten");
        else new Fencer(player).Fight(0f, 0f, IsOver, $"{foe} is beaten");
        // He lets go of what he has pressed last.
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

    /// <summary>Lets a foe come, and answers what tells that it is beaten.</summary>
    private static Func<bool> Begin(Arena arena, string foe)
    {
        var (rounds, isDown) = (0, false);
        switch (foe)
        {
            case "Tooth":
                Cloud(arena, chance: 34).Enabled = true;
                return After(Rain);
            case "Toad":
                var toad = Hatch(arena);
                return () =>
                {
                    if (isDown && toad.State == CreepState.Hiding) rounds++;
                    isDown = toad.State == CreepState.Vulnerable;
                    // He lands on his feet and on his back by turns.
                    if (toad is { State: CreepState.Hidden, CurrentAction: null })
                    {
                        toad.EnqueueAction(CreepAction.CrushStanding);
                        toad.EnqueueAction(CreepAction.CrushVulnerable);
                    }

                    return rounds == Rounds;
                };
            case "Bomb":
                var thrower = Thrower(arena);
                var (next, end) = (Time.Now, After(Rain));
                return () =>
                {
                    if (Time.Now < next) return end();
                    next += 3.5f;
                    thrower.Ping(null, new PingParameter(), 0f, 0);
                    return end();
                };
            case "Rat":
                Rat[] rats = [arena.Unearth(new Vector3(1f, 0f, 1f), sneezes: 2), arena.Unearth(new Vector3(-1f, 0f, -1f), sneezes: 2)];
                return () => !Array.Exists(rats, static rat => rat.IsAlive);
            case "Tentacle":
                var tentacle = arena.Plant(5, new Vector3(1.5f, 0f, 1.5f), static planted => planted.maxHealth = Rounds);
                return () => tentacle.CurrentState == Ratacle.State.Dead;
            default:
                arena.LetDown(3);
                arena.Game.StepFrames(2);
                return () => !arena.IsFighting;
        }
    }

    private static string[] Spiders(string foe) => foe is "Dancer" or "Spitter" ? [foe, foe, foe] : [];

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
}
