using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// A block that moves between the cells of a grid, pushed or pulled by the hero or controlled by the level. It only moves if there is
/// ground, the way is free and the hero can follow. The way stays reserved until it arrives.
/// </summary>
public partial class GridMoverPingable : PingableStateBehaviour
{
    /// <summary>
    /// Speed in metres per second up to which the hero takes longer strides as he moves faster. At higher speeds, the strides only become
    /// quicker.
    /// </summary>
    private const float LongestStride = 2f;

    // The four directions that a ping with an integer can select.
    private static readonly (int X, int Y)[] Directions = [(0, -1), (0, 1), (-1, 0), (1, 0)];

    /// <summary>Whether a ping makes the block slide as far as possible instead of by one cell.</summary>
    public bool slideForever;

    /// <summary>Duration in seconds of a move by one cell.</summary>
    public float moveDuration = 0.2f;
    public ExtendedCurve moveInterpolation = new();
    public float gridSize = 1f;

    /// <summary>Whether the level can move the block.</summary>
    public bool active = true;

    /// <summary>The cell of the block; during a move, its destination.</summary>
    public int x;
    public int y;

    public LayerMask groundLayers;

    public BehaviourTriggerCollection onMove = new("On Move");
    public BehaviourTriggerCollection onMoveFailed = new("On Move Failed");
    public GridTrigger[] triggers = [];

    /// <summary>The object that last blocked the way.</summary>
    [ReadOnly] public SceneObject? lastFailedObjectHit;

    private RigidBody cachedRigidBody = null!;
    private bool hasBeenMoved;
    private bool hasFailedMove;

    // The cell where the current move began, or the block's own cell while the block rests.
    private int originX;
    private int originY;

    private int createdX;
    private int createdY;
    private Vector3 originPos;
    private Vector3 gridOrigin;
    private bool isMoving;
    private float t = 1f;
    private int distanceToTravel = 1;

    /// <summary>Positive while the hero pushes the block, negative while he pulls it.</summary>
    private float animationDirection;
    private Action? breakInteractionCallback;

    /// <summary>Whether the block is moving. Stays true until one physics step after the end of the move.</summary>
    public bool IsRunning => isMoving || !IsAffixed;

    /// <summary>Rotation of the grid, which is always aligned with the world axes.</summary>
    public Quaternion GridRotation => Quaternion.Identity;

    public float HalfGridSize => gridSize * 0.5f;
    public float ExtendsDistance => 0f;
    public Vector3 Origin => GetPosition(originX, originY);
    public Vector3 Destination => GetPosition(x, y);
    public float MoveSpeed => MathUtility.Inverse(moveDuration * distanceToTravel);

    public override IEnumerable<IActivationNode> Receivers =>
        onMove.Receivers.Concat(onMoveFailed.Receivers).Concat(triggers.SelectMany(static trigger => trigger.onPositionReached.Receivers));

    protected RigidBody Body => cachedRigidBody;

    protected override void OnCreated()
    {
        base.OnCreated();
        cachedRigidBody = Get<RigidBody>() ?? Object.Add<RigidBody>();
        cachedRigidBody.IsKinematic = true;
        originPos = Transform.Position;
        gridOrigin = originPos - new Vector3(gridSize * x, 0f, gridSize * y);
        (originX, originY) = (createdX, createdY) = (x, y);
        MeasureBlock();
    }

    protected override void OnStart()
    {
        base.OnStart();
        MakeReservers();
        ActivatableManager.RegisterSender(this);
    }

    /// <summary>Moves the block by one cell, along the grid axis closest to the given direction.</summary>
    /// <param name="breakInteractionCallback">Called to make the hero let go of the block.</param>
    public void PlayerMove(Vector2 direction, Action? breakInteractionCallback)
    {
        if (IsRunning)
        {
            this.Error("Cannot move {0} as it is already moving.", Name);
            return;
        }

        this.breakInteractionCallback = breakInteractionCallback;
        if (MathF.Abs(direction.x) >= MathF.Abs(direction.y)) MoveOffset(Sign(direction.x), 0, isPlayerMove: true);
        else MoveOffset(0, Sign(direction.y), isPlayerMove: true);
    }

    public void MoveOffset(int x, int y, bool isPlayerMove) => MoveTo(this.x + x, this.y + y, isPlayerMove);

    /// <summary>Starts a move to a cell. Returns false if that isn't possible.</summary>
    public bool MoveTo(int x, int y, bool isPlayerMove)
    {
        if (isMoving || !ReservePosition(x, y, isPlayerMove))
        {
            // A block that is already moving keeps its reserved path.
            if (!isMoving) ReleasePath();
            MoveFailed();
            return false;
        }

        distanceToTravel = Math.Abs(x - this.x) + Math.Abs(y - this.y);
        if (distanceToTravel > 1) ReservePath(x, y);
        (this.x, this.y) = (x, y);
        t = 0f;
        isMoving = hasBeenMoved = true;
        onMove.Invoke(this, true, 0f);
        return true;
    }

    /// <summary>Slides the block until something stops it or the ground ends. Doesn't start if the hero is in the way.</summary>
    public void MoveContinuously(int x, int y, bool isPlayerMove)
    {
        const int probedCells = 5, mostCells = 39;
        var direction = new Vector2(x, y).Normalized;
        if (isMoving || (!SweepTestObject(Ahead(probedCells), isPlayerMove, out var hit) && PlayerManager.IsPlayer(hit.Collider)))
        {
            MoveFailed();
            return;
        }

        var reached = 0;
        while (reached < mostCells && Ahead(reached + 1) is var cell && ReservePosition(cell.X, cell.Y, isPlayerMove)) reached++;
        if (reached > 0) MoveTo(Ahead(reached).X, Ahead(reached).Y, isPlayerMove);
        else MoveFailed();

        (int X, int Y) Ahead(int cells) => (this.x + (int)(cells * direction.x), this.y + (int)(cells * direction.y));
    }

    public virtual void MoveFailed()
    {
        hasFailedMove = true;
        onMoveFailed.Invoke(this, true, 0f);
    }

    /// <summary>Recalculates the block's cell after another object has carried it.</summary>
    public void RefreshGridPosition()
    {
        // During a move, the block already has the cell of its destination, although its position still belongs to another cell.
        if (isMoving) return;
        var position = cachedRigidBody.Position;
        gridOrigin.y = position.y;
        originX = x = createdX + (int)MathF.Round((position.x - originPos.x) / gridSize);
        originY = y = createdY + (int)MathF.Round((position.z - originPos.z) / gridSize);
    }

    protected override void OnPhysicsStep()
    {
        if (isMoving) Advance();
        else if (!IsAffixed) Affix();
    }

    private void Advance()
    {
        var step = Step(Time.PhysicsStep);
        t = MathUtility.MoveTowards(t, 1f, step);
        Stride(step);
        cachedRigidBody.MoveTo(PositionOnTheWay());
        if (t >= 1f) Arrive();
        else if (IsPathReserved) ReservePath(PassedCell(0), PassedCell(2), pathReserveTargetX, pathReserveTargetY);
    }

    private void Arrive()
    {
        isMoving = false;
        (originX, originY, distanceToTravel) = (x, y, 1);
        ReleasePath();
        foreach (var trigger in triggers)
        {
            var isHere = trigger.IsMatch(x, y);
            trigger.Invoke(this, isHere);
            if (!isHere || !trigger.breakInteraction) continue;
            var callback = breakInteractionCallback;
            breakInteractionCallback = null;
            callback?.Invoke();
        }
    }

    /// <summary>Adapts the hero's walking animation to the block's speed in the next step.</summary>
    private void Stride(float step)
    {
        if (PlayerManager.Parameters is not { } parameters) return;
        var speed = t >= 1f ? 0f : (moveInterpolation.Get(t + step) - moveInterpolation.Get(t)) / Time.PhysicsStep * gridSize;
        parameters.SetFloat(PlayerAnimatorParameter.PushSpeedMultiplier, speed > LongestStride ? speed / LongestStride : 1f);
        parameters.SetFloat(PlayerAnimatorParameter.PushSpeed, MathF.Min(speed, LongestStride) * Sign(animationDirection));
    }

    private float Step(float seconds) => moveDuration * distanceToTravel is > 0f and var duration ? seconds / duration : 1f;
    private Vector3 PositionOnTheWay() => moveInterpolation.Get(Origin, Destination, t);

    /// <summary>Returns the coordinate of the last cell that the block has passed completely. The axis is 0 for x and 2 for z.</summary>
    private int PassedCell(int axis) =>
        DirectionFloorToInt((cachedRigidBody.Position[axis] - gridOrigin[axis]) / gridSize, axis == 0 ? x - originX : y - originY);

    public Vector3 GetPosition(float x, float y) => gridOrigin + new Vector3(gridSize * x, 0f, gridSize * y);

    public void GetCoordinates(out int x, out int y)
    {
        var offset = (Transform.Position - gridOrigin) / gridSize;
        (x, y) = ((int)MathF.Round(offset.x), (int)MathF.Round(offset.z));
    }

    public float RoundToGrid(float value, Func<float, float> round) => gridSize * round(value / gridSize);

    public Vector3 RoundToGridEdge(Vector3 position, Func<float, float> round) => new(
        RoundToGrid(position.x + HalfGridSize, round) - HalfGridSize, position.y,
        RoundToGrid(position.z + HalfGridSize, round) - HalfGridSize);

    public static int Sign(int value) => Math.Sign(value);
    public static int Sign(float value) => value >= 0f ? 1 : -1;

    public static int DirectionFloorToInt(float value, int direction) =>
        (int)(direction > 0 ? MathF.Floor(value) : direction < 0 ? MathF.Ceiling(value) : MathF.Round(value));

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Int or PingParameterType.BoolExtra1;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) active = parameter.boolParameter;
        else if (parameter.parameterType != PingParameterType.Int) LogWrongTypeError(parameter);
        else if (active && Directions.IsInRange(parameter.intParameter))
        {
            var (toX, toY) = Directions[parameter.intParameter];
            if (slideForever) MoveContinuously(toX, toY, isPlayerMove: false);
            else MoveOffset(toX, toY, isPlayerMove: false);
        }
    }

    public override void Propagate()
    {
        // Until the block arrives, it counts as being in the cell from which it came.
        foreach (var trigger in triggers) trigger.Propagate(this, trigger.IsMatch(originX, originY));
        onMove.Propagate(this, hasBeenMoved, 0f);
        onMoveFailed.Propagate(this, hasFailedMove, 0f);
    }
}
