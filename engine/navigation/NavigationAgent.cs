using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Plans ways over the walkable mesh and advances along them; its owner moves the object, unless the agent is told to.</summary>
public sealed class NavigationAgent : Component
{
    /// <summary>A corner so near is no longer steered at, though the agent itself still goes up to it.</summary>
    private const float Passed = 0.1f;

    /// <summary>So near to its end a way is over.</summary>
    private const float Arrived = 1e-4f;

    private static readonly PathObstacles circles = new();

    private readonly List<Vector3> corners = [];
    private int nextCorner;
    private Vector3 position;
    private Vector3 destination;
    private Vector3 velocity;
    private bool endsAtDestination;

    /// <summary>Units a second.</summary>
    [field: Serialized]
    public float Speed { get; set; } = 3.5f;

    /// <summary>Degrees a second.</summary>
    [field: Serialized]
    public float TurningSpeed { get; set; } = 120f;

    /// <summary>How fast the agent comes up to its speed, in units a second each second.</summary>
    [field: Serialized]
    public float Acceleration { get; set; } = 8f;

    /// <summary>How far before the destination the agent stands still.</summary>
    [field: Serialized]
    public float StoppingDistance { get; set; }

    [field: Serialized]
    public bool BrakeAtDestination { get; set; } = true;

    [field: Serialized]
    public float Radius { get; set; } = 0.5f;

    /// <summary>Whether the agent moves its object itself.</summary>
    [field: Serialized]
    public bool MovesObject { get; set; } = true;

    /// <summary>Whether the agent turns its object along the way.</summary>
    [field: Serialized]
    public bool TurnsObject { get; set; } = true;

    /// <summary>Where the agent is going; setting it requests a path.</summary>
    public Vector3 Destination
    {
        get => destination;
        set => RequestPath(value);
    }

    /// <summary>Where the agent wants to be next; when set, it goes on from there.</summary>
    public Vector3 NextPosition
    {
        get => life.Running ? position : Transform.Position;
        set
        {
            position = value;
            // Put aside, it may have a border between itself and its way.
            if (HasPath && Navigation.Trace(position, corners[nextCorner], out _)) RequestPath(destination);
        }
    }

    /// <summary>The first corner not yet passed; the destination on the last leg; the own position without a path.</summary>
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

    /// <summary>The present speed along the path; 0 while the game is paused.</summary>
    public Vector3 Velocity => Time.Scale == 0f || !IsWalking ? default : velocity;

    public bool IsOnMesh =>
        IsActiveAndEnabled && Navigation.Mesh is { } mesh && new FloorTrace(mesh, Navigation.AllAreas).Begin(NextPosition);
    public bool HasPath => nextCorner < corners.Count;

    /// <summary>The way still ahead, without the agent's own place; empty without a path.</summary>
    public ReadOnlySpan<Vector3> Corners => CollectionsMarshal.AsSpan(corners)[nextCorner..];

    internal bool IsWalking => HasPath && velocity.SqrLength > 0f;

    /// <summary>Puts object and agent on the mesh near a place and drops the path; false, and nothing
    /// changed, where there is no mesh.</summary>
    public bool Place(Vector3 place)
    {
        if (!TryStandOn(Navigation.Mesh, place, out var ground)) return false;
        Stop();
        position = Transform.Position = ground;
        return true;
    }

    /// <summary>Plans to the nearest point that can be reached; false when disabled, off the mesh
    /// or without mesh near the destination.</summary>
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

    /// <summary>Whether the agent would find ground where it stands, were this the mesh.</summary>
    internal bool HasGroundOn(WalkableMesh mesh) => TryStandOn(mesh, Transform.Position, out _);

    /// <summary>Drops the path.</summary>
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
        // An agent whose owner has taken its speed away keeps its path and goes on later.
        var way = HasPath ? ChooseSpeed(rest, seconds) * seconds : 0f;
        if (way > 0f) Walk(way);
        GoRoundCircles(before, way);
        velocity = HasPath ? (position - before) / seconds : default;
        if (position.Equals(before)) return;
        if (MovesObject) Transform.Position = position;
        if (TurnsObject && HasPath) TurnAlong(velocity, seconds);
        if (HasPath && FlatDistance(position, corners[^1]) <= StoppingDistance + Arrived) Stop();
    }

    // Whatever it planned before counts no longer, and it starts from where its object stands.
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
        // Straight above or below, so that being put back again and again moves nothing.
        ground = trace.Start;
        return true;
    }

    private bool Fail()
    {
        Stop();
        return false;
    }

    /// <summary>The way still to go.</summary>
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

    /// <summary>The speed in this step: faster by the acceleration, and never too fast to stand in time.</summary>
    private float ChooseSpeed(float rest, float seconds)
    {
        var speed = MathF.Min(velocity.Length + Acceleration * seconds, Speed);
        if (BrakeAtDestination) speed = MathF.Min(speed, MathF.Sqrt(2f * Acceleration * rest));
        return MathF.Min(speed, rest / seconds);
    }

    /// <summary>A corner is passed when the one after it can be reached straight away.</summary>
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
            // Pushed aside, it has lost its way.
            if (isBlocked) RequestPath(destination);
            if (isBlocked || way <= 0f || nextCorner == corners.Count - 1) return;
            nextCorner++;
        }
    }

    /// <summary>Brings the next position out of circles, along the mesh; who runs straight at one is led round it.</summary>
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
