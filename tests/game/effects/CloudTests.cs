/*
 * Lets a cloud drift to the right through a frame whose corners lie at x -10 and 10, and checks
 * where it turns up again. While the controller is pinged with true, a cloud that leaves is
 * parked, and a ping with false lets it return.
 */
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Effects;

/// <summary>Objects that drift across a backdrop must always return to the view.</summary>
public sealed class CloudTests
{
    [Fact]
    public void Clouds_that_leave_the_view_return_on_the_opposite_side()
    {
        using var game = new SteppedGame();
        var (frame, cloud) = game.Build(static () =>
        {
            var frame = new SceneObject("Frame").Add<ParallaxObjectController>();
            frame.parallaxLayers = [.. new Transform[7]];
            for (var i = 0; i < 7; i++) frame.parallaxLayers[i] = Corner(0f, 0f);
            (frame.topLeftSpawn, frame.topRightSpawn) = (Corner(-10f, 5f), Corner(10f, 5f));
            (frame.bottomLeftSpawn, frame.bottomRightSpawn) = (Corner(-10f, -5f), Corner(10f, -5f));
            frame.outOfRotationParkingLot = Corner(0f, 0f);
            var cloud = new SceneObject("Cloud") { Transform = { Position = new Vector3(8f, 0f, 3f) } }.Add<ParallaxCloud>();
            (cloud.controller, cloud.direction) = (frame, Vector3.Right);
            return (frame, cloud);
        });
        // Starting at 8, the cloud passes the right edge and must reappear at the left one, with
        // its depth of 3 unchanged.
        game.Step(4.0);
        Assert.InRange(cloud.Transform.Position.x, -10f, -5f);
        Assert.Equal(3f, cloud.Transform.Position.z);

        frame.AppearPinged(null, new PingParameter(true));
        // Placed beyond the edge, so that it counts as having left without a long drift.
        cloud.Transform.Position = new Vector3(12f, 0f, 3f);
        game.Step(1.0);
        Assert.True(cloud.parked);
        frame.AppearPinged(null, new PingParameter(false));
        game.Step(1.0);
        Assert.False(cloud.parked);
        // Released at the left edge, it can have drifted for at most one second.
        Assert.InRange(cloud.Transform.Position.x, -10f, -7f);
        Assert.Empty(game.Log);
    }

    private static Transform Corner(float x, float y) =>
        new SceneObject("Corner") { Transform = { Position = new Vector3(x, y, 0f) } }.Transform;
}
