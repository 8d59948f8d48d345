/*
 * Fixes the handedness, multiplication order, Euler conversion and interpolation of quaternions.
 * The tests share three read-only quarter turns about the main axes and check most rotations by
 * turning a vector or by measuring the angle to an expected rotation. That way, two quaternions
 * with opposite signs count as the same rotation.
 */
using Xunit;

namespace Engine.Tests;

public sealed class RotationTests
{
    private static readonly Quaternion AboutUp = Quaternion.AngleAxis(90f, Vector3.Up);
    private static readonly Quaternion AboutRight = Quaternion.AngleAxis(90f, Vector3.Right);
    private static readonly Quaternion AboutForward = Quaternion.AngleAxis(90f, Vector3.Forward);

    [Fact]
    public void Rotations_follow_the_left_hand_rule()
    {
        Assert.True(AboutUp * Vector3.Forward == Vector3.Right);
        Assert.True(AboutRight * Vector3.Up == Vector3.Forward);
        Assert.True(AboutForward * Vector3.Right == Vector3.Up);
        // In a product, the right rotation is applied first.
        Assert.True(AboutUp * AboutRight * Vector3.Up == Vector3.Right);
    }

    [Theory]
    [InlineData(10f, 200f, 30f)]
    [InlineData(350f, 0f, 180f)]
    [InlineData(90f, 40f, 0f)]
    [InlineData(271f, 359f, 5f)]
    public void Rotation_converted_to_Euler_angles_and_back_is_unchanged(float x, float y, float z)
    {
        var rotation = Quaternion.Euler(x, y, z);
        var angles = rotation.EulerAngles;
        // The rotations are compared, not the angles, since different angles can describe one
        // rotation. The case with x = 90 is such a spot, where y and z turn about the same axis.
        Assert.InRange(Quaternion.Angle(rotation, Quaternion.Euler(angles)), 0f, 0.2f);
        Assert.All([angles.x, angles.y, angles.z], angle => Assert.InRange(angle, 0f, 359.9999f));
        // With x set to 0 the heading is unambiguous, so this shows that y itself survives, even
        // at x = 90.
        Assert.InRange(System.MathF.Abs(Angles.Delta(y, Quaternion.Euler(0f, angles.y, angles.z).EulerAngles.y)), 0f, 0.05f);
    }

    [Fact]
    public void Rotation_that_faces_a_direction_is_not_tilted_sideways()
    {
        Assert.Equal(Quaternion.Identity, Quaternion.LookRotation(Vector3.Zero));
        var look = Quaternion.LookRotation(new Vector3(3f, 3f, 0f));
        Assert.True(look * Vector3.Forward == new Vector3(1f, 1f, 0f).Normalized);
        // The right axis stays level although the view rises by 45°.
        Assert.InRange((look * Vector3.Right).y, -1e-6f, 1e-6f);
    }

    [Fact]
    public void Rotation_is_interpolated_in_the_shorter_direction()
    {
        var half = Quaternion.AngleAxis(45f, Vector3.Up);
        // Negating all four components leaves the rotation unchanged, but blending towards them
        // without a sign change would pass through the longer arc.
        var target = new Quaternion(-AboutUp.x, -AboutUp.y, -AboutUp.z, -AboutUp.w);
        Assert.InRange(Quaternion.Angle(half, Quaternion.Slerp(Quaternion.Identity, target, 0.5f)), 0f, 0.2f);
        Assert.InRange(Quaternion.Angle(half, Quaternion.Lerp(Quaternion.Identity, target, 0.5f)), 0f, 0.2f);
        // Slerp limits 2 to 1 and stops at 90°, while SlerpUnclamped goes on from 45° to 90°.
        Assert.InRange(Quaternion.Angle(AboutUp, Quaternion.Slerp(Quaternion.Identity, AboutUp, 2f)), 0f, 0.2f);
        Assert.InRange(Quaternion.Angle(AboutUp, Quaternion.SlerpUnclamped(Quaternion.Identity, half, 2f)), 0f, 0.2f);
    }
}
