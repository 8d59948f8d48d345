using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Makes the hero walk along a path without the player's control. It sets his direction and speed in every physics step; his normal
/// movement does the rest.
/// </summary>
public sealed partial class PlayerAutoMove : ErrorLessStateBehaviour
{
    private const float STUCK_CIRCLE_SQUARE_RADIUS = 0.2f * 0.2f;
    private const float MAX_ACCUMULATED_SQUARE_DISTANCE_BEFORE_STUCK = 5f;
    private const float ReachedDistance = 0.1f;

    /// <summary>Additional turning speed near a node, so that the hero never circles it.</summary>
    public float rotationAccumulationMax = 250f;
    public float rotationAccumulationMinRadius = 1f;

    private readonly Queue<Path> paths = new();
    private Path? currentPath;
    private Vector3 velocity;

    // Centre of a small circle. The hero is stuck if he has tried to move far but is still inside.
    private Vector3 lastCirclePosition;
    private Vector3 accumulatedCircleOffset;

    public override short Identifier
    {
        get => (short)QuenbyCore.Identifiable.Identifier.ScenePlayerAutoMove;
        set { }
    }

    /// <summary>Makes the hero walk along a path, after the current one if he is already on an automatic walk.</summary>
    public void TravelPath(
        IIdentifiable? sender, Transform[] path, float speed = 1f, float celleration = 0.8f, float rotationSpeed = 200f,
        IPlayerAutoMoveCallbackHandler? callbackHandler = null) =>
        TravelPath(sender, Array.ConvertAll(path, static node => new PathNode(node)), speed, celleration, rotationSpeed, callbackHandler);

    public void TravelPath(
        IIdentifiable? sender, PathNode[] path, float speed = 1f, float celleration = 0.8f, float rotationSpeed = 200f,
        IPlayerAutoMoveCallbackHandler? callbackHandler = null)
    {
        var walk = new Path
        {
            sender = sender,
            path = path,
            speed = speed,
            celleration = celleration,
            rotationSpeed = rotationSpeed,
            callbackHandler = callbackHandler,
        };
        if (path.Length == 0) callbackHandler?.AutoMoveFinished(false);
        else if (PlayerManager.InState(PlayerState.AutoWalking)) paths.Enqueue(walk);
        else if (!PlayerManager.CanAutoWalk) callbackHandler?.AutoMoveFinished(false);
        else if (path.Length == 1 && IsReached(path[0])) callbackHandler?.AutoMoveFinished(true);
        else Begin(walk);
    }

    public void TravelToDestination(
        IIdentifiable? sender, Transform destination, float speed = 1f, float celleration = 0.8f, float rotationSpeed = 200f,
        IPlayerAutoMoveCallbackHandler? callbackHandler = null) =>
        TravelPath(sender, [new PathNode(destination)], speed, celleration, rotationSpeed, callbackHandler);

    public void TravelToDestination(
        IIdentifiable? sender, PathNode destination, float speed = 1f, float celleration = 0.8f, float rotationSpeed = 200f,
        IPlayerAutoMoveCallbackHandler? callbackHandler = null) =>
        TravelPath(sender, [destination], speed, celleration, rotationSpeed, callbackHandler);

    /// <summary>Stops the hero, and notifies all callback handlers that he won't arrive.</summary>
    public void CallOff()
    {
        PlayerManager.RemoveState(PlayerState.AutoWalking);
        var handlers = paths.Prepend(currentPath ?? default).Select(static walk => walk.callbackHandler).ToArray();
        ClearPath();
        foreach (var handler in handlers)
            if (Liveness.IsAlive(handler)) handler!.AutoMoveFinished(false);
    }

    /// <summary>Removes all paths without notifying the callback handlers. To cancel a walk, remove the AutoWalking state first.</summary>
    public void ClearPath()
    {
        currentPath = null;
        paths.Clear();
    }

    /// <summary>Ends the current path without notifying its callback handler, and starts the next one.</summary>
    public void EndPath()
    {
        currentPath = paths.TryDequeue(out var next) ? next : null;
        if (currentPath is null) PlayerManager.RemoveState(PlayerState.AutoWalking);
    }

    /// <summary>Ends the hero's path like <see cref="EndPath"/>, unless it was started by the level.</summary>
    public void EndOwnPath()
    {
        if (currentPath is not { sender: not null }) EndPath();
    }

    protected override void OnPhysicsStep()
    {
        if (!PlayerManager.InState(PlayerState.AutoWalking)) return;
        if (currentPath is not { } walk) PlayerManager.RemoveState(PlayerState.AutoWalking);
        else if (!IsReached(walk.Current)) MoveToTarget(walk);
        else if (walk.MoveNext()) currentPath = walk;
        else Finish(walk.callbackHandler);
    }

    private void Begin(Path walk)
    {
        velocity = PlayerManager.CanWalk ? PlayerManager.Forward * (PlayerManager.Movement?.GetSpeed() ?? 0f) : Vector3.Zero;
        currentPath = walk;
        PlayerManager.AddState(PlayerState.AutoWalking);
    }

    /// <summary>Ends the path before notifying its callback handler, so that the handler can start another walk.</summary>
    private void Finish(IPlayerAutoMoveCallbackHandler? handler)
    {
        EndPath();
        if (Liveness.IsAlive(handler)) handler!.AutoMoveFinished(true);
    }

    private void MoveToTarget(in Path walk)
    {
        var position = PlayerManager.Position;
        if ((position - lastCirclePosition).SqrLength > STUCK_CIRCLE_SQUARE_RADIUS)
            (lastCirclePosition, accumulatedCircleOffset) = (position, Vector3.Zero);
        UpdateVelocity(walk, position);
        PlayerManager.Movement?.UpdateByVelocity(velocity);
        if (accumulatedCircleOffset.SqrLength > MAX_ACCUMULATED_SQUARE_DISTANCE_BEFORE_STUCK)
        {
            accumulatedCircleOffset = Vector3.Zero;
            GiveUp(walk);
            return;
        }

        accumulatedCircleOffset += velocity * Time.Delta;
        if (walk.IsLastPoint) ApplyTargetGravity(walk.Current.SkinnedPosition);
    }

    /// <summary>
    /// Ends a walk on which the hero is stuck. If the level has started it, he is placed at the next node, because a cutscene may wait for
    /// him.
    /// </summary>
    private void GiveUp(in Path walk)
    {
        if (walk.sender is not null)
        {
            PlayerManager.Position = walk.Current.SkinnedPosition;
            return;
        }

        EndPath();
    }

    private void UpdateVelocity(in Path walk, Vector3 position)
    {
        var way = walk.Current.SkinnedPosition - position;
        var near = rotationAccumulationMinRadius * rotationAccumulationMinRadius;
        var extra = way.SqrLength < near ? (near - way.SqrLength) / near * rotationAccumulationMax : 0f;
        // Each step changes the direction from the hero to the node by this angle. He must also turn by this angle, because he could
        // otherwise circle a near node for ever.
        var wandering = way.SqrLength > 0f ? Angles.ToDegrees(PlayerManager.AnimatorDeltaPosition.Length / way.Length) : 0f;
        var turn = MathF.Min(walk.rotationSpeed + extra, float.MaxValue) * Time.Delta + wandering;
        velocity = VectorUtility.TurnTowards(velocity, way.x0z().Normalized * walk.speed, turn, walk.celleration * Time.Delta);
    }

    /// <summary>Pulls the hero towards the last node, so that he doesn't narrowly miss it.</summary>
    private static void ApplyTargetGravity(Vector3 target)
    {
        var position = PlayerManager.Position;
        if (VectorUtility.SquareDistanceXZ(target, position) >= 1f) return;
        var away = position - target;
        var aside = Math.Clamp((Vector3.Dot(away.Normalized, PlayerManager.Forward) + 1f) * 0.5f, 0f, 1f);
        var pull = (1f - MathF.Min(away.SqrLength, 1f)) * PlayerManager.AnimatorDeltaPosition.Length * (1f - aside);
        PlayerManager.Position = Vector3.MoveTowards(position, target, pull);
    }

    private static bool IsReached(PathNode node) =>
        VectorUtility.SquareDistanceXZ(PlayerManager.Position, node.SkinnedPosition) <= ReachedDistance * ReachedDistance;

    /// <summary>Saves the actions that the level has requested from the hero: first the walks, then all others.</summary>
    public override void GetState(IWriter writer)
    {
        var saved = paths.Prepend(currentPath ?? default).Where(static walk => walk.sender is not null).Take(byte.MaxValue).ToList();
        var orders = PlayerManager.Orders is { IsEmpty: false } given ? given : null;
        writer.WriteFlags(saved.Count > 0, PlayerManager.InState(PlayerState.AutoWalking), orders is not null);
        if (saved.Count > 0)
        {
            writer.Write(lastCirclePosition);
            writer.Write(accumulatedCircleOffset);
            writer.Write(velocity);
            writer.Write((byte)saved.Count);
            foreach (var walk in saved) walk.Write(writer);
        }

        orders?.GetState(writer);
    }

    public override void SetState(IReader reader)
    {
        ClearPath();
        var (hasPaths, isWalking, hasOrders) = reader.ReadFlags();
        if (hasPaths) ReadPaths(reader, isWalking);
        if (hasOrders) PlayerManager.Orders?.SetState(reader);
        else PlayerManager.Orders?.Forget();
    }

    private void ReadPaths(IReader reader, bool isWalking)
    {
        (lastCirclePosition, accumulatedCircleOffset, velocity) = (reader.ReadVector3(), reader.ReadVector3(), reader.ReadVector3());
        for (int count = reader.ReadByte(); count > 0; count--)
            if (Path.Read(reader) is { IsWalkable: true } walk) paths.Enqueue(walk);
        currentPath = paths.TryDequeue(out var first) ? first : null;
        if (isWalking) PlayerManager.RestoreState(PlayerState.AutoWalking);
    }
}
