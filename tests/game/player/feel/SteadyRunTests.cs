using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

public sealed class SteadyRunTests
{
    [Fact]
    public void He_runs_in_circles_without_garbage()
    {
        using var game = new SteppedGame();
        game.Build(static () => new PracticeGround(new Vector3(2f, 0f, 2f)));
        Key[] round = [Key.W, Key.D, Key.S, Key.A];
        long allocated = 0;
        for (var turn = 0; turn < 24; turn++)
        {
            game.Host.FakeInput.Press(round[turn % 4]);
            game.StepFrames(2);
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.StepFrames(20);
            // In the first rounds everything is used for the first time.
            if (turn >= 12) allocated += GC.GetAllocatedBytesForCurrentThread() - before;
            game.Host.FakeInput.Release(round[turn % 4]);
            game.StepFrames(2);
        }

        Assert.Equal(0, allocated);
    }
}
