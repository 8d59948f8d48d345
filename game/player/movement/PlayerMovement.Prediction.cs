using System;
using Engine;

/// <summary>Predicts the hero's position without moving him.</summary>
public sealed partial class PlayerMovement
{
    /// <summary>Returns the hero's position after the given number of seconds if the stick stays as it is.</summary>
    public Vector3 PredictPosition(float timeOffset) =>
        PredictPositionMoving(PlayerManager.Position, PlayerManager.Rotation, GetSpeed(), timeOffset);

    /// <summary>Predicts the positions at several times, which must be in ascending order, in a single pass.</summary>
    public void PredictPositions(ReadOnlySpan<float> timeOffsets, Span<Vector3> positions) =>
        Predict(PlayerManager.Position, PlayerManager.Rotation, GetSpeed(), timeOffsets, positions);

    public Vector3 PredictPositionMoving(Vector3 position, Quaternion rotation, float speed, float timeOffset)
    {
        Span<Vector3> end = stackalloc Vector3[1];
        Predict(position, rotation, speed, [timeOffset], end);
        return end[0];
    }

    private void Predict(Vector3 position, Quaternion rotation, float speed, ReadOnlySpan<float> timeOffsets, Span<Vector3> positions)
    {
        var velocity = PlayerManager.CanMove ? CameraManager.FlatRotation * InputManager.PrimaryVelocity
            : PlayerManager.Controller?.Velocity ?? default;
        var isLed = velocity.SqrLength >= 1e-10f;
        var dodge = PlayerManager.DodgePrediction;
        var step = Time.PhysicsStep;
        var damping = 0f;
        var known = 0;
        for (var i = 0; ; i++)
        {
            while (known < timeOffsets.Length && i >= (int)MathF.Floor(timeOffsets[known] / step + 1e-4f)) positions[known++] = position;
            if (known == timeOffsets.Length) return;
            if (isLed) rotation = RotateByVelocity(rotation, velocity);
            var forward = rotation * Vector3.Forward;
            var goal = isLed ? Vector3.Dot(velocity, forward) : 0f;
            // The short time step also serves as the limit for the change of speed. This limit is very low, because the hero's speed hardly
            // changes within the predicted time.
            speed = QuenbyCore.Utility.MathUtility.SmoothDamp(speed, goal, ref damping, PaceDamping, step, Time.Delta);
            var way = dodge?.IsDodgingAt(step * i) == true
                ? (rotation * dodge.GetLocalDodgeOffset(step * (i - 1), step * i)) with { y = 0f }
                : forward * (speed * step);
            position = PredictStep(position, way, isLed);
        }
    }

    private static Vector3 PredictStep(Vector3 position, Vector3 way, bool isLed)
    {
        var target = position + way;
        if (!Navigation.Trace(GetAdjustedOrigin(position, way), target, out var border)) return target;
        if (!isLed) return border.Position;
        var rest = way.Normalized * Vector3.Distance(border.Position, target);
        return GroundSpherePositionAddSkinHeight(border.Position + GetSlideOffset(border, rest), out var beside) ? beside : border.Position;
    }
}
