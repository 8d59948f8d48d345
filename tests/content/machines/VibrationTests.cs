using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Heavy impacts must make the gamepad vibrate.</summary>
public sealed class VibrationTests
{
    [Theory]
    [InlineData("W02_L01", "the wind-up man sits down")]
    [InlineData("W03_L03", "the toad lands")]
    public void Gamepad_vibrates_when_a_heavy_character_lands_or_sits_down(string room, string what)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(room);
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        player.Strike();
        player.Wait(2.0);
        var pads = game.Host.FakeInput.Motors;
        Assert.All(pads.Values, static motors => Assert.Equal((0f, 0f), motors));
        if (what == "the toad lands")
        {
            var toad = SceneObject.FindFirst<Creep>()!;
            toad.crushHitTargets.Invoke(toad, true, 0f);
        }
        else
        {
            var end = SceneObject.Find("First crossing reached")!.Get<ControlPointReachedRelay>()!;
            end.trackControlPointTrigger[0].triggers.Invoke(end, true, 0f);
        }

        game.StepFrames(3);
        Assert.Contains(pads.Values, static motors => motors.Low > 0f);
        player.Wait(1.0);
        Assert.All(pads.Values, static motors => Assert.Equal((0f, 0f), motors));
    }
}
