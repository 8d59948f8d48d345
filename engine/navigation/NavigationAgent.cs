using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Plans paths on the navmesh and follows them. The agent or its owner moves the object.</summary>
public sealed class NavigationAgent : Component
{
    /// <summary>
    /// Distance from a corner at which <see cref="SteeringTarget"/> already returns the following corner. The agent itself still walks up
    /// to the first one.
    /// </summary>
    private const float Passed = 0.1f;

    /// <summary>Remaining distance at which a path counts as completed.</summary>
    private const float Arrived = 1e-4f;

    private static readonly PathObstacles circles = new();

    private readonly List<Vector3> corners = [];
    private int nextCorner;
    private Vector3 position;
    private Vector3 destination;
    private Vector3 velocity;
    private bool endsAtDestination;

    /// <summary>Maximum speed in metres per second.</summary>
    [field: Serialized]
    public float Speed { get; set; } = 3.5f;

    /// <summary>Rotation speed in degrees per second.</summary>
    [field: Serialized]
    public float TurningSpeed { get; set; } = 120f;

    /// <summary>Acceleration in metres per second squared.</summary>
    [field: Serialized]
    public float Acceleration { get; set; } = 8f;

    /// <summary>Distance from the destination at which the agent stops.</summary>
    [field: Serialized]
    public float StoppingDistance { get; set; }

    [field: Serialized]
    public bool BrakeAtDestination { get; set; } = true;

    [field: Serialized]
    public float Radius { get; set; } = 0.5f;

    [field: Serialized]
    public bool MovesObject { get; set; } = true;

    /// <summary>Whether the agent rotates its object in the direction of movement.</summary>
    [field: Serialized]
    public bool TurnsObject { get; set; } = true;

    /// <summary>The destination. Setting it plans a new path.</summary>
    public Vector3 Destination
    {
        get => destination;
        set => RequestPath(value);
    }

    /// <summary>
    /// The agent's position for the next update. If this property is set, the agent continues its path from the new position.
    /// </summary>
    public Vector3 NextPosition
    {
        get => life.Running ? position : Transform.Position;
        set
        {
            position = value;
            // A border between the agent and its next corner requires a new path.
            if (HasPath && Navigation.Trace(position, corners[nextCorner], out _)) RequestPath(destination);
        }
    }

    /// <summary>The next corner of the path; on the last section the destination, and without a path the agent's own position.</summary>
    public Vector3 SteeringTarget
    {
        get
        {
            if (!HasPath) return NextPosition;
            PassCorners();
            var corner = nextCorner;
            while (corner < corners.Count - 1 && FlatDistance(position, corners[corner]) < Passed) corner++;
            return corner == corners.Count - 1 && endsAtDestination ? destination : corners[corner];
        }
    }

    /// <summary>The current velocity along the path; zero during a pause.</summary>
    public Vector3 Velocity => Time.Scale == 0f || !IsWalking ? default : velocity;

    public bool IsOnMesh =>
        IsActiveAndEnabled && Navigation.Mesh is { } mesh && new FloorTrace(mesh, Navigation.AllAreas).Begin(NextPosition);
    public bool HasPath => nextCorner < corners.Count;

    /// <summary>The remaining corners, without the agent's position. Empty without a path.</summary>
    public ReadOnlySpan<Vector3> Corners => CollectionsMarshal.AsSpan(corners)[nextCorner..];

    internal bool IsWalking => HasPath && velocity.SqrLength > 0f;

    /// <summary>
    /// Moves the object and the agent to the closest point on the navmesh and removes the path. Returns false and changes nothing if there
    /// is no navmesh nearby.
    /// </summary>
    public bool Place(Vector3 place)
    {
        if (!TryStandOn(Navigation.Mesh, place, out var ground)) return false;
        Stop();
        position = Transform.Position = ground;
        return true;
    }

    /// <summary>
    /// Plans a path to the reachable point closest to the target. Returns false if the agent is disabled or not on the navmesh, or if there
    /// is no navmesh near the target.
    /// </summary>
    public bool RequestPath(Vector3 target)
    {
        destination = target;
        if (!IsActiveAndEnabled || Navigation.Mesh is not { } mesh) return Fail();
        var start = new FloorTrace(mesh, Navigation.AllAreas);
        if (!start.Begin(position)) return Fail();
        NavigationAgents.Collect(this, false, circles);
        if (!PathPlanner.Plan(mesh, circles, start.Start, start.Triangle, target, corners, out endsAtDestination)) return Fail();
        nextCorner = 0;
        return true;
    }

    /// <summary>Returns whether the agent's position is on or close to the given navmesh.</summary>
    internal bool HasGroundOn(WalkableMesh mesh) => TryStandOn(mesh, Transform.Position, out _);

    /// <summary>Removes the path and stops the agent.</summary>
    public void Stop()
    {
        corners.Clear();
        nextCorner = 0;
        velocity = default;
    }

    internal void Advance(float seconds)
    {
        var before = position;
        var rest = MeasureRest();
        if (rest <= Arrived) Stop();
        // If the speed is set to 0, the agent keeps its path and can continue later.
        var way = HasPath ? ChooseSpeed(rest, seconds) * seconds : 0f;
        if (way > 0f) Walk(way);
        GoRoundCircles(before, way);
        velocity = HasPath ? (position - before) / seconds : default;
        if (position.Equals(before)) return;
        if (MovesObject) Transform.Position = position;
        if (TurnsObject && HasPath) TurnAlong(velocity, seconds);
        if (HasPath && FlatDistance(position, corners[^1]) <= StoppingDistance + Arrived) Stop();
    }

    // The agent starts at its object's position, without a path.
    protected internal override void OnEnabled()
    {
        position = TryStandOn(Navigation.Mesh, Transform.Position, out var ground) ? ground : Transform.Position;
        NavigationAgents.Add(this);
    }

    protected internal override void OnDisabled()
    {
        Stop();
        NavigationAgents.Remove(this);
    }

    private static float FlatDistance(Vector3 a, Vector3 b) => new Vector2(a.x - b.x, a.z - b.z).Length;

    private static bool TryStandOn(WalkableMesh? mesh, Vector3 place, out Vector3 ground)
    {
        ground = default;
        if (mesh is null) return false;
        var trace = new FloorTrace(mesh, Navigation.AllAreas);
        if (!trace.Begin(place)) return mesh.FindNearest(place, PathPlanner.Reach, Navigation.AllAreas, out _, out ground);
        // Only the height is adjusted, so that repeated calls don't move the agent sideways.
        ground = trace.Start;
        return true;
    }

    private bool Fail()
    {
        Stop();
        return false;
    }

    /// <summary>Returns the remaining distance to the stopping point.</summary>
    private float MeasureRest()
    {
        PassCorners();
        var rest = -StoppingDistance;
        var from = position;
        foreach (var corner in Corners)
        {
            rest += FlatDistance(from, corner);
            from = corner;
        }

        return rest;
    }

    /// <summary>
    /// Returns the speed for this step: limited by the acceleration and, if the agent brakes at its destination, low enough to stop there.
    /// </summary>
    private float ChooseSpeed(float rest, float seconds)
    {
        var speed = MathF.Min(velocity.Length + Acceleration * seconds, Speed);
        if (BrakeAtDestination) speed = MathF.Min(speed, MathF.Sqrt(2f * Acceleration * rest));
        return MathF.Min(speed, rest / seconds);
    }

    /// <summary>Skips corners while the one after them can be reached in a straight line.</summary>
    private void PassCorners()
    {
        if (nextCorner >= corners.Count - 1) return;
        NavigationAgents.Collect(this, false, circles);
        while (nextCorner < corners.Count - 1 && IsStraightTo(corners[nextCorner + 1])) nextCorner++;
    }

    private bool IsStraightTo(Vector3 corner) => !circles.Touches(position, corner) && !Navigation.Trace(position, corner, out _);

    private void Walk(float way)
    {
        while (true)
        {
            var corner = corners[nextCorner];
            var distance = FlatDistance(position, corner);
            var isBlocked = Navigation.Trace(position, distance <= way
                ? corner : position + (corner - position) * (way / distance), out var hit);
            position = hit.Position;
            way -= distance;
            // The agent was pushed off its path.
            if (isBlocked) RequestPath(destination);
            if (isBlocked || way <= 0f || nextCorner == corners.Count - 1) return;
            nextCorner++;
        }
    }

    /// <summary>
    /// Moves the agent out of the circles that other agents and obstacles occupy, without leaving the navmesh. If the agent runs straight
    /// into a circle, it is moved along the circle's edge.
    /// </summary>
    private void GoRoundCircles(Vector3 before, float way)
    {
        NavigationAgents.Collect(this, HasPath, circles);
        if (!circles.FindAround(position, out var middle, out var radius)) return;
        var outwards = new Vector3(position.x - middle.x, 0f, position.z - middle.z).Normalized;
        if (outwards.SqrLength == 0f) outwards = Vector3.Right;
        var rim = middle + outwards * radius;
        if (way > 0f && FlatDistance(before, rim) < way * 0.5f)
        {
            var ahead = corners.Count > 0 ? corners[Math.Min(nextCorner, corners.Count - 1)] - middle : outwards;
            var side = Vector3.Cross(outwards, ahead).y < 0f ? -1f : 1f;
            rim = middle + Quaternion.AngleAxis(side * Angles.ToDegrees(way / radius), Vector3.Up) * outwards * radius;
        }

        Navigation.Trace(position, rim, out var hit);
        position = hit.Position;
    }

    private void TurnAlong(Vector3 way, float seconds)
    {
        way.y = 0f;
        if (way.SqrLength > 1e-6f)
            Transform.Rotation = Quaternion.RotateTowards(Transform.Rotation, Quaternion.LookRotation(way), TurningSpeed * seconds);
    }
}
