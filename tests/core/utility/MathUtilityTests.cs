/*
 * Covers the numeric helpers for numbers, angles, vectors and rotations, along with the random
 * index and the game clocks. Most tests pick inputs at a boundary, such as a half turn, a zero
 * time step or an empty list, where a simpler formula would give NaN, overshoot or go the long way
 * round. The smoothing helpers keep their state in a velocity passed by reference, so their tests
 * call them in a loop with the same variable. Tests that read the log or the clocks run inside a
 * SteppedGame.
 */
using System;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class MathUtilityTests
{
    [Fact]
    public void Infinity_is_clamped_to_the_largest_finite_number()
    {
        using var game = new SteppedGame();
        Assert.Equal(float.MaxValue, MathUtility.Safe(float.PositiveInfinity));
        Assert.Equal(1f, MathUtility.Clamp01(float.PositiveInfinity));
        // Inverse does not limit its result, unlike the two calls before it.
        Assert.Equal(float.PositiveInfinity, MathUtility.Inverse(0f));
        // Plain floating-point arithmetic gives NaN for zero times infinity.
        Assert.Equal(0f, MathUtility.ZeroCheckingMultiply(0f, float.PositiveInfinity));
        // This has to come before the NaN call, which passes the value through but logs a message.
        Assert.Empty(game.Log);
        Assert.True(float.IsNaN(MathUtility.Safe(float.NaN)));
        Assert.Equal("Value is NaN.", Assert.Single(game.Log).Message);
    }

    [Theory]
    [InlineData(0, 180, -180, 180, 180, -180)]
    [InlineData(10, 350, -20, 20, 340, -20)]
    [InlineData(350, 10, 20, 20, 20, -340)]
    [InlineData(0, 0, 0, 0, 0, 0)]
    public void Angle_difference_is_measured_in_the_requested_direction(
        float a, float b, float signed, float unsigned, float positive, float negative)
    {
        // All four measure from a to b. For 10 to 350 the short way is -20 and the way round in
        // the positive direction 340. An exact half turn counts as -180 when signed, and equal
        // angles give 0, not 360.
        Assert.Equal(signed, MathUtility.SignedDeltaAngle(a, b), 1e-4f);
        Assert.Equal(unsigned, MathUtility.UnsignedDeltaAngle(a, b), 1e-4f);
        Assert.Equal(positive, MathUtility.DeltaPositiveAngle(a, b), 1e-4f);
        Assert.Equal(negative, MathUtility.DeltaNegativeAngle(a, b), 1e-4f);
    }

    [Fact]
    public void Angles_outside_one_full_turn_are_normalised()
    {
        // Both ends of the range can occur: 180 stays as it is, while 540 ends up at -180.
        Assert.Equal((180f, -180f), (MathUtility.NormalizeSignedAngle(180f), MathUtility.NormalizeSignedAngle(540f)));
        Assert.Equal(350f, MathUtility.ModAngle(-10f));
        // Across the full turn the angles are 0.4 degrees apart, which is close enough. 0.6 is
        // not.
        Assert.True(MathUtility.IsApproxDegrees(359.8f, 0.2f));
        Assert.False(MathUtility.IsApproxDegrees(0f, 0.6f));
    }

    [Fact]
    public void Number_or_angle_moved_towards_a_target_does_not_overshoot_it()
    {
        // A negative step leaves the number where it is. The vector version at the end of this
        // test does move away from its target.
        Assert.Equal(0f, MathUtility.MoveTowards(0f, 10f, -5f));
        // Speed 4 for one second would cover 4, but only 2 are left.
        Assert.Equal(10f, MathUtility.MoveTowards(8f, 10f, 4f, 1f));
        Assert.Equal(355f, MathUtility.MoveTowardsAngle(350f, 10f, 5f));
        // The step of 30 exceeds the 20 degrees left, and the result is the target 10 itself, not
        // 370.
        Assert.Equal(10f, MathUtility.MoveTowardsAngle(350f, 10f, 30f));
        Assert.Equal(new Vector3(-2f, 0f, 0f), Vector3Utility.MoveTowards(Vector3.Zero, Vector3.Right, -2f, 1f));
    }

    [Theory]
    [InlineData(1f / 30f)]
    [InlineData(1f / 120f)]
    public void Smoothed_movement_has_the_same_speed_at_every_frame_rate(float frame)
    {
        float value = 0f, velocity = 0f;
        var place = Vector3.Zero;
        var speed = Vector3.Zero;
        var place2 = Vector2.Zero;
        var speed2 = Vector2.Zero;
        // Stopping half a frame early absorbs the rounding of the summed time, so the loop runs 15
        // or 60 times, half a second in both cases.
        for (var time = 0f; time < 0.5f - frame / 2f; time += frame)
        {
            value = MathUtility.SmoothDamp(value, 10f, ref velocity, 0.5f, float.PositiveInfinity, frame);
            place = Vector3Utility.SmoothDamp(place, new Vector3(0f, 10f, 0f), ref speed, 0.5f, float.PositiveInfinity, frame);
            place2 = Vector2Utility.SmoothDamp(place2, new Vector2(0f, 10f), ref speed2, 0.5f, float.PositiveInfinity, frame);
        }

        // After one smoothing time, a critically damped spring has covered 1 - 3e^-2 of the distance.
        Assert.Equal(5.94f, value, 0.15f);
        // The vector versions must follow the same course as the plain number along the axis in
        // use.
        Assert.Equal(value, place.y, 1e-4f);
        Assert.Equal(value, place2.y, 1e-4f);
    }

    [Fact]
    public void Smoothed_value_does_not_change_if_no_time_passes()
    {
        float velocity = 3f;
        // With no time passing the velocity must survive as well, which rules out deriving it from
        // distance divided by time.
        Assert.Equal(4f, MathUtility.SmoothDamp(4f, 10f, ref velocity, 1f, 100f, 0f));
        Assert.Equal(3f, velocity);
        // Without a smoothing time only the maximum speed limits the step: 4 + 4 × 0.5 = 6.
        Assert.Equal(6f, MathUtility.SmoothDamp(4f, 10f, ref velocity, 0f, 4f, 0.5f));
        // A negative maximum speed is invalid, but must not lead to an exception or to NaN.
        Assert.True(float.IsFinite(MathUtility.SmoothDamp(4f, 10f, ref velocity, 1f, -1f, 0.1f)));
    }

    [Fact]
    public void Rotation_approaches_its_target_at_the_given_speed()
    {
        var quarter = Quaternion.Euler(0f, 90f, 0f);
        // 90 degrees per second for half a second is half of the quarter turn.
        Assert.Equal(45f, Quaternion.Angle(Quaternion.Identity, QuaternionUtility.RotateTowards(Quaternion.Identity, quarter, 90f, 0.5f)),
            0.01f);
        var rotation = Quaternion.Identity;
        var velocity = 0f;
        for (var i = 0; i < 300; i++) rotation = QuaternionUtility.SmoothTowards(rotation, quarter, ref velocity, 0.2f, 1000f, 1f / 60f);
        Assert.Equal(0f, Quaternion.Angle(rotation, quarter), 0.2f);
    }

    [Fact]
    public void Closest_point_on_a_line_or_triangle_is_found()
    {
        Near(new Vector3(1f, 0f, 0f), Vector3Utility.ClosestPointOnLine(Vector3.Zero, Vector3.Right * 5f, new Vector3(1f, 7f, 0f)));
        Assert.Equal(7f, Vector3Utility.DistanceToLine(Vector3.Zero, Vector3.Right * 5f, new Vector3(1f, 7f, 0f)), 1e-5f);
        // The plane lies at height 2, given by its normal and any point on it. The length 9 of the
        // direction must not affect the result.
        Near(new Vector3(0f, 2f, 0f),
            Vector3Utility.LinePlaneIntersection(new Vector3(0f, 5f, 0f), Vector3.Down * 9f, Vector3.Up, new Vector3(3f, 2f, 3f)));
        Vector3 a = Vector3.Zero, b = new(4f, 0f, 0f), c = new(0f, 0f, 4f);
        // The triangle lies flat at height 0. The three points fall inside it, beyond the edge
        // from a to b, and beyond the slanted edge from b to c.
        Near(new Vector3(1f, 0f, 1f), Vector3Utility.NearestPointOnTri(new Vector3(1f, 3f, 1f), a, b, c));
        Near(new Vector3(2f, 0f, 0f), Vector3Utility.NearestPointOnTri(new Vector3(2f, 1f, -3f), a, b, c));
        Near(new Vector3(2f, 0f, 2f), Vector3Utility.NearestPointOnTri(new Vector3(5f, 1f, 5f), a, b, c));
        Near(new Vector3(1f, 5f, 0f), Vector3Utility.GetPositionsInACircle(new Vector3(0f, 5f, 0f), 1f, 4)[1]);
        Assert.Equal(1, MathUtility.IsLeftOrRightOf(Vector3.Forward, Vector3.Right, Vector3.Up));
        // Indices 1 and 3 are equally near and the first wins. The NaN entry must not be chosen,
        // and an empty list gives -1.
        Assert.Equal(1, Vector3.Zero.GetNearestIndex([Vector3.One * 3f, Vector3.One, Vector3.One * float.NaN, -Vector3.One]));
        Assert.Equal(-1, Vector3.Zero.GetNearestIndex(Array.Empty<Vector3>()));
    
        static void Near(Vector3 expected, Vector3 actual) =>
            Assert.True((expected - actual).Length < 1e-5f, $"{actual} is not {expected}");
    }

    [Fact]
    public void Random_index_never_repeats_the_previous_one()
    {
        for (var i = 0; i < 200; i++)
        {
            Assert.NotEqual(2, MathUtility.UniqueRandom(2, 5));
            var next = MathUtility.UniqueRandom(4, 3, 6);
            // The upper limit 6 is exclusive and 4 is the previous index, which leaves 3 and 5.
            Assert.True(next is 3 or 5, $"{next}");
        }

        // With just one index to choose from, the previous one has to be returned again.
        Assert.Equal(0, MathUtility.UniqueRandom(0, 1));
    }

    [Fact]
    public void Real_time_clock_keeps_running_while_the_game_is_paused()
    {
        using var game = new SteppedGame();
        Time.Scale = 0f;
        // One second passes in steps of 0.25 s while the scale is zero, so only the scaled clock
        // stands still.
        game.Step(1.0, 0.25);
        Assert.Equal((0f, 1f, 1f), (Clock.Normal.GetTime(), Clock.UnscaledTime.GetTime(), Clock.RealTime.GetTime()));
        // The paused clock reports 0.001 rather than 0 as its frame time, so dividing by it stays
        // possible.
        Assert.Equal((0.001f, 0.25f, 0.25f), (Clock.Normal.GetDeltaTime(), Clock.SmoothTime.GetDeltaTime(), Clock.RealTime.GetDeltaTime()));
        Assert.Equal(1f / 60f, Clock.FixedTime.GetDeltaTime());
        Assert.False(Clock.DspTime.UseUpdate() || Clock.DspTime.UsePhysicsStep());
    }
}
