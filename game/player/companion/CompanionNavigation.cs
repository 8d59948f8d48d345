using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Keeps the companion near the hero. It flies the way it looks, round what is in its way; where nothing else helps, through it;
/// and who has lost sight of it for too long has it back at once.
/// </summary>
public sealed partial class CompanionNavigation : ErrorLessStateBehaviour
{
    private const int IDLE_ANIMATION_COUNT = 2;

    /// <summary>Faster than this its animation doesn't go by itself.</summary>
    private const float ANIMATOR_MAX_SPEED = 2.1f;

    /// <summary>The hero has moved so far that the companion looks for another place beside him.</summary>
    private const float HeroMovedSqrDistance = 0.5f * 0.5f;

    public ControlledAnimator controlledAnimator = null!;

    /// <summary>By this one knows whether it is seen.</summary>
    public Renderer? renderer;

    public float playerDistance = 1.2f;

    /// <summary>Seconds out of the picture before it is brought back.</summary>
    public float offScreenTimeout = 10f;

    /// <summary>Turns, and looks where it flies.</summary>
    public Transform rotationTransform = null!;

    public float moveSpeed = 10f;
    public float moveAcceleration = 3f;
    public float moveDecelleration = 18f;
    public float rotationSpeed = 160f;

    /// <summary>So near to its goal it stands, and from so far it brakes.</summary>
    public float stopDistance = 0.01f;
    public float brakeDistance = 5f;

    /// <summary>What is in its way, and what still is when it is in trouble.</summary>
    public LayerMask collisionMask;
    public LayerMask collisionClippingMask;
    public float collisionRadius;
    public Vector3 collisionOffset;

    /// <summary>Seconds of rest until it does something for itself.</summary>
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

    /// <summary>How it gets on, from the best way to the last resort.</summary>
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

    /// <summary>Where it is going right now: the next corner of its path, or its destination.</summary>
    public Vector3 MoveTarget => state == CompanionState.MovingByPath && cachedAgent is { } agent ? agent.SteeringTarget : destination;

    public Vector3 TargetDirection => MoveTarget - Position;
    public Quaternion TargetRotation => TargetDirection is { SqrLength: > 0f } way ? Quaternion.LookRotation(way) : Rotation;
    public Vector3 TargetUpAxis => TargetRotation * Vector3.Up;

    /// <summary>Slower the farther it has to turn, and as it comes near.</summary>
    public float TargetMoveSpeed
    {
        get
        {
            // Two rotations that differ only in their sign are the same.
            var facing = Math.Clamp(MathF.Abs(Quaternion.Dot(Rotation, TargetRotation)), 0f, 1f);
            return moveSpeed * facing * (MoveTarget == destination ? Braking() : 1f);
        }
    }

    /// <summary>One that cannot move stays where it is, and is not brought back either.</summary>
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

    /// <summary>Brings it to the hero, or beside him.</summary>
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

    /// <summary>Sends it to a point until the hero moves on.</summary>
    public void TrySetDestination(Vector3 point)
    {
        destination = GetDestination(Position, point, 1f);
        // One that rests would stay.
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
        // The tap that closes the menu is not meant for the companion.
        if (!paused) pauseWaitFrames = 2;
    }

    /// <summary>Taps on the level send it there.</summary>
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
