using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Moves the hero over the ground. His animation determines his step length, and the stick his direction. All other movement goes through
/// <see cref="MoveByDelta"/>.
/// </summary>
public sealed partial class PlayerMovement : Component
{
    /// <summary>Smoothing time of the hero's speed, in seconds.</summary>
    private const float PaceDamping = 0.1f;

    private static readonly int Locomotion = NameHash.Of("Locomotion");

    /// <summary>If false, the hero can stand on any ground, not only on the navmesh.</summary>
    public bool lockToNavigationMesh = true;

    /// <summary>
    /// Turning speed in degrees per second when the stick is hardly tilted; <see cref="movingTurnSpeed"/> when it is fully tilted.
    /// </summary>
    public float stationaryTurnSpeed = 180f;

    public float movingTurnSpeed = 360f;

    /// <summary>How much slopes slow the hero down.</summary>
    public float slopeCoefficient = 1f;

    /// <summary>The colliders on which the hero must stay while he isn't kept on the navmesh.</summary>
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
            // A hero next to the navmesh is moved onto it, because he could never move again otherwise.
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

    /// <summary>Pushes the hero in the next physics step. Several pushes add up.</summary>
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

    /// <summary>Turns the hero towards a direction and sets his speed to the vector's length. For scripted movement.</summary>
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
        // Discards movement from before the save was loaded.
        (groundCount, vertexDirectionFrames, compoundMoveDelta) = (0, 0, default);
        // Loading a save changes the hero's states without raising an event, so the character controller is enabled or disabled here.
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
        // The state stays "Pushed" until another one replaces it, so the distance is checked, too.
        if (compoundMoveDelta.SqrLength >= 1e-10f && PlayerManager.InState(PlayerState.Pushed)) MoveByDelta(compoundMoveDelta);
        compoundMoveDelta = default;
    }

    /// <summary>
    /// Whether the hero's animation is walking or standing, or changes to this. The animator's trigger to walk must not be set then,
    /// because it would stay pending and interrupt his next action.
    /// </summary>
    private static bool IsOnFoot() => PlayerManager.Animator is { } animator
        && (animator.IsInTransition(0) ? animator.GetNextState(0) : animator.GetCurrentState(0)).NameHash == Locomotion;

    private static void OnLedOrHeld(PlayerState state, PlayerState previous)
    {
        var isLed = state.IsAny(PlayerState.AutoWalking | PlayerState.BezierWalking);
        var isHeld = !isLed && state.IsAny(PlayerState.Waiting);
        if (PlayerManager.Controller is { } body) body.Enabled = !isHeld;
        if (isLed)
        {
            if (!IsOnFoot()) PlayerManager.Parameters?.SetTrigger(PlayerAnimatorParameter.AutoWalk);
            PlayerManager.Movement?.ForceSpeed(1f);
        }
        else if (isHeld)
        {
            PlayerManager.Movement?.ForceSpeed(0f);
        }
    }

    private static void OnCarriedByAnimation(PlayerState state, PlayerState previous) => StepWithPhysics();

    /// <summary>
    /// Updates the hero's animator in physics steps. If it were updated once per frame, the distance that an animation moves him at once
    /// would depend on the frame rate, and he would get stuck on corners.
    /// </summary>
    private static void StepWithPhysics()
    {
        if (PlayerManager.Animator is { } animator) animator.UpdateMode = AnimatorUpdateMode.Physics;
    }
}
