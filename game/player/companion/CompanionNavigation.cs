using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Keeps the companion near the hero. It flies forward around obstacles, and through them as a last resort. After too long off-screen it
/// jumps back to him.
/// </summary>
public sealed partial class CompanionNavigation : ErrorLessStateBehaviour
{
    private const int IDLE_ANIMATION_COUNT = 2;

    /// <summary>The highest speed of the movement animation itself. Above it, the animation is played faster.</summary>
    private const float ANIMATOR_MAX_SPEED = 2.1f;

    /// <summary>Squared distance that the hero has to move before the companion looks for a new position.</summary>
    private const float HeroMovedSqrDistance = 0.5f * 0.5f;

    public ControlledAnimator controlledAnimator = null!;

    /// <summary>Used to check whether the companion is visible.</summary>
    public Renderer? renderer;

    public float playerDistance = 1.2f;

    /// <summary>Seconds off-screen after which the companion is moved back to the hero.</summary>
    public float offScreenTimeout = 10f;

    /// <summary>The transform that rotates into the direction of flight.</summary>
    public Transform rotationTransform = null!;

    public float moveSpeed = 10f;
    public float moveAcceleration = 3f;
    public float moveDecelleration = 18f;
    public float rotationSpeed = 160f;

    /// <summary>Distance to the destination at which the companion stops; it slows down from <see cref="brakeDistance"/> on.</summary>
    public float stopDistance = 0.01f;
    public float brakeDistance = 5f;

    /// <summary>Layers that block the companion; when it is stuck, only <see cref="collisionClippingMask"/> does.</summary>
    public LayerMask collisionMask;
    public LayerMask collisionClippingMask;
    public float collisionRadius;
    public Vector3 collisionOffset;

    /// <summary>Minimum time at rest before an idle animation plays, in seconds.</summary>
    public float minimumIdleDelay = 5f;
    public float maximumIdleDelay = 10f;

    private NavigationAgent? cachedAgent;
    private AnimatorParameterWrapper<CompanionAnimatorParameter>? parameters;
    private CompanionState state;
    private Vector3 destination;
    private Vector3 destinationPlayerPosition;
    private float currentMoveSpeed;
    private float nextIdle = float.PositiveInfinity;
    private float offScreenTime;
    private int pauseWaitFrames;
    private bool canMove = true;

    /// <summary>Movement methods of the companion, from the preferred one to the last resort.</summary>
    public enum CompanionState
    {
        Idle = 0,
        MovingDirectly = 1,
        MovingByPath = 2,
        MovingByBumping = 3,
        MovingByClipping = 4,
        MovingByIgnoringCollision = 5,
    }

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    public Vector3 Destination => destination;
    public Vector3 Position => Transform.Position;
    public Quaternion Rotation => rotationTransform.Rotation;

    /// <summary>The point that the companion is flying to: the next corner of its path, or its destination.</summary>
    public Vector3 MoveTarget => state == CompanionState.MovingByPath && cachedAgent is { } agent ? agent.SteeringTarget : destination;

    public Vector3 TargetDirection => MoveTarget - Position;
    public Quaternion TargetRotation => TargetDirection is { SqrLength: > 0f } way ? Quaternion.LookRotation(way) : Rotation;
    public Vector3 TargetUpAxis => TargetRotation * Vector3.Up;

    /// <summary>The companion's intended speed, which is lower while it still has to rotate, and close to the destination.</summary>
    public float TargetMoveSpeed
    {
        get
        {
            // The sign is ignored, because quaternions that differ only in their sign describe the same rotation.
            var facing = Math.Clamp(MathF.Abs(Quaternion.Dot(Rotation, TargetRotation)), 0f, 1f);
            return moveSpeed * facing * (MoveTarget == destination ? Braking() : 1f);
        }
    }

    /// <summary>Whether the companion can move. If false, it isn't moved back to the hero either.</summary>
    public bool CanMove
    {
        get => canMove;
        set
        {
            if (canMove == value) return;
            canMove = value;
            ShowSpeed(0f);
            if (value) GoTo(PlayerManager.Position);
        }
    }

    /// <summary>Moves the companion to the hero immediately, or to an offset from him.</summary>
    public void Warp(Vector3? offset = null)
    {
        destination = GetDestination(Position, PlayerManager.Position + (offset ?? Vector3.Zero), playerDistance);
        WarpOnly();
    }

    public void WarpOnly()
    {
        cachedAgent?.Stop();
        Transform.Position = destination;
        cachedAgent?.NextPosition = destination;
        state = CompanionState.Idle;
    }

    /// <summary>Sends the companion to a point, where it stays until the hero moves on.</summary>
    public void TrySetDestination(Vector3 point)
    {
        destination = GetDestination(Position, point, 1f);
        // A resting companion would ignore its new destination.
        if (state == CompanionState.Idle) ChooseState();
    }

    protected override void OnCreated()
    {
        cachedAgent = Get<NavigationAgent>();
        if (cachedAgent is { } agent) agent.MovesObject = agent.TurnsObject = false;
        parameters = new AnimatorParameterWrapper<CompanionAnimatorParameter>(controlledAnimator);
    }

    protected override void OnStart()
    {
        base.OnStart();
        Warp();
        SaveManager.OnPostLoad += OnPostLoad;
        TimeManager.PauseStateChanged += OnPauseStateChanged;
    }

    protected override void OnPhysicsStep()
    {
        if (!canMove)
        {
            offScreenTime = 0f;
            return;
        }

        if ((PlayerManager.Position - destinationPlayerPosition).SqrLength > HeroMovedSqrDistance) GoTo(PlayerManager.Position);
        Move();
        UpdateSpeed();
    }

    protected override void OnFrame()
    {
        offScreenTime = renderer.OrNull() is { Enabled: true, IsVisible: false } ? offScreenTime + Time.Delta : 0f;
        if (offScreenTime > offScreenTimeout) Warp();
        HearTap();
    }

    private void GoTo(Vector3 hero)
    {
        destination = GetDestination(Position, hero, playerDistance);
        destinationPlayerPosition = hero;
        ChooseState();
    }

    private void ChooseState() =>
        state = IsReachableDirectly(destination) ? CompanionState.MovingDirectly : StartPath()
            ? CompanionState.MovingByPath : CompanionState.MovingByBumping;

    private void OnPostLoad() => Warp();

    private void OnPauseStateChanged(bool paused)
    {
        // Taps are ignored for two frames after a pause, because the tap that closes the menu would also move the companion.
        if (!paused) pauseWaitFrames = 2;
    }

    /// <summary>Sends the companion to the point in the level that the player taps.</summary>
    private void HearTap()
    {
        if (TimeManager.IsPaused) return;
        if (pauseWaitFrames > 0)
        {
            pauseWaitFrames--;
            return;
        }

        if (!InputManager.GameAction.Tap.WasPressed || CameraManager.Camera is not { } camera) return;
        if (Physics.RayCast(camera.ScreenRay(new Vector3(Mouse.Position.x, Mouse.Position.y, 0f)), out var hit))
            TrySetDestination(hit.Point);
    }

    private void UpdateSpeed()
    {
        var goal = TargetMoveSpeed;
        var speed = MathUtility.MoveTowards(currentMoveSpeed, goal,
            (goal > currentMoveSpeed ? moveAcceleration : moveDecelleration) * Time.Delta);
        bool rests = speed <= stopDistance, rested = currentMoveSpeed <= stopDistance;
        if (!rests) nextIdle = float.PositiveInfinity;
        else if (!rested || float.IsPositiveInfinity(nextIdle)) DrawNextIdle();
        currentMoveSpeed = speed;
        ShowSpeed(speed);
        if (Time.Now <= nextIdle) return;
        parameters!.SetInt(CompanionAnimatorParameter.IdleState, SharedRandom.Range(0, IDLE_ANIMATION_COUNT));
        parameters.SetTrigger(CompanionAnimatorParameter.Idle);
        DrawNextIdle();
    }

    private void DrawNextIdle() => nextIdle = Time.Now + SharedRandom.Range(minimumIdleDelay, maximumIdleDelay);

    private void ShowSpeed(float speed)
    {
        parameters?.SetFloat(CompanionAnimatorParameter.LocomotionSpeed, MathF.Min(speed, ANIMATOR_MAX_SPEED));
        parameters?.SetFloat(CompanionAnimatorParameter.LocomotionSpeedMultiplier, MathF.Max(speed / ANIMATOR_MAX_SPEED, 1f));
    }

    private float Braking()
    {
        var distance = Vector3.Distance(MoveTarget, Position);
        if (distance >= brakeDistance) return 1f;
        return distance <= stopDistance || brakeDistance <= stopDistance ? 0f : (distance - stopDistance) / (brakeDistance - stopDistance);
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(playerDistance);
        writer.Write(moveSpeed);
        writer.Write(brakeDistance);
        writer.Write(canMove);
    }

    public override void SetState(IReader reader) =>
        (playerDistance, moveSpeed, brakeDistance, canMove) =
            (reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadBoolean());
}
