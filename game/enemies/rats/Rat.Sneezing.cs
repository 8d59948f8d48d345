using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Aims, fills its cheeks and sneezes.</summary>
public sealed partial class Rat
{
    /// <summary>A turn clip turns by 53° in 15 of its 30 frames a second.</summary>
    private const float ROTATE_ANIMATION_ANGLE = 0.9250245f;
    private const float ROTATE_ANIMATION_SPEED = 1.850049f;

    /// <summary>36 frames.</summary>
    private const float WindUpLength = 1.2f;

    /// <summary>So far beside him it no longer turns, in radians.</summary>
    private const float AimTolerance = 0.05f;

    /// <summary>From the moment in which it begins to aim until it sneezes.</summary>
    public float targetingDuration;

    /// <summary>How fast its turning swells and dies down.</summary>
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

    /// <summary>The controller's turn clips do the turning; here it is told how fast, and to which side.</summary>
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
