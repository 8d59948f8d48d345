using System;
using System.Runtime.CompilerServices;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// A convex shape relative to its own centre, with axes in world space: up to three half axes or the corners of a triangle, enlarged by a
/// radius on all sides.
/// </summary>
internal readonly struct Solid : ISupportMappable
{
    /// <summary>
    /// Depth up to which a ray that starts inside the surface still counts as starting outside, because hit points are rounded.
    /// </summary>
    private const float Grace = 2e-4f;

    /// <summary>Distance up to which two shapes count as touching.</summary>
    private const double Contact = 1e-5;

    /// <summary>
    /// Maximum slope at which a movement towards a surface counts as parallel to the surface: one millimetre per hundred metres.
    /// </summary>
    private const float Along = 1e-5f;

    /// <summary>
    /// Maximum number of iterations of a sweep. A shape that only grazes another one approaches it in ever smaller steps.
    /// </summary>
    private const int MostSteps = 64;

    private readonly Kind kind;
    private readonly Vector3 a;
    private readonly Vector3 b;
    private readonly Vector3 c;
    private readonly float radius;

    private Solid(Kind kind, Vector3 a, Vector3 b, Vector3 c, float radius)
    {
        this.kind = kind;
        this.a = a;
        this.b = b;
        this.c = c;
        this.radius = radius;
    }

    private enum Kind
    {
        Sphere,
        Capsule,
        Box,
        Triangle,
    }

    public static Solid Sphere(float radius) => new(Kind.Sphere, default, default, default, radius);

    /// <summary>Creates a capsule. <paramref name="half"/> is the vector from its centre to the centre of one round end.</summary>
    public static Solid Capsule(Vector3 half, float radius) => new(Kind.Capsule, half, default, default, radius);

    public static Solid Box(Vector3 extents, Quaternion rotation) =>
        new(Kind.Box, rotation * new Vector3(extents.x, 0f), rotation * new Vector3(0f, extents.y),
            rotation * new Vector3(0f, 0f, extents.z), 0f);

    public static Solid Triangle(Vector3 a, Vector3 b, Vector3 c) => new(Kind.Triangle, a, b, c, 0f);

    /// <summary>Half the size of the smallest axis-aligned box that contains the shape and has the same centre.</summary>
    public Vector3 Extents => kind == Kind.Triangle
        ? Vector3.Max(Abs(a), Vector3.Max(Abs(b), Abs(c)))
        : Abs(a) + Abs(b) + Abs(c) + new Vector3(radius, radius, radius);

    /// <summary>Whether the shape has no volume, so that nothing can hit it.</summary>
    public bool IsEmpty => kind switch
    {
        Kind.Box => a.SqrLength == 0f || b.SqrLength == 0f || c.SqrLength == 0f,
        Kind.Triangle => false,
        _ => !(radius > 0f),
    };

    public void SupportMap(in JVector direction, out JVector result)
    {
        var towards = FromJitter(direction);
        var point = Support(towards).ToVector3();
        var length = towards.Length;
        if (length > 1e-12f) point += towards * (radius / length);
        result = ToJitter(point);
    }

    public void GetCenter(out JVector point) => point = kind == Kind.Triangle ? ToJitter((a + b + c) * (1f / 3f)) : default;

    /// <summary>Finds the point at which a ray enters the shape. Returns false if the ray misses the shape or starts inside it.</summary>
    public bool RayCast(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        // Calculated from the point of the ray nearest to the shape's centre, not from the ray's origin. This avoids large, inaccurate
        // numbers if the origin is far away.
        var shift = -Vector3.Dot(origin, direction);
        var near = origin + direction * shift;
        var hit = kind switch
        {
            Kind.Sphere => RayEntry.Ball(near, direction, radius, out distance, out normal),
            Kind.Capsule => RayEntry.Capsule(near, direction, a, radius, out distance, out normal),
            _ => RayEntry.Box(near, direction, a, b, c, out distance, out normal),
        };
        distance += shift;
        if (!hit || distance > limit) return false;
        if (distance >= 0f) return true;
        if (distance * Vector3.Dot(direction, normal) > Grace) return false;
        distance = 0f;
        return true;
    }

    /// <summary>
    /// Moves another shape towards this one and returns how they meet, with the point and the normal on this shape. If the shapes already
    /// overlap, returns <see cref="Meeting.AtStart"/>. With <paramref name="pressing"/>, an overlap only blocks movements that lead deeper
    /// into this shape.
    /// </summary>
    public Meeting Sweep(in Solid other, Vector3 from, Vector3 direction, float limit, bool pressing, out float distance, out Vector3 point,
        out Vector3 normal)
    {
        distance = 0f;
        point = normal = default;
        double skin = radius + other.radius, travelled = 0.0;
        Double3 start = from, way = direction;
        var closest = new Closest();
        for (var step = 0; step < MostSteps; step++)
        {
            var gap = closest.Find(this, other, start + way * travelled) - skin;
            if (gap <= 0.0 && step == 0)
            {
                if (!pressing) return Meeting.AtStart;
                Depth(other, from, out point, out normal);
                return Vector3.Dot(direction, normal) < -Along ? Meeting.Ahead : Meeting.None;
            }

            // If the shapes touch even without their radii, the vector between them has no direction. The normal of the previous iteration
            // is then kept.
            if (gap + skin > 0.0)
            {
                var away = closest.Way * (-1.0 / (gap + skin));
                normal = away.ToVector3();
                point = (closest.OnFirst + away * radius).ToVector3();
            }

            var closing = -Double3.Dot(way, normal);
            if (closing <= Along) return Meeting.None;
            if (gap <= Contact)
            {
                distance = (float)travelled;
                return Meeting.Ahead;
            }

            // Two convex shapes never approach each other faster than at the current position. Moving slightly less than the calculated
            // distance therefore can't make them overlap.
            travelled += (gap - Contact * 0.5) / closing;
            if (travelled > limit) return Meeting.None;
        }

        return Meeting.None;
    }

    public bool Overlaps(in Solid other, Vector3 position) => new Closest().Find(this, other, position) <= radius + other.radius;

    /// <summary>
    /// Returns how deep the other shape is inside this one, or a negative value if they are apart. The point is on this shape, and the
    /// normal points away from it.
    /// </summary>
    public float Depth(in Solid other, Vector3 position, out Vector3 point, out Vector3 normal)
    {
        var closest = new Closest();
        var distance = closest.Find(this, other, position);
        if (distance > Contact)
        {
            var away = closest.Way * (-1.0 / distance);
            normal = away.ToVector3();
            point = (closest.OnFirst + away * radius).ToVector3();
            return (float)(radius + other.radius - distance);
        }

        if (kind == Kind.Triangle)
        {
            // A triangle has no inside, so a shape that overlaps it is always pushed out to the triangle's front.
            point = closest.OnFirst.ToVector3();
            normal = Vector3.Cross(b - a, c - a);
            normal /= normal.Length;
            return radius + other.radius;
        }

        // The shapes overlap so deeply that they would do so even without their radii. Only the physics library can calculate this depth.
        var found = NarrowPhase.Collision(this, other, JQuaternion.Identity, ToJitter(position), out var onThis, out _, out var outwards,
            out var depth);
        point = FromJitter(onThis);
        normal = found ? FromJitter(outwards) : Vector3.Up;
        return found ? MathF.Max(depth, 0f) : 0f;
    }

    public Solid Turned(Quaternion rotation) => new(kind, rotation * a, rotation * b, rotation * c, radius);

    /// <summary>Whether two shapes are equal except for rounding errors.</summary>
    public bool IsLike(in Solid other) =>
        kind == other.kind && MathF.Abs(radius - other.radius) < 1e-3f
        && Vector3.Distance(a, other.a) < 1e-3f && Vector3.Distance(b, other.b) < 1e-3f && Vector3.Distance(c, other.c) < 1e-3f;

    /// <summary>Returns half of a capsule's axis as a vector, and the capsule's radius.</summary>
    public void GetRound(out Vector3 half, out float skin)
    {
        half = a;
        skin = radius;
    }

    /// <summary>Returns the corner that is farthest in a direction, ignoring the shape's radius.</summary>
    public Double3 Support(in Double3 direction)
    {
        switch (kind)
        {
            case Kind.Sphere:
                return default;
            case Kind.Capsule:
                return Towards(a, direction);
            case Kind.Box:
                return Towards(a, direction) + Towards(b, direction) + Towards(c, direction);
            default:
                Double3 first = a, second = b, third = c;
                double da = Double3.Dot(direction, first), db = Double3.Dot(direction, second), dc = Double3.Dot(direction, third);
                return da >= db ? da >= dc ? first : third : db >= dc ? second : third;
        }
    }

    internal static JVector ToJitter(Vector3 vector) => Unsafe.BitCast<Vector3, JVector>(vector);
    internal static Vector3 FromJitter(JVector vector) => Unsafe.BitCast<JVector, Vector3>(vector);

    private static Vector3 Abs(Vector3 vector) => new(MathF.Abs(vector.x), MathF.Abs(vector.y), MathF.Abs(vector.z));
    private static Double3 Towards(Double3 half, in Double3 direction) => Double3.Dot(half, direction) >= 0.0 ? half : -half;
}
