using System;
using Engine;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Each attack can be seen coming: who goes a good while after its first sign is spared, who stays is hit.</summary>
public sealed class FairnessTests
{
    /// <summary>Nobody is slower who looks at all.</summary>
    private const double Reaction = 0.35;

    private const double Patience = 25;

    [Theory]
    [InlineData("Tooth")]
    [InlineData("Toad")]
    [InlineData("Bomb")]
    [InlineData("Rat")]
    [InlineData("Tentacle")]
    [InlineData("Dancer")]
    public void There_is_time_to_go_at_thirty_and_at_many_frames_a_second(string foe)
    {
        using var arena = new Arena();
        foreach (var rate in (int[])[30, 60, 144])
        {
            foreach (var goes in (bool[])[false, true])
            {
                arena.Begin(5, "Dancer");
                var sign = Begin(arena, foe);
                for (var passed = 0.0; !sign(); passed += 1.0 / rate)
                {
                    Assert.True(passed < Patience, $"{foe} never attacks.");
                    arena.Game.Step(1.0 / rate, 1.0 / rate);
                }

                PlayerManager.Health!.Health = 5;
                arena.Game.Step(Reaction, 1.0 / rate);
                if (goes) Go(arena, foe, rate);
                // Until the blow has fallen, but not the next one.
                arena.Game.Step(foe == "Toad" ? 3.4 : 1.6, 1.0 / rate);
                Assert.True(PlayerManager.Health.Health == 5 == goes,
                    $"{foe} at {rate}: {PlayerManager.Health.Health} hearts, he goes: {goes}");
            }
        }
    }

    /// <summary>Lets a foe attack the hero, and answers what shows that it does.</summary>
    internal static Func<bool> Begin(Arena arena, string foe)
    {
        switch (foe)
        {
            case "Tooth":
                var rain = new Scenery(Palette.Meadow).ToothRain("Rain", default, 4f);
                (rain.Identifier, rain.chanceOfHittingPlayer, rain.toothTemplate) = (7, 100, arena.Template<FallingTooth>(foe));
                arena.Game.StepFrames(2);
                rain.SpawnTooth();
                return static () => true;
            case "Toad":
                var toad = arena.Template<Creep>(foe).Copy();
                toad.Identifier = 7;
                arena.Game.StepFrames(2);
                toad.EnqueueAction(CreepAction.CrushStanding);
                return () => toad.State == CreepState.LoomingCrush;
            case "Bomb":
                var thrower = new Scenery(Palette.Meadow).Thrower("Thrower", new Vector3(-6f, 2f, 4f),
                    arena.Template<GenericBombProjectile>(foe));
                (thrower.Identifier, thrower.randomnessRadius) = (7, 0f);
                arena.Game.StepFrames(2);
                thrower.Ping(null, new PingParameter(), 0f, 0);
                return static () => Arena.All<GenericBombProjectile>().Count > 0;
            case "Rat":
                var rat = arena.Unearth(new Vector3(1f, 0f, 1f));
                return () => rat.State == Rat.RatState.Windup;
            case "Tentacle":
                var tentacle = arena.Plant(5, new Vector3(1.5f, 0f, 1.5f), static planted => planted.relocateOnAppear = false);
                return () => tentacle.CurrentState == Ratacle.State.Attacking;
            default:
                arena.LetDown(1);
                return static () => Arena.All<Spider>().Exists(static spider => spider.State == SpiderState.AttackJumping);
        }
    }

    /// <summary>One dart for what leaps, else he simply runs. Who aims along a line is run round until he strikes.</summary>
    internal static void Go(Arena arena, string foe, int rate)
    {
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
}
