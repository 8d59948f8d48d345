using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Pushes the hero across the ground, and stuns him for a while.</summary>
public sealed partial class PlayerKnockBack : Component
{
    /// <summary>Speed of the knockback in metres per second.</summary>
    public float knockbackSpeed = 8f;

    public ExtendedCurve knockbackInterpolation = new(Interpolation.QuadraticEaseOut);

    private KnockbackState state;
    private KnockbackInfo currentKnockback;
    private float t;

    // Start of the last movement step; "destination" is its intended end.
    private Vector2 origin;
    private Vector2 destination;

    /// <param name="direction">The offset on the ground: x and z.</param>
    /// <param name="minimumDuration">Minimum time in seconds until the hero can move again.</param>
    public void Knockback(Vector2 direction, float minimumDuration)
    {
        currentKnockback = new KnockbackInfo(direction, minimumDuration);
        (t, origin, destination) = (0f, default, default);
        state = KnockbackState.KnockedBack;
        PlayerManager.AddState(PlayerState.KnockedBack);
    }

    protected override void OnPhysicsStep()
    {
        // Another state ends the push.
        if (!PlayerManager.InState(PlayerState.KnockedBack)) state = KnockbackState.None;
        if (state == KnockbackState.None) return;
        if (state == KnockbackState.KnockedBack)
        {
            var speed = PlayerManager.Movement?.stationaryTurnSpeed ?? 0f;
            PlayerManager.Rotation = Quaternion.RotateTowards(PlayerManager.Rotation, currentKnockback.PlayerTargetRotation,
                speed * Time.Delta);
            if (!Push()) state = KnockbackState.Stunned;
        }

        if (state != KnockbackState.Stunned || Time.Now - currentKnockback.StartTime < currentKnockback.MinimumDuration) return;
        state = KnockbackState.None;
        PlayerManager.RemoveState(PlayerState.KnockedBack);
    }

    /// <summary>Moves the hero by one step. Returns false if the push has ended or is blocked.</summary>
    private bool Push()
    {
        if (t >= 1f) return false;
        var at = PlayerManager.Position.xz();
        var wasMoving = (destination - origin).SqrLength >= 1e-10f;
        if (wasMoving && (at - origin).SqrLength < (at - destination).SqrLength) return false;

        t = MathF.Min(t + knockbackSpeed / currentKnockback.Distance * Time.Delta, 1f);
        origin = at;
        destination = Vector2.LerpUnclamped(currentKnockback.Origin, currentKnockback.Destination, knockbackInterpolation.Get(t));
        PlayerManager.Movement?.MoveByDelta(new Vector3(destination.x - at.x, 0f, destination.y - at.y));
        return true;
    }

    public enum KnockbackState
    {
        None = 0,
        KnockedBack = 1,
        Stunned = 2,
    }
}
