using System;
using System.Collections;
using System.Collections.Generic;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Events;

public sealed class UpdaterTests
{
    [Fact]
    public void Coroutine_can_run_without_a_component()
    {
        using var game = new SteppedGame();
        var diary = new List<string>();
        Updater.UpdateEvent += Once;
        Updater.AfterFrameEvent += () => diary.Add("after");
        Updater.RunRoutine(Wait());
        game.StepFrames(3);
        Assert.Equal(["begun", "frame", "after", "ended", "after", "after"], diary);

        void Once()
        {
            diary.Add("frame");
            Updater.UpdateEvent -= Once;
        }

        IEnumerator Wait()
        {
            diary.Add("begun");
            yield return null;
            yield return null;
            diary.Add("ended");
        }
    }

    [Fact]
    public void Exception_in_an_update_handler_does_not_stop_other_handlers()
    {
        using var game = new SteppedGame();
        var heard = 0;
        Updater.UpdateEvent += static () => throw new InvalidOperationException();
        Updater.UpdateEvent += () => heard++;
        game.StepFrames(3);
        Assert.Equal(3, heard);
        Assert.Single(game.Log);
    }
}
