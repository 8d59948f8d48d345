using System;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>A convex part of a collider for the simulation of falling bodies, in the space of its body.</summary>
internal sealed class SolidShape(Collider collider, in Solid solid, Vector3 position) : RigidBodyShape
{
    private readonly Solid solid = solid;

    public Collider Collider { get; } = collider;

    /// <summary>The maximum distance of the shape from the body's centre along each axis.</summary>
    public Vector3 Reach => solid.Extents + new Vector3(MathF.Abs(position.x), MathF.Abs(position.y), MathF.Abs(position.z));

    public bool Matches(in Solid other, Vector3 place) => Vector3.Distance(place, position) < 1e-3f && solid.IsLike(other);

    public override void SupportMap(in JVector direction, out JVector result)
    {
        solid.SupportMap(direction, out var point);
        result = point + Solid.ToJitter(position);
    }

    public override void GetCenter(out JVector point)
    {
        solid.GetCenter(out var center);
        point = center + Solid.ToJitter(position);
    }
}
