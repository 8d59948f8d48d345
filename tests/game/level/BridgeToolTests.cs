/*
 * Checks that a level tool plays a bridge's two animated positions and places track points to
 * match each of them. The test builds a bridge whose animator moves its far end, connects the tool
 * to it and to two empty tracks, then starts the generation and steps the game until it is done.
 * The points are finally read from the tracks as short texts of name and z.
 */
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class BridgeToolTests
{
    /// <summary>The far end of the bridge is at 4 metres while the bridge is up, and at 6 metres after it has tipped over.</summary>
    [Fact]
    public void Bridge_tool_creates_track_points_for_the_raised_and_the_lowered_bridge()
    {
        using var game = new SteppedGame();
        var (tool, up, down) = game.Build(static () =>
        {
            var bridge = new SceneObject("Bridge");
            var tips = new AnimatorController("Bridge").Integer("DirectionState");
            var body = tips.Layer("Body");
            ControllerState[] places = [.. new[] { 4f, 6f }.Select(far =>
                body.State($"Far end at {far}", new AnimationClip($"{far}", 0.1f).Move("End", (0f, new Vector3(0f, 0f, far)))))];
            // The test never sets DirectionState, so the far end can only move if the tool drives
            // the animator: 2 leads to 6 metres and 1 back to 4.
            places[0].To(places[1]).WhenEqual("DirectionState", 2);
            places[1].To(places[0]).WhenEqual("DirectionState", 1);
            var animator = bridge.Add<Animator>();
            animator.Controller = tips;

            var tool = bridge.Add<ScaleBridgeControlPointTool>();
            (tool.animator, tool.amountOfControlPoints) = (bridge.Add<ControlledAnimator>(), 3);
            tool.animator.animator = animator;
            (tool.trackStart, tool.trackEnd) = (Below(bridge, "Start"), Below(bridge, "End"));
            TrainTrackPath up = Track("Up"), down = Track("Down");
            (tool.controlPointsUp, tool.controlPointsDown) = (Below(up.Object, "Points"), Below(down.Object, "Points"));
            return (tool, up, down);
        });
        tool.GenerateControlPoints();
        // The points are not expected directly after the call, because the animator needs stepped
        // time to change its state.
        game.Step(2.5);
        // Three points are requested. The lowered bridge gets them 3 metres apart, while the
        // raised one gets only its two ends.
        Assert.Equal(["01 at 0", "02 at 4"], PointsOf(up));
        Assert.Equal(["01 at 0", "02 at 3", "03 at 6"], PointsOf(down));
        Assert.DoesNotContain(game.Log, static entry => entry.Level != LogLevel.Info);

        static string[] PointsOf(TrainTrackPath track) => [.. track.controlPoints.Select(static point =>
            $"{point.Name} at {point.Position.z:0.#}")];
        static TrainTrackPath Track(string name) => new SceneObject(name).Add<TrainTrackPath>();
    }

    /// <summary>
    /// The name matters: the clip moves the child called "End". Without keeping the world
    /// placement, the new child starts at its holder's origin.
    /// </summary>
    private static Transform Below(SceneObject holder, string name)
    {
        var part = new SceneObject(name).Transform;
        part.SetParent(holder.Transform, keepWorldPlacement: false);
        return part;
    }
}
