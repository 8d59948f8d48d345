/*
 * Checks a lift that travels up a ten-unit line in two seconds and rings a bell at three quarters
 * of the way. Each test gets a fresh lift from Lift, sends it play directions through Send, steps
 * the game and then reads the height and the bell's rings. The travel continues from where earlier
 * steps left it, so the expected heights depend on the order of the steps.
 */
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

public sealed class LiftTests
{
    [Fact]
    public void Lift_reports_its_arrival_only_when_moving_in_the_configured_direction()
    {
        using var game = new SteppedGame();
        var (lift, bell) = Lift(game);
        Send(lift, PlayDirection.Forward);
        // 1.1 of 2 seconds take the lift to about 0.55 of its way, still short of the bell's mark
        // at 0.75.
        game.Step(1.1);
        Assert.Empty(bell.Rings);
        Send(lift, PlayDirection.Stop);
        game.Step(1.0);
        Assert.InRange(lift.Transform.Position.y, 4f, 5.6f);
        Send(lift, PlayDirection.Forward);
        game.Step(1.2);
        Assert.Equal((1, 10f), (bell.Rings.Count, lift.Transform.Position.y));
        // On the way down the lift crosses 0.75 again, but the mark reacts to forward travel only,
        // so the count stays at 1.
        Send(lift, PlayDirection.Reverse);
        game.Step(2.2);
        Assert.Equal((1, 0f), (bell.Rings.Count, lift.Transform.Position.y));

        // If a ping moves the lift directly to a position, the bells on the way must not ring.
        lift.AppearPinged(null, new PingParameter { parameterType = PingParameterType.Float, floatParameter = 0.9f });
        Assert.InRange(lift.Transform.Position.y, 8.9f, 9.1f);
        Assert.Single(bell.Rings);
    }

    [Fact]
    public void Lift_stands_still_while_the_game_is_paused()
    {
        using var game = new SteppedGame();
        var (lift, _) = Lift(game);
        Send(lift, PlayDirection.Forward);
        game.Step(0.5);
        var height = lift.Transform.Position.y;
        Time.Scale = 0f;
        // Two seconds exceed the 1.5 that the lift still needs, so it would arrive if it ignored
        // the pause.
        game.Step(2.0);
        Assert.Equal(height, lift.Transform.Position.y);
        Time.Scale = 1f;
        // With a duration of zero, a single frame must bring the lift exactly to the end.
        lift.duration = 0f;
        game.StepFrames(1);
        Assert.Equal(10f, lift.Transform.Position.y);
    }

    private static (BezierTravelPingable, Bell) Lift(SteppedGame game)
    {
        var parts = game.Build(static () =>
        {
            var level = new Level();
            var lift = level.Place<BezierTravelPingable>("Lift");
            level.AddTo<ControlledTransform>(lift);
            lift.duration = 2f;
            lift.bezierLine = Stroller.Line(Vector3.Zero, new Vector3(0f, 10f, 0f));
            var bell = level.Place<Bell>();
            lift.activationPoints = [new BezierLineActivationPoint { targetT = 0.75f, activationMode = BezierLineActivationMode.Forward }];
            lift.activationPoints[0].triggers.Add(bell);
            return (lift, bell);
        });
        game.StepFrames(3);
        return parts;
    }

    private static void Send(BezierTravelPingable lift, PlayDirection direction) =>
        lift.AppearPinged(null, new PingParameter { parameterType = PingParameterType.PlayDirection, playDirectionParameter = direction });
}
