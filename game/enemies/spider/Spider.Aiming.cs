using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The spider's rotation and aim, and its decision to block the hero's path.</summary>
public sealed partial class Spider
{
    private const float BLOCK_MAX_DISTANCE = 12f;
    private const float BLOCK_TARGET_MINIMUM_VELOCITY_SQUARED = 0.01f;
    private const float BlockTolerance = 0.2f;

    /// <summary>
    /// Time for which the hero's movement is predicted, in seconds; <see cref="AimSamples"/> is the number of predicted positions.
    /// </summary>
    private const float AimHorizon = 1.6666666f;
    private const int AimSamples = 50;

    /// <summary>Turning speed in degrees per second.</summary>
    public float rotationSpeed;

    /// <summary>
    /// Returns the horizontal direction in which an attack of the given length comes closest to the hero's predicted positions.
    /// </summary>
    public static Vector2 FindDirectionToPlayer(Vector2 persuerOrigin, float persuerLength, float attackDuration)
    {
        Span<float> times = stackalloc float[AimSamples];
        Span<Vector3> places = stackalloc Vector3[AimSamples];
        for (var i = 0; i < AimSamples; i++) times[i] = (float)i / AimSamples * attackDuration;
        if (PlayerManager.Movement is { } movement) movement.PredictPositions(times, places);
        else places.Fill(PlayerManager.Position);
        var best = Vector2.Zero;
        var smallestError = float.PositiveInfinity;
        for (var i = 0; i < AimSamples; i++)
        {
            var place = places[i].xz();
            var direction = (place - persuerOrigin).Normalized;
            var error = (persuerOrigin + direction * persuerLength - place).SqrLength;
            if (error >= smallestError) continue;
            (smallestError, best) = (error, direction);
        }

        // The direction is reversed if the spider would turn its back to the hero.
        return Vector2.Dot(best, PlayerManager.Position.xz() - persuerOrigin) < 0f ? -best : best;
    }

    private Vector2 FindAttackDirection() => canPredict && SpiderManager.Instance.attackPredictionEnabled
        ? FindDirectionToPlayer(Position.xz(), attackDistance, AimHorizon)
        : (PlayerManager.Position - Position).xz().Normalized;

    private void Rotate() => RotateTo(PlayerManager.Position);

    private void TargetRotate()
    {
        if (canPredict) PredictRotate();
        else Rotate();
    }

    private void PredictRotate()
    {
        var lead = (waitUntil ?? Time.Now) - Time.Now + LeapLength;
        RotateTo(PlayerManager.Position + PlayerVelocity * lead);
    }

    private void RotateTo(Vector3 place)
    {
        var way = (place - Position).x0z();
        if (way.SqrLength < 1e-10f) return;
        Quaternion from = controlledTransform.Rotation, to = Quaternion.LookRotation(way);
        if (from != to) controlledTransform.Rotation = Quaternion.RotateTowards(from, to, rotationSpeed * Time.PhysicsStep);
    }

    /// <summary>
    /// Whether the spider should block the path of the running hero. The farther away the spider is, the more exactly it must be in front
    /// of him.
    /// </summary>
    private bool ShouldBlock()
    {
        if (!canBlock || !SpiderManager.Instance.blockingEnabled) return false;
        if (nextState is SpiderState.Idle or SpiderState.Jumping or SpiderState.Despawned) return false;
        if (state is SpiderState.Idle or SpiderState.Jumping or SpiderState.PreKnockback or SpiderState.Knockback or SpiderState.Despawned)
            return false;
        var way = (Position - PlayerManager.Position).xz();
        var distance = way.Length;
        if (distance > BLOCK_MAX_DISTANCE || PlayerVelocity.SqrLength <= BLOCK_TARGET_MINIMUM_VELOCITY_SQUARED) return false;
        return Vector2.Dot(way.Normalized, PlayerManager.Forward.xz()) >= distance / BLOCK_MAX_DISTANCE - BlockTolerance;
    }
}
