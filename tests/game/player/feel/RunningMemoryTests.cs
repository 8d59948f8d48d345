using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

public sealed class RunningMemoryTests
{
    [Fact]
    public void Hero_who_runs_in_circles_allocates_no_memory()
    {
        using var game = new SteppedGame();
        game.Build(static () => new PracticeGround(new Vector3(2f, 0f, 2f)));
        Key[] round = [Key.W, Key.D, Key.S, Key.A];
        // Consecutive turns without memory allocations. Code allocates when it runs for the first time, on a busy machine also in later
        // rounds.
        var turnsWithout = 0;
        for (var turn = 0; turn < 48 && turnsWithout < 12; turn++)
        {
            game.Host.FakeInput.Press(round[turn % 4]);
            game.StepFrames(2);
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.StepFrames(20);
            turnsWithout = GC.GetAllocatedBytesForCurrentThread() == before ? turnsWithout + 1 : 0;
            game.Host.FakeInput.Release(round[turn % 4]);
            game.StepFrames(2);
        }

        Assert.Equal(12, turnsWithout);
    }
}
