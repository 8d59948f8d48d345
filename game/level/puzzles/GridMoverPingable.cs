using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// A block that goes from cell to cell of a grid, pushed and pulled by the hero or called by the level. It sets out only when
/// there is ground, the way is free, and the hero can come along; until it has arrived it keeps its way to itself.
/// </summary>
public partial class GridMoverPingable : PingableStateBehaviour
{
    /// <summary>The legs' stride follows the block up to this speed; beyond it they only get quicker.</summary>
    private const float LongestStride = 2f;

    // The four directions that an Int ping names.
    private static readonly (int X, int Y)[] Directions = [(0, -1), (0, 1), (-1, 0), (1, 0)];

    /// <summary>A call lets it slide as far as it can.</summary>
    public bool slideForever;

    /// <summary>Seconds for one cell.</summary>
    public float moveDuration = 0.2f;
    public ExtendedCurve moveInterpolation = new();
    public float gridSize = 1f;

    /// <summary>Only then the level can call it.</summary>
    public bool active = true;

    /// <summary>The cell in which it stands.</summary>
    public int x;
    public int y;

    /// <summary>What counts as ground.</summary>
    public LayerMask groundLayers;

    public BehaviourTriggerCollection onMove = new("On Move");
    public BehaviourTriggerCollection onMoveFailed = new("On Move Failed");
    public GridTrigger[] triggers = [];

    /// <summary>What stood in its way the last time.</summary>
    [ReadOnly] public SceneObject? lastFailedObjectHit;

    private RigidBody cachedRigidBody = null!;
    private bool hasBeenMoved;
    private bool hasFailedMove;

    // The cell where the move began; the same as the block's own while it rests.
    private int originX;
    private int originY;

    private int createdX;
    private int createdY;
    private Vector3 originPos;
    private Vector3 gridOrigin;
    private bool isMoving;
    private float t = 1f;
    private int distanceToTravel = 1;

    /// <summary>Above 0 he pushes, below he pulls.</summary>
    private float animationDirection;
    private Action? breakInteractionCallback;

    /// <summary>From the call that accepts a move until one physics step after its end.</summary>
    public bool IsRunning => isMoving || !IsAffixed;

    /// <summary>The grid lies along the axes of the world.</summary>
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

    /// <summary>One cell, along the stronger axis of a direction over the ground.</summary>
    /// <param name="breakInteractionCallback">Makes the hero let go.</param>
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

    /// <summary>Sets out for a cell, if it can.</summary>
    public bool MoveTo(int x, int y, bool isPlayerMove)
    {
        if (isMoving || !ReservePosition(x, y, isPlayerMove))
        {
            // Who is on his way keeps his way.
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

    /// <summary>Slides on until something stops it, or the ground ends. It does not set out toward the hero.</summary>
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

    /// <summary>Counts its cell anew, after something else has carried it.</summary>
    public void RefreshGridPosition()
    {
        // A move under way knows where it is bound for.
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

    /// <summary>The hero's legs go as fast as the block will during the next step.</summary>
    private void Stride(float step)
    {
        if (PlayerManager.Parameters is not { } parameters) return;
        var speed = t >= 1f ? 0f : (moveInterpolation.Get(t + step) - moveInterpolation.Get(t)) / Time.PhysicsStep * gridSize;
        parameters.SetFloat(PlayerAnimatorParameter.PushSpeedMultiplier, speed > LongestStride ? speed / LongestStride : 1f);
        parameters.SetFloat(PlayerAnimatorParameter.PushSpeed, MathF.Min(speed, LongestStride) * Sign(animationDirection));
    }

    private float Step(float seconds) => moveDuration * distanceToTravel is > 0f and var duration ? seconds / duration : 1f;
    private Vector3 PositionOnTheWay() => moveInterpolation.Get(Origin, Destination, t);

    /// <summary>The last cell that it has passed in full, along one axis of the world.</summary>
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
        // Until it arrives, it counts as being where it came from.
        foreach (var trigger in triggers) trigger.Propagate(this, trigger.IsMatch(originX, originY));
        onMove.Propagate(this, hasBeenMoved, 0f);
        onMoveFailed.Propagate(this, hasFailedMove, 0f);
    }
}
