using System;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

/// <summary>
/// Tests in which direction the hero attacks if there is a hanging object, an enemy or both. Directions are in degrees; the hero first
/// faces 0.
/// </summary>
public sealed class AimTests : IDisposable
{
    private const float None = float.NaN;

    private readonly SteppedGame game = new();
    private readonly Rehearsal player;

    public AimTests() => player = new Rehearsal(game);

    public void Dispose() => game.Dispose();

    [Fact]
    public void Repeated_attacks_keep_hitting_the_same_hanging_object()
    {
        var (thing, foe) = Build(0f, 90f);
        player.Strike(10, pause: 0.23);
        Assert.InRange(thing!.Hits, 8, 10);
        Assert.Empty(foe!.Hits);
    }

    [Theory]
    [InlineData(50f, 90f, None, 50f)]
    [InlineData(70f, 90f, None, 90f)]
    [InlineData(70f, None, None, 70f)]
    [InlineData(85f, None, None, 0f)]
    [InlineData(None, 170f, None, 170f)]
    [InlineData(None, 100f, 0f, 100f)]
    [InlineData(None, 130f, 0f, 0f)]
    [InlineData(-90f, 0f, -90f, -90f)]
    [InlineData(None, None, 135f, 135f)]
    public void Attacking_hero_turns_towards_the_intended_target(float thingAt, float foeAt, float stick, float expected)
    {
        Build(thingAt, foeAt);
        if (!float.IsNaN(stick)) player.Steer(At(stick));
        player.Tap(DeviceControl.Action3);
        game.StepFrames(1);
        // The stick is released before the hero has turned, as when a player only flicks it.
        player.Steer(default);
        player.Wait(0.25);
        Assert.InRange(Vector3.Angle(PlayerManager.Forward, At(expected)), 0f, 3f);
    }

    [Fact]
    public void Hero_keeps_attacking_the_same_enemy_until_the_stick_is_moved()
    {
        var (thing, foe) = Build(0f, 0f);
        player.Strike(pause: 0.23);
        foe!.Transform.Position = At(120f) * 1.4f;
        player.Strike(pause: 0.23);
        Assert.Equal(2, foe.Hits.Count);
        Assert.Equal(1, thing!.Hits);
    }

    [Fact]
    public void Hero_keeps_hitting_a_hanging_object_while_an_enemy_passes()
    {
        var (thing, foe) = Build(0f, 90f);
        foreach (var foeAt in (float[])[90f, 20f, 120f])
        {
            foe!.Transform.Position = At(foeAt) * 1.4f;
            player.Strike(pause: 0.23);
        }

        Assert.Equal(3, thing!.Hits);
        Assert.Single(foe!.Hits);
    }

    /// <summary>A short press of a key ends long before the hero has turned round.</summary>
    [Theory]
    [InlineData(180f, 0f)]
    [InlineData(0f, 180f)]
    public void Attacks_after_a_tapped_direction_hit_the_target_there_and_not_the_one_behind(float thingAt, float foeAt)
    {
        var (thing, foe) = Build(thingAt, foeAt);
        player.Steer(Vector3.Back);
        player.Wait(0.05);
        player.Steer(default);
        player.Wait(0.05);
        player.Strike(4, pause: 0.23);
        var (there, behind) = thingAt > 0f ? (thing!.Hits, foe!.Hits.Count) : (foe!.Hits.Count, thing!.Hits);
        Assert.InRange(there, 3, 4);
        Assert.Equal(0, behind);
    }

    [Fact]
    public void Hero_who_has_just_run_away_from_an_enemy_turns_back_to_attack_it()
    {
        var (_, foe) = Build(None, 160f);
        player.Steer(Vector3.Forward);
        player.Wait(0.1);
        player.Steer(default);
        player.Wait(0.05);
        player.Strike();
        Assert.Single(foe!.Hits);
    }

    [Theory]
    [InlineData(135f)]
    [InlineData(180f)]
    public void Hero_who_has_just_stepped_away_from_a_hanging_object_turns_back_to_hit_it(float away)
    {
        var (thing, _) = Build(0f, None);
        player.Steer(At(away));
        player.Wait(0.05);
        player.Steer(default);
        player.Wait(0.05);
        player.Strike();
        Assert.Equal(1, thing!.Hits);
    }

    /// <summary>Some low objects move in the direction in which they are hit, and the hero can stand on them.</summary>
    [Fact]
    public void Hero_hits_the_low_object_on_which_he_stands_in_the_tapped_direction_although_another_one_is_behind()
    {
        Build(None, None);
        var below = Thing.Place(default, height: 1f);
        Thing.Place(Vector3.Right * 1.8f, height: 1f);
        player.Steer(Vector3.Left);
        player.Wait(0.05);
        player.Steer(default);
        player.Wait(0.05);
        player.Strike();
        Assert.Equal(1, below.Hits);
        Assert.InRange(Vector3.Angle(PlayerManager.Forward, Vector3.Left), 0f, 3f);
    }

    [Fact]
    public void Stick_that_swings_back_when_released_does_not_turn_attacks_to_an_object_behind_the_hero()
    {
        var (thing, foe) = Build(-90f, 90f);
        foreach (var stick in (float[])[1f, 1f, 1f, -0.4f, 0f, 0f])
        {
            player.Steer(Vector3.Right * stick);
            game.StepFrames(1);
        }

        player.Strike();
        Assert.Equal((0, 1), (thing!.Hits, foe!.Hits.Count));
    }

    [Fact]
    public void Hero_keeps_hitting_the_object_that_he_faces_after_the_first_attack_has_also_hit_an_enemy()
    {
        var (thing, foe) = Build(0f, 35f);
        player.Strike(pause: 0.23);
        foe!.Transform.Position = At(120f) * 1.4f;
        player.Strike(2, pause: 0.23);
        Assert.Equal(3, thing!.Hits);
        Assert.Single(foe.Hits);
    }

    private (Thing? Thing, PracticeGround.Dummy? Foe) Build(float thingAt, float foeAt)
    {
        var ground = game.Build(() => new PracticeGround(float.IsNaN(foeAt) ? [] : [At(foeAt) * 1.4f]));
        var thing = float.IsNaN(thingAt) ? null : Thing.Place(At(thingAt) * 1.3f);
        game.Step(0.5);
        return (thing, ground.Dummies.FirstOrDefault());
    }

    private static Vector3 At(float degrees) => Quaternion.Euler(0f, degrees, 0f) * Vector3.Forward;

    /// <summary>An object that can be hit, but doesn't block the hero.</summary>
    private sealed class Thing : Component, IHarmable
    {
        public int Hits { get; private set; }
        public bool IsHarmable => true;
        public BitStringEnumMask StrikeEffects { get; } = new(typeof(StrikeEffect2));
        public Bounds Bounds => Get<BoxCollider>()!.Bounds;

        public static Thing Place(Vector3 place, float height = 1.8f)
        {
            var thing = new SceneObject("Thing") { Layer = GameLayers.Agent, Transform = { Position = place.AddY(height / 2f) } };
            var box = thing.Add<BoxCollider>();
            (box.Size, box.IsTrigger) = (new Vector3(1f, height, 1f), true);
            var hangs = thing.Add<Thing>();
            HarmableManager.Add(hangs, [box]);
            return hangs;
        }

        public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
        {
            Hits++;
            return true;
        }
    }
}
