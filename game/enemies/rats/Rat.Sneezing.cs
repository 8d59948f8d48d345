using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The rat's attack: it aims, fills its cheeks and sneezes slime.</summary>
public sealed partial class Rat
{
    /// <summary>
    /// Angle by which the turning animation rotates the rat within 15 frames, in radians (53°). <see cref="ROTATE_ANIMATION_SPEED"/> is the
    /// corresponding angle per second, at 30 frames per second.
    /// </summary>
    private const float ROTATE_ANIMATION_ANGLE = 0.9250245f;
    private const float ROTATE_ANIMATION_SPEED = 1.850049f;

    /// <summary>Duration of the animation before the sneeze in seconds, which is 36 frames.</summary>
    private const float WindUpLength = 1.2f;

    /// <summary>Angle to the hero at which the rat stops turning, in radians.</summary>
    private const float AimTolerance = 0.05f;

    /// <summary>Seconds from the start of aiming until the sneeze.</summary>
    public float targetingDuration;

    /// <summary>Deceleration of the rat's rotation; <see cref="rotationAccelleration"/> is the acceleration.</summary>
    public float rotationDecelleration;
    public float rotationAccelleration;
    public int sneezeCount = 1;

    private float rotationForce;
    private int sneezes;

    private void TargetingEnterHandler()
    {
        if (state == RatState.Pacified) return;
        if (PlayerManager.CanBeAttacked && IsAlive) Play(ratAimAudioSource, aimingSound);
        stateStartTime = Time.Now;
        State = RatState.Targeting;
    }

    private void HandleTargeting()
    {
        if (!PlayerManager.CanBeAttacked || Time.Now <= stateStartTime + targetingDuration - WindUpLength) return;
        parameters.SetTrigger(RatAnimatorParameter.WindUp);
        State = RatState.Windup;
    }

    private void HandleWindup()
    {
        if (Time.Now <= stateStartTime + targetingDuration) return;
        stateStartTime = Time.Now;
        parameters.SetTrigger(RatAnimatorParameter.TargetLocked);
        State = RatState.Sneezing;
    }

    /// <summary>
    /// Turns the rat towards the hero. An animation rotates the rat; this method only sets the animation's speed and direction.
    /// </summary>
    private void TurnToPlayer()
    {
        Vector2 ahead = modelTransform.Forward.xz(), way = (PlayerManager.Position - modelTransform.Position).xz();
        var angle = -VectorUtility.SignedAngle(ahead, way);
        if (MathF.Abs(angle) <= AimTolerance) angle = 0f;
        var wanted = angle / (Time.PhysicsStep * ROTATE_ANIMATION_SPEED);
        var rate = MathF.Abs(wanted) < MathF.Abs(rotationForce) ? rotationDecelleration : rotationAccelleration;
        rotationForce = Math.Clamp(MathUtility.MoveTowards(rotationForce, wanted, rate * Time.PhysicsStep), -1f, 1f);
        parameters.SetFloat(RatAnimatorParameter.TargetDirection, rotationForce);
    }

    private void HandleAnimationEvent(ClipEvent clipEvent)
    {
        // This also counts "Jump" events, which has no effect: they come after the last sneeze, and the count is reset underground.
        sneezes++;
        if (state == RatState.Pacified || !IsAlive) return;
        if (clipEvent.text == "Sneeze") Sneeze();
        else if (clipEvent.text == "Jump") State = RatState.Idle;
    }

    private void Sneeze()
    {
        PlayAny(ratFXAudioSource, sneezeSounds);
        if (splatTemplate.Exists() && PoolManager.Allocate(splatTemplate, modelTransform.Position) is { } splat)
        {
            splat.Transform.Rotation = modelTransform.Rotation;
            splat.Activate();
        }

        var isDone = sneezes >= sneezeCount;
        parameters.SetBool(RatAnimatorParameter.CanBurrow, isDone);
        if (isDone) State = RatState.Digging;
    }
}
