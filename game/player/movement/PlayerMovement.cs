using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Moves the hero over the ground. His animation says how far a step takes him, the stick which way he looks; whatever moves him
/// sideways, pushes included, goes through <see cref="MoveByDelta"/>.
/// </summary>
public sealed partial class PlayerMovement : Component
{
    /// <summary>How quickly his pace follows the stick, in seconds.</summary>
    private const float PaceDamping = 0.1f;

    private static readonly int Locomotion = NameHash.Of("Locomotion");

    /// <summary>Keeps him on the walkable mesh; else he stands on whatever ground there is.</summary>
    public bool lockToNavigationMesh = true;

    /// <summary>Degrees a second with the stick barely pushed, and fully.</summary>
    public float stationaryTurnSpeed = 180f;

    public float movingTurnSpeed = 360f;

    /// <summary>How much slopes slow him down.</summary>
    public float slopeCoefficient = 1f;

    /// <summary>Ground that he may not leave while he isn't kept on the mesh.</summary>
    public ColliderArray? restrictToColliders;

    private Vector3 compoundMoveDelta;
    private float slowDownEndTime;

    public bool NavigationLocked
    {
        get => lockToNavigationMesh;
        set
        {
            if (lockToNavigationMesh == value) return;
            lockToNavigationMesh = value;
            StepWithPhysics();
            // Who stands beside the mesh would stand there for ever.
            if (value && PlayerManager.PlayerExists && Navigation.FindNearest(Position, float.PositiveInfinity, out _)
                && !IsOnNavMesh(Position))
                snapTargetPosition = FindWayBack(Position);
        }
    }

    public ColliderArray? RestrictToColliders
    {
        get => restrictToColliders;
        set => restrictToColliders = value;
    }

    public Vector3 Position => PlayerManager.Position;

    /// <summary>Pushes him with the next physics step; several pushes add up.</summary>
    public void CompoundMoveByDelta(Vector3 value)
    {
        compoundMoveDelta += value;
        if (PlayerManager.CanBePushed) PlayerManager.AddState(PlayerState.Pushed);
    }

    public void SlowPlayer(float speedFactor, float seconds)
    {
        slowDownEndTime = Time.Now + seconds;
        SetSlowDownFactor(Math.Clamp(speedFactor, 0f, 1f));
    }

    public void SetSlowDownFactor(float slowDownFactor) =>
        PlayerManager.Parameters?.SetFloat(PlayerAnimatorParameter.LocomotionSpeedMultiplier, slowDownFactor);

    /// <summary>For those who lead him: turns him into a direction and lets him walk at its length.</summary>
    public void UpdateByVelocity(Vector3 velocity)
    {
        PlayerManager.Rotation = RotateByVelocity(PlayerManager.Rotation, velocity);
        SetSpeed(Vector3.Dot(velocity, PlayerManager.Forward));
    }

    public Quaternion RotateByVelocity(Quaternion origin, Vector3 velocity) =>
        velocity.SqrLength < 1e-10f ? origin : RotateByMagnitude(origin, Quaternion.LookRotation(velocity), velocity.Length);

    public Quaternion RotateByMagnitude(Quaternion origin, Quaternion target, float magnitude) => QuaternionUtility.RotateTowards(
        origin, target, stationaryTurnSpeed + Math.Clamp(magnitude, 0f, 1f) * (movingTurnSpeed - stationaryTurnSpeed), Time.Delta);

    public void SetSpeed(float speed) =>
        PlayerManager.Parameters?.SetFloat(PlayerAnimatorParameter.LocomotionSpeed, MathF.Max(speed, 0f), PaceDamping, Time.Delta);

    public void ForceSpeed(float speed) =>
        PlayerManager.Parameters?.SetFloat(PlayerAnimatorParameter.LocomotionSpeed, MathF.Max(speed, 0f));
    public float GetSpeed() => PlayerManager.Parameters?.GetFloat(PlayerAnimatorParameter.LocomotionSpeed) ?? 0f;

    public void GetState(IWriter writer)
    {
        writer.WriteFlags(lockToNavigationMesh, restrictToColliders is null, snapTargetPosition.HasValue);
        if (snapTargetPosition is { } target) writer.Write(target);
    }

    public void SetState(IReader reader)
    {
        var (isLocked, isUnrestricted, isPulled) = reader.ReadFlags();
        NavigationLocked = isLocked;
        if (isUnrestricted) restrictToColliders = null;
        snapTargetPosition = isPulled ? reader.ReadVector3() : null;
        // What the ground did and who pushed him was before the load.
        (groundCount, vertexDirectionFrames, compoundMoveDelta) = (0, 0, default);
        // A load changes his states without telling anybody.
        if (PlayerManager.Controller is { } body) body.Enabled = !PlayerManager.InState(PlayerState.Waiting);
    }

    protected override void OnStart()
    {
        DeprecatedAudioManager.EnsureExistence();
        foreach (var state in (ReadOnlySpan<PlayerState>)[PlayerState.Waiting, PlayerState.AutoWalking, PlayerState.BezierWalking])
            PlayerManager.SubscribeStateHandler(OnLedOrHeld, state);
        foreach (var state in (ReadOnlySpan<PlayerState>)[PlayerState.Attacking, PlayerState.AutoWalking, PlayerState.BezierWalking,
            PlayerState.Dodging])
            PlayerManager.SubscribeStateHandler(OnCarriedByAnimation, state);
    }

    protected override void OnAnimatorMove()
    {
        if (!PlayerManager.CanMove) return;
        var isSteered = InputManager.PrimaryVelocityActive;
        var way = CameraManager.FlatRotation * InputManager.PrimaryVelocity;
        if (isSteered && PlayerManager.CanTurn && PlayerManager.Fight?.autoAimTurnToTarget != true)
            PlayerManager.Rotation = RotateByVelocity(PlayerManager.Rotation, way);

        var step = PlayerManager.Forward * PlayerManager.AnimatorDeltaPosition.Length;
        MoveByDelta(PlayerManager.Fight?.StepBefore(step) ?? step);

        if (isSteered && PlayerManager.CanWalk) SetSpeed(Vector3.Dot(way, PlayerManager.Forward));
        else if (!PlayerManager.State.IsAny(PlayerState.AutoWalking | PlayerState.BezierWalking)) SetSpeed(0f);

        if (PlayerManager.Parameters!.GetFloat(PlayerAnimatorParameter.LocomotionSpeedMultiplier) < 1f && Time.Now > slowDownEndTime)
            SetSlowDownFactor(1f);
    }

    protected override void OnPhysicsStep()
    {
        // The flag stays: only another state ends it.
        if (compoundMoveDelta.SqrLength >= 1e-10f && PlayerManager.InState(PlayerState.Pushed)) MoveByDelta(compoundMoveDelta);
        compoundMoveDelta = default;
    }

    /// <summary>He walks or stands already, or is about to. An order to walk would then wait and
    /// cut off the next thing that he does.</summary>
    private static bool IsOnFoot() => PlayerManager.Animator is { } animator
        && (animator.IsInTransition(0) ? animator.GetNextState(0) : animator.GetCurrentState(0)).NameHash == Locomotion;

    private static void OnLedOrHeld(PlayerState state, PlayerState previous)
    {
        if (state.IsAny(PlayerState.AutoWalking | PlayerState.BezierWalking))
        {
            if (!IsOnFoot()) PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.AutoWalk);
            PlayerManager.Movement?.ForceSpeed(1f);
        }
        else if (state.IsAny(PlayerState.Waiting))
        {
            if (PlayerManager.Controller is { } body) body.Enabled = false;
            PlayerManager.Movement?.ForceSpeed(0f);
        }
        else if (previous.IsAny(PlayerState.Waiting) && PlayerManager.Controller is { } body)
        {
            body.Enabled = true;
        }
    }

    private static void OnCarriedByAnimation(PlayerState state, PlayerState previous) => StepWithPhysics();

    /// <summary>Else a step of his would be longer or shorter with the frame, and catch on corners.</summary>
    private static void StepWithPhysics()
    {
        if (PlayerManager.Animator is { } animator) animator.UpdateMode = AnimatorUpdateMode.Physics;
    }
}
