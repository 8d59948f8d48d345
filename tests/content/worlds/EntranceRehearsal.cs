using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Whoever comes in by a door can go on, before the story and after it.</summary>
public sealed class EntranceRehearsal
{
    [Fact]
    public void Behind_each_door_there_is_a_way_on()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");
        var doors = Enum.GetValues<SceneEntryPoint>()
            .Where(static door => SceneManager.IsLevelInGameWorld(SceneManager.GetScene(door).ToString())).ToArray();
        Assert.True(doors.Length > 30);
        foreach (var isOver in (byte[])[0, 1])
        {
            VariableManager.Set(Variable.SpiderQueenDefeated, isOver);
            VariableManager.Set(Variable.PlagueDefeated, isOver);
            foreach (var door in doors)
            {
                player.Enter(door);
                player.Until(static () => PlayerManager.CanWalk || SceneManager.IsUnderWay, $"he can walk behind {door}");
                player.Wait(0.5);
                Assert.True(GetsAway(player), $"Behind {door} he is stuck at {Rehearsal.Hero}.");
                if (SceneManager.IsUnderWay) player.Arrive();
            }
        }

        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    /// <summary>Tries all four ways.</summary>
    private static bool GetsAway(Rehearsal player)
    {
        foreach (var way in (Vector3[])[Vector3.Right, Vector3.Left, Vector3.Forward, Vector3.Back])
        {
            var from = Rehearsal.Hero;
            player.Steer(way);
            player.Wait(0.4);
            player.Steer(default);
            if (SceneManager.IsUnderWay || Vector3.Distance(from, Rehearsal.Hero) > 0.5f) return true;
        }

        return false;
    }
}
