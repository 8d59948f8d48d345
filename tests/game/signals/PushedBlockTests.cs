using System;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Puzzles;

public sealed class PushedBlockTests
{
    [Fact]
    public void Block_starts_to_move_after_the_hero_has_pushed_it_long_enough()
    {
        using var game = new SteppedGame();
        var (room, _) = TakeHold(game, "@o..");
        var start = PlayerManager.Position.x;
        game.Host.FakeInput.Press(Key.D);
        game.Step(0.2);
        Assert.False(room.Block.IsRunning);
        game.Step(0.6);
        Assert.Equal(2f, room.Block.Transform.Position.x);
        Assert.Equal(start + 1f, PlayerManager.Position.x, 0.05f);
    }

    [Fact]
    public void Released_block_never_collides_with_the_hero()
    {
        using var game = new SteppedGame();
        var (room, handle) = TakeHold(game, "..@o");
        var apart = room.Block.Transform.Position.x - PlayerManager.Position.x;
        game.Host.FakeInput.Press(Key.A);
        game.Step(0.4);
        Assert.True(room.Block.IsRunning);
        game.Host.FakeInput.Release(Key.A);
        handle.SetBeingUsed(false, null);
        game.Step(0.6);
        Assert.False(room.Block.IsRunning);
        Assert.Equal(apart, room.Block.Transform.Position.x - PlayerManager.Position.x, 0.05f);
    }

    [Fact]
    public void Moving_block_does_not_overlap_the_hero_after_loading()
    {
        using var game = new SteppedGame();
        var (room, _) = TakeHold(game, "..@o");
        var apart = room.Block.Transform.Position.x - PlayerManager.Position.x;
        game.Host.FakeInput.Press(Key.A);
        game.Step(0.4);
        var (saved, place) = (Snapshot.Take(), PlayerManager.Position);
        game.Step(0.1);
        game.Host.FakeInput.Release(Key.A);
        game.Step(0.6);
        PlayerManager.Position = place;
        saved.Load();
        Assert.True(room.Block.IsRunning);
        game.Step(0.6);
        Assert.False(room.Block.IsRunning);
        Assert.Equal(apart, room.Block.Transform.Position.x - PlayerManager.Position.x, 0.05f);
    }

    private static (GridRoom Room, GridMoverUseable Handle) TakeHold(SteppedGame game, string plan)
    {
        var (room, handle) = game.Build(() =>
        {
            var room = new GridRoom(plan);
            var steps = new AnimatorController("Hero");
            foreach (var parameter in Enum.GetNames<PlayerAnimatorParameter>()) steps.Bool(parameter);
            steps.Layer("Body").State("Idle");
            var animator = room.Hero.Object.Add<Animator>();
            animator.Controller = steps;
            room.Hero.Object.Add<ControlledAnimator>().animator = animator;
            var handle = room.Block.Object.Add<GridMoverUseable>();
            (handle.Identifier, handle.useType) = (500, UseType.Push);
            return (room, handle);
        });
        game.StepFrames(3);
        handle.SetBeingUsed(true, null);
        PlayerManager.Parameters!.SetBool(PlayerAnimatorParameter.Interact, true);
        return (room, handle);
    }
}
