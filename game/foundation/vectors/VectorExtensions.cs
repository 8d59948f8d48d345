using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Methods that reorder the components of vectors, and other small operations. The common ones are in the core's
/// <see cref="Vector3Extensions"/>.
/// </summary>
public static class VectorExtensions
{
    public static Vector2 yx(this Vector3 vector) => new(vector.y, vector.x);
    public static Vector2 zx(this Vector3 vector) => new(vector.z, vector.x);
    public static Vector2 zy(this Vector3 vector) => new(vector.z, vector.y);
    public static Vector3 xyz(this Vector3 vector) => vector;
    public static Vector3 xzy(this Vector3 vector) => new(vector.x, vector.z, vector.y);
    public static Vector3 yxz(this Vector3 vector) => new(vector.y, vector.x, vector.z);
    public static Vector3 yzx(this Vector3 vector) => new(vector.y, vector.z, vector.x);
    public static Vector3 zxy(this Vector3 vector) => new(vector.z, vector.x, vector.y);
    public static Vector3 zyx(this Vector3 vector) => new(vector.z, vector.y, vector.x);

    /// <summary>Returns the reciprocal of each component. A component of 0 becomes infinite.</summary>
    public static Vector3 Inverse(this Vector3 vector) => new(1f / vector.x, 1f / vector.y, 1f / vector.z);

    public static Vector3 InverseScale(this Vector3 vector, Vector3 scale) => Vector3.Scale(vector, scale.Inverse());
    public static float Largest(this Vector3 vector) => vector.MaxComponent();

    /// <summary>Rotates the vector counter-clockwise.</summary>
    public static Vector2 Rotate(this Vector2 vector, float degrees)
    {
        var (sine, cosine) = MathF.SinCos(Angles.ToRadians(degrees));
        return new Vector2(vector.x * cosine - vector.y * sine, vector.x * sine + vector.y * cosine);
    }
}
