using System;

namespace Engine;

/// <summary>Plans ways over the walkable mesh; its owner moves the object along them.</summary>
public sealed class NavigationAgent : Component
{
    /// <summary>Units a second.</summary>
    [field: Serialized]
    public float Speed { get; set; } = 3.5f;

    /// <summary>Degrees a second.</summary>
    [field: Serialized]
    public float TurningSpeed { get; set; } = 120f;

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
    public Vector3 Destination { get; set; }

    /// <summary>Where the agent wants to be next; when set, it goes on from there.</summary>
    public Vector3 NextPosition { get; set; }

    /// <summary>The first corner not yet passed; the destination on the last leg; the own position without a path.</summary>
    public Vector3 SteeringTarget => Transform.Position;

    /// <summary>The present speed along the path.</summary>
    public Vector3 Velocity => default;

    public bool IsOnMesh => false;
    public bool HasPath => false;

    /// <summary>The way still ahead, from the agent to its end; empty without a path.</summary>
    public ReadOnlySpan<Vector3> Corners => default;

    /// <summary>Puts object and agent on the mesh near a place and drops the path; false, and nothing changed, where there is no mesh.</summary>
    public bool Place(Vector3 position) => false;

    /// <summary>Plans to the nearest point that can be reached; false when disabled, off the mesh or without mesh near the destination.</summary>
    public bool RequestPath(Vector3 destination) => false;

    /// <summary>Drops the path.</summary>
    public void Stop()
    {
    }
}
