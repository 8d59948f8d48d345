using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Moves a spider to its position near the hero. The navigation agent only finds the path. The spider follows the path where there is
/// ground and enough space. Before the spider starts to walk, it acts as a growing obstacle, so that other spiders make room.
/// </summary>
public sealed partial class SpiderMovement : Component, IState
{
    private const float DESTINATION_REACHED_ERROR_SQUARED = 0.01f;
    private const float MAX_SPEED_DISTANCE_SQUARED = 100f;

    /// <summary>
    /// Distance at which a spider blocks a hero who runs straight towards it; up to <see cref="BlockDistanceAtSide"/> is added for a spider
    /// at his side.
    /// </summary>
    private const float BlockDistance = 0.5f;
    private const float BlockDistanceAtSide = 7.5f;

    public ControlledTransform controlledTransform = null!;
    public SpiderCollider collider = null!;
    public NavigationAgent agent = null!;
    public NavigationObstacle obstacle = null!;

    /// <summary>Speed near the target; <see cref="maxMoveSpeed"/> is the speed far from it.</summary>
    public float minMoveSpeed;
    public float maxMoveSpeed;

    /// <summary>Maximum height of a step that the spider can climb.</summary>
    public float stepHeight;

    public float minTargetUpdateDelay;
    public float maxTargetUpdateDelay;
    public float obstacleRadiusExpansionSpeed;

    /// <summary>
    /// If the squared distance that the spider moves in a physics step is below this value, the spider counts as standing still.
    /// </summary>
    public float minStandStillSqrDistance = 50f;

    private const float maxStandStillTime = 1f;

    private readonly SafeAction<Vector3> onPathfindingFailed = new();
    private Path flankPath = new();
    private MovementState movementState;
    private Vector3 currentPlayerOffset;
    private Vector3 lastNextPosition;
    private float nextTargetUpdate;
    private float standStillTime;

    public enum MovementState
    {
        None = 0,
        ExpandToFlank = 1,
        Flanking = 2,
        ExpandToBlock = 3,
        Blocking = 4,
    }

    /// <summary>Raised with the target position if the spider has stood still for too long on its way.</summary>
    public event Action<Vector3> OnPathfindingFailed
    {
        add => onPathfindingFailed.Subscribe(value);
        remove => onPathfindingFailed.Unsubscribe(value);
    }

    /// <summary>The position that the <see cref="SpiderManager"/> has assigned to the spider, relative to the hero.</summary>
    public Vector3 PlayerOffset { get; set; }

    /// <summary>The permitted ground; null or empty for any ground.</summary>
    public Collider[]? RestrictToColliders { get; set; }

    public Vector3 Position => controlledTransform.Position;
    public bool IsExpanding => movementState is MovementState.ExpandToFlank or MovementState.ExpandToBlock;
    private bool IsMoving => movementState is MovementState.Flanking or MovementState.Blocking;

    public MovementState State
    {
        get => movementState;
        set
        {
            if (movementState != value) SetStateImmediate(value);
        }
    }

    public Vector3 CurrentTarget => movementState switch
    {
        MovementState.Blocking => GetBlockPosition(),
        MovementState.Flanking when flankPath.IsSet => PlayerManager.Position + flankPath.Current,
        _ => Position,
    };

    /// <summary>
    /// Prepares the spider's collider. Called for a template, so that the spawner can check where a spider of its size fits.
    /// </summary>
    public void Initialize() => collider.Initialize();

    public void DoReset()
    {
        State = MovementState.None;
        PlayerOffset = currentPlayerOffset = default;
        nextTargetUpdate = standStillTime = 0f;
        flankPath.Clear();
    }

    public void SetStateImmediate(MovementState state)
    {
        movementState = state;
        standStillTime = 0f;
        switch (state)
        {
            case MovementState.None:
                agent.Enabled = obstacle.Enabled = false;
                obstacle.Radius = 0f;
                break;
            case MovementState.ExpandToFlank or MovementState.ExpandToBlock:
                agent.Enabled = false;
                obstacle.Radius = 0f;
                obstacle.Enabled = true;
                break;
            default:
                obstacle.Radius = agent.Radius;
                obstacle.Enabled = false;
                agent.Enabled = true;
                agent.Place(Position);
                break;
        }
    }

    protected override void OnCreated()
    {
        agent.MovesObject = agent.TurnsObject = false;
        SetStateImmediate(movementState);
    }

    protected override void OnPhysicsStep()
    {
        if (IsExpanding) HandleExpand();
        else if (IsMoving) HandleMove();
    }

    protected override void OnEdited()
    {
        minMoveSpeed = MathF.Max(minMoveSpeed, 0.0001f);
        maxMoveSpeed = MathF.Max(maxMoveSpeed, 0.0001f);
        obstacleRadiusExpansionSpeed = MathF.Max(obstacleRadiusExpansionSpeed, 0.0001f);
        minTargetUpdateDelay = MathF.Max(minTargetUpdateDelay, 0f);
        maxTargetUpdateDelay = MathF.Max(maxTargetUpdateDelay, 0f);
    }

    private void HandleExpand()
    {
        obstacle.Radius = MathUtility.MoveTowards(obstacle.Radius, agent.Radius, obstacleRadiusExpansionSpeed, Time.PhysicsStep);
        if (obstacle.Radius < agent.Radius) return;
        SetStateImmediate(movementState == MovementState.ExpandToFlank ? MovementState.Flanking : MovementState.Blocking);
    }

    private void HandleMove()
    {
        if (Time.Now >= nextTargetUpdate) UpdateTarget();
        var target = CurrentTarget;
        var farness = Math.Clamp(VectorUtility.SquareDistanceXZ(Position, target) / MAX_SPEED_DISTANCE_SQUARED, 0f, 1f);
        agent.Speed = minMoveSpeed + (maxMoveSpeed - minMoveSpeed) * farness;

        var next = agent.NextPosition;
        var hasArrived = false;
        if (SafeMove(next)) hasArrived = UpdateDestinationReached(target);
        else agent.Place(Position);

        // A spider that has reached its target isn't stuck.
        var isStanding = !hasArrived && (next - lastNextPosition).SqrLength < minStandStillSqrDistance;
        lastNextPosition = next;
        standStillTime = isStanding ? standStillTime + Time.PhysicsStep : 0f;
        if (standStillTime <= maxStandStillTime) return;
        standStillTime = 0f;
        onPathfindingFailed.Invoke(agent.Destination);
    }

    private void UpdateTarget()
    {
        if (PlayerOffset != currentPlayerOffset)
        {
            currentPlayerOffset = PlayerOffset;
            flankPath.Clear();
            SpiderManager.AddPathPositions(flankPath.points, Position - PlayerManager.Position, PlayerOffset);
            agent.BrakeAtDestination = flankPath.IsLastPoint;
        }

        SetDestination();
        nextTargetUpdate = Time.Now + SharedRandom.Range(minTargetUpdateDelay, maxTargetUpdateDelay);
    }

    /// <summary>
    /// Sends the spider towards its target, but only as far as a straight line from the hero reaches, so that there is never a wall between
    /// the hero and the spider.
    /// </summary>
    private void SetDestination()
    {
        var target = CurrentTarget;
        if (Navigation.Trace(PlayerManager.Position, target, out var hit)) target = hit.Position;
        agent.Destination = NavMeshUtility.GetClosestPosition(Navigation.AllAreas, target);
        DebugUtility.DrawMark(agent.Destination, Color.Yellow, 1f);
    }

    /// <summary>Selects the next point of the path if the current one is reached. Returns true at the last point.</summary>
    private bool UpdateDestinationReached(Vector3 target)
    {
        var reachable = NavMeshUtility.GetClosestPosition(Navigation.AllAreas, target);
        if (VectorUtility.SquareDistanceXZ(Position, reachable) >= DESTINATION_REACHED_ERROR_SQUARED) return false;
        flankPath.MoveNext();
        SetDestination();
        agent.BrakeAtDestination = flankPath.IsLastPoint;
        if (!flankPath.IsLastPoint) return false;
        SpiderManager.Instance.SetDirty();
        return flankPath.IsSet;
    }

    /// <summary>Returns a position in front of the running hero.</summary>
    private Vector3 GetBlockPosition()
    {
        Vector2 ahead = PlayerManager.Forward.xz(), way = (Position - PlayerManager.Position).xz();
        var likeness = Vector2.Dot(way.Normalized, ahead);
        if (likeness < 0f) return PlayerManager.Position;
        var distance = MathF.Max(Vector2.Dot(way, ahead), BlockDistance + BlockDistanceAtSide * Math.Clamp(1f - likeness, 0f, 1f));
        return PlayerManager.Position + PlayerManager.Forward * distance;
    }

    public void SetState(IReader reader)
    {
        State = (MovementState)reader.ReadByte();
        if (IsExpanding) obstacle.Radius = reader.ReadSingle();
        PlayerOffset = reader.ReadVector3();
        currentPlayerOffset = reader.ReadBoolean() ? PlayerOffset : reader.ReadVector3();
        nextTargetUpdate = Time.Now + reader.ReadSingle();
        flankPath.Clear();
        var index = reader.ReadByte();
        for (int i = 0, count = reader.ReadByte(); i < count; i++) flankPath.points.Add(reader.ReadVector3());
        flankPath.index = index;
    }

    public void GetState(IWriter writer)
    {
        writer.WriteByte((int)movementState);
        if (IsExpanding) writer.Write(obstacle.Radius);
        writer.Write(PlayerOffset);
        writer.Write(currentPlayerOffset == PlayerOffset);
        if (currentPlayerOffset != PlayerOffset) writer.Write(currentPlayerOffset);
        writer.Write(nextTargetUpdate - Time.Now);
        writer.WriteByte(flankPath.index);
        writer.WriteByte(flankPath.points.Count);
        foreach (var point in flankPath.points) writer.Write(point);
    }
}
