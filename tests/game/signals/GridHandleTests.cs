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
        var (room, handle) = game.Build(static () =>
        {
            var room = new GridRoom("@o..");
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
        var start = PlayerManager.Position.x;
        handle.SetBeingUsed(true, null);
        PlayerManager.Parameters!.SetBool(PlayerAnimatorParameter.Interact, true);
        game.Host.FakeInput.Press(Key.D);
        game.Step(0.2);
        Assert.False(room.Block.IsRunning);
        game.Step(0.6);
        Assert.Equal(2f, room.Block.Transform.Position.x);
        Assert.Equal(start + 1f, PlayerManager.Position.x, 0.05f);
    }
}
