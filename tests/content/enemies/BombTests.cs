using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class BombTests
{
    [Fact]
    public void Bomb_explodes_some_time_after_landing_and_leaves_slime()
    {
        using var arena = new Arena();
        var thrower = Place(arena, 7, "Bomb", new Vector3(4f, 0f, 3f));
        var bomb = Throw(arena, thrower);
        arena.Game.Step(1.5);
        Assert.Equal(GenericBombProjectile.BombState.Traveling, bomb.State);
        Assert.Equal(5, PlayerManager.Health!.Health);
        StepUntil(arena, () => bomb.State == GenericBombProjectile.BombState.Ticking);
        Assert.Equal(4f, bomb.Transform.Position.x, 0.01f);
        arena.Game.Step(2.8);
        Assert.True(bomb.Object.ActiveSelf);
        StepUntil(arena, () => !bomb.Object.ActiveSelf);
        Assert.Equal(0f, thrower.explodePointChild!.Position.y, 0.01f);
        Assert.Single(Arena.All<Splat>());
        Assert.Empty(arena.Game.Log);
    }

    [Fact]
    public void Hero_can_hit_a_bomb_back_to_its_thrower()
    {
        using var arena = new Arena();
        Vector3 place = new(4f, 0f, 3f);
        ThrowBombsPingable thrower = Place(arena, 7, "Bomb", place), other = Place(arena, 9, "Bomb", place);
        int returned = 0, heard = 0;
        foreach (var towards in (bool[])[true, false])
        {
            var bomb = Throw(arena, thrower);
            bomb.OnExplode += _ => heard++;
            Assert.False(Strike(arena, bomb, towards, thrower));
            StepUntil(arena, () => bomb.State == GenericBombProjectile.BombState.Ticking);
            Assert.True(Strike(arena, bomb, towards, thrower));
            var last = bomb.Transform.Position;
            StepUntil(arena, () =>
            {
                if (bomb.Object.ActiveSelf) last = bomb.Transform.Position;
                return !bomb.Object.ActiveSelf;
            });
            if (Vector3.Distance(last, thrower.Position) < 1.3f) returned++;
        }

        Assert.Equal((1, 2), (returned, heard));
        // The first thrower must not be notified of another thrower's bomb, even if the same pooled object is used.
        thrower.explodePointChild!.Position = default;
        var next = Throw(arena, other);
        StepUntil(arena, () => !next.Object.ActiveSelf);
        Assert.Equal(default, thrower.explodePointChild.Position);
        Assert.Equal(2, heard);
    }

    /// <summary>Players tap the direction of the bomb and attack, or hold the direction while they attack.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Hero_hits_the_bomb_in_the_chosen_direction_and_not_the_spider_beside_him(bool isHeld)
    {
        using var arena = new Arena();
        var thrower = Place(arena, 7, "Wool", new Vector3(-1.4f, 0f, 0f));
        var wool = Throw(arena, thrower);
        StepUntil(arena, () => wool.State == GenericBombProjectile.BombState.Ticking);
        arena.LetDown("Dancer", new Vector3(0.2f, 0f, 1.3f));
        arena.Hero.Transform.SetPlacement(default, Quaternion.Euler(0f, 90f, 0f));
        arena.Game.StepFrames(1);
        var player = new Rehearsal(arena.Game, device: new KeyHands(arena.Game.Host.FakeInput));
        player.Steer(Vector3.Left);
        player.Wait(0.05);
        if (!isHeld) player.Steer(default);
        player.Wait(0.05);
        player.Strike();
        Assert.True(wool.IsReturningToSender);
    }

    [Fact]
    public void Thrown_seed_grows_into_a_tentacle()
    {
        using var arena = new Arena();
        var thrower = Place(arena, 7, "Seed", new Vector3(2f, 0f, 2f));
        new Signal(thrower.onSpawnedObjectDestroyed).Then(Order.Switch(thrower, false));
        var seed = Throw(arena, thrower);
        StepUntil(arena, () => !seed.Object.ActiveSelf);
        var tentacle = Assert.Single(Arena.All<Ratacle>());
        Assert.True(thrower.active);
        StepUntil(arena, () => tentacle.ReceiveDamage(9, arena.Hero.Transform, DamageType.PlayerSword));
        arena.Game.Step(0.1);
        Assert.False(thrower.active);
    }

    /// <summary>The seed flies over the rail, but the hero can't follow and fight a tentacle there.</summary>
    [Fact]
    public void Seed_never_grows_into_a_tentacle_that_the_hero_cannot_reach()
    {
        using var arena = new Arena();
        var rail = new SceneObject("Rail") { Transform = { Position = new Vector3(4f, 0f, 0f) } }.Add<BoxCollider>();
        (rail.Center, rail.Size) = (new Vector3(0f, 0.6f, 0f), new Vector3(0.16f, 1.2f, 12f));
        var thrower = Place(arena, 7, "Seed", new Vector3(2f, 0f, 2f));
        var seed = Throw(arena, thrower);
        StepUntil(arena, () => seed.State == GenericBombProjectile.BombState.Ticking);
        Assert.True(Strike(arena, seed, towards: false, thrower));
        StepUntil(arena, () => !seed.Object.ActiveSelf);
        Assert.InRange(Assert.Single(Arena.All<Ratacle>()).Transform.Position.x, 1.9f, 3.5f);
    }

    private static ThrowBombsPingable Place(Arena arena, short number, string bomb, Vector3 target)
    {
        var thrower = new Scenery(Palette.Meadow).Thrower("Thrower", new Vector3(-6f, 2f, 4f), arena.Template<GenericBombProjectile>(bomb));
        thrower.Identifier = number;
        (thrower.includePlayer, thrower.randomnessRadius) = (false, 0f);
        thrower.targets = [new SceneObject("Target") { Transform = { Position = target } }.Transform];
        thrower.explodePointChild = new SceneObject("Burst").Transform;
        arena.Game.StepFrames(2);
        return thrower;
    }

    private static GenericBombProjectile Throw(Arena arena, ThrowBombsPingable thrower)
    {
        thrower.Ping(null, new PingParameter { parameterType = PingParameterType.None }, 0f, 0);
        arena.Game.StepFrames(3);
        return Assert.Single(Arena.All<GenericBombProjectile>());
    }

    private static bool Strike(Arena arena, GenericBombProjectile bomb, bool towards, ThrowBombsPingable thrower)
    {
        var way = (thrower.Position - bomb.Transform.Position) with { y = 0f };
        arena.Hero.Transform.Rotation = Quaternion.LookRotation(towards ? way : -way);
        return bomb.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword);
    }

    private static void StepUntil(Arena arena, Func<bool> isTrue)
    {
        for (var i = 0; i < 60 * 20; i++)
        {
            if (isTrue()) return;
            arena.Game.StepFrames(1);
        }

        Assert.Fail("The condition didn't become true in time.");
    }
}
