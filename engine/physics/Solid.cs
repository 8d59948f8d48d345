using System;
using System.Runtime.CompilerServices;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// A convex shape in the world's directions, around its own centre: up to three half axes, or a triangle's corners, and a radius around
/// them. </summary>
internal readonly struct Solid : ISupportMappable
{
    /// <summary>A start so little inside a surface still counts as outside; hit points are rounded.</summary>
    private const float Grace = 2e-4f;

    /// <summary>Shapes so close to each other touch.</summary>
    private const double Contact = 1e-5;

    /// <summary>A way that sinks no more than this into a surface goes along it: a millimetre in a hundred metres.</summary>
    private const float Along = 1e-5f;

    /// <summary>A shape that just brushes past comes nearer in ever smaller steps.</summary>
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

    /// <summary>A capsule from its centre to the centre of one round end.</summary>
    public static Solid Capsule(Vector3 half, float radius) => new(Kind.Capsule, half, default, default, radius);

    public static Solid Box(Vector3 extents, Quaternion rotation) =>
        new(Kind.Box, rotation * new Vector3(extents.x, 0f), rotation * new Vector3(0f, extents.y),
            rotation * new Vector3(0f, 0f, extents.z), 0f);

    public static Solid Triangle(Vector3 a, Vector3 b, Vector3 c) => new(Kind.Triangle, a, b, c, 0f);

    /// <summary>Half the size of the smallest box along the world's axes, around the centre, that holds the shape.</summary>
    public Vector3 Extents => kind == Kind.Triangle
        ? Vector3.Max(Abs(a), Vector3.Max(Abs(b), Abs(c)))
        : Abs(a) + Abs(b) + Abs(c) + new Vector3(radius, radius, radius);

    /// <summary>Whether the shape has no inside, so that nothing can ever find it.</summary>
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

    /// <summary>Where a ray enters the shape; false when it misses it or starts inside.</summary>
    public bool RayCast(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        // Counting from the point nearest to the centre keeps the numbers small however far away the ray begins.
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
    /// How the other shape, which moves, meets this one; the point and the normal lie on this one.
    /// What overlaps from the start is told as that, or, when pressing, stops at once a way that leads deeper and no other.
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

            // Without any way between them the directions of the last step still hold.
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

            // Between convex shapes the gap never shrinks faster than now, so going just short of it can not go too far.
            travelled += (gap - Contact * 0.5) / closing;
            if (travelled > limit) return Meeting.None;
        }

        return Meeting.None;
    }

    public bool Overlaps(in Solid other, Vector3 position) => new Closest().Find(this, other, position) <= radius + other.radius;

    /// <summary>How deep the other shape stands in this one, negative when they are apart; the point lies on this one,
    /// the normal points out of it.</summary>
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
            // A surface has no inside: whatever stands in it comes out at its front.
            point = closest.OnFirst.ToVector3();
            normal = Vector3.Cross(b - a, c - a);
            normal /= normal.Length;
            return radius + other.radius;
        }

        // The bodies themselves overlap, not only their round skins.
        var found = NarrowPhase.Collision(this, other, JQuaternion.Identity, ToJitter(position), out var onThis, out _, out var outwards,
            out var depth);
        point = FromJitter(onThis);
        normal = found ? FromJitter(outwards) : Vector3.Up;
        return found ? MathF.Max(depth, 0f) : 0f;
    }

    public Solid Turned(Quaternion rotation) => new(kind, rotation * a, rotation * b, rotation * c, radius);

    /// <summary>Whether two shapes are the same but for rounding.</summary>
    public bool IsLike(in Solid other) =>
        kind == other.kind && MathF.Abs(radius - other.radius) < 1e-3f
        && Vector3.Distance(a, other.a) < 1e-3f && Vector3.Distance(b, other.b) < 1e-3f && Vector3.Distance(c, other.c) < 1e-3f;

    /// <summary>The half axis and radius of a capsule.</summary>
    public void GetRound(out Vector3 half, out float skin)
    {
        half = a;
        skin = radius;
    }

    /// <summary>The corner of the body inside the round skin that lies farthest in a direction.</summary>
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
