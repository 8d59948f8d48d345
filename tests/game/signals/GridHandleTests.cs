/*
 * Checks how the hero moves a block that he holds by its handle, and that he keeps his distance
 * from it when the movement is interrupted. TakeHold builds a room from a text plan, gives the
 * hero an animator and puts his hand on the block. The tests then press a key, step the game and
 * compare the positions of block and hero.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Puzzles;

public sealed class GridHandleTests
{
    [Fact]
    public void Whoever_holds_a_block_and_pushes_long_enough_moves_it_and_goes_along()
    {
        using var game = new SteppedGame();
        var (room, _) = TakeHold(game, "@o..");
        var start = PlayerManager.Position.x;
        game.Host.FakeInput.Press(Key.D);
        // A push of 0.2 s is too short to start the block. After 0.8 s in total it has moved by
        // one field, from 1 to 2, and the hero with it.
        game.Step(0.2);
        Assert.False(room.Block.IsRunning);
        game.Step(0.6);
        Assert.Equal(2f, room.Block.Transform.Position.x);
        Assert.Equal(start + 1f, PlayerManager.Position.x, 0.05f);
    }

    [Fact]
    public void Whoever_lets_go_while_the_block_comes_towards_him_is_not_run_over()
    {
        using var game = new SteppedGame();
        var (room, handle) = TakeHold(game, "..@o");
        var apart = room.Block.Transform.Position.x - PlayerManager.Position.x;
        game.Host.FakeInput.Press(Key.A);
        game.Step(0.4);
        Assert.True(room.Block.IsRunning);
        game.Host.FakeInput.Release(Key.A);
        // The hero lets go in the middle of the movement. The block still finishes its step, so he
        // must be taken along to the end, or the distance would shrink.
        handle.SetBeingUsed(false, null);
        game.Step(0.6);
        Assert.False(room.Block.IsRunning);
        Assert.Equal(apart, room.Block.Transform.Position.x - PlayerManager.Position.x, 0.05f);
    }

    [Fact]
    public void Whoever_saves_while_the_block_comes_towards_him_does_not_stand_in_it_after_the_load()
    {
        using var game = new SteppedGame();
        var (room, _) = TakeHold(game, "..@o");
        var apart = room.Block.Transform.Position.x - PlayerManager.Position.x;
        game.Host.FakeInput.Press(Key.A);
        game.Step(0.4);
        // The hero's position is noted at the same moment as the save and put back by hand before
        // loading. The key is released by then, so the rest of the movement must come from the
        // loaded state and not from input.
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
            // The animator gets a parameter for each name in the enum, among them Interact, which
            // is set below.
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
