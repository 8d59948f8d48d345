/*
 * Extracts the first two, last two or first three components of a Vector4 as a smaller vector.
 */
using Engine;

namespace QuenbyCore.Utility;

public static class Vector4Extensions
{
    public static Vector2 xy(this Vector4 vector) => new(vector.x, vector.y);
    public static Vector2 zw(this Vector4 vector) => new(vector.z, vector.w);
    public static Vector3 xyz(this Vector4 vector) => new(vector.x, vector.y, vector.z);
}
