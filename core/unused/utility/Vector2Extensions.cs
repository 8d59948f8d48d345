/*
 * Rearranges, changes or compares the two components of a vector. Vectors arrive by value, so the
 * caller's own stays as it is and a changed vector has to be taken from the return value.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

public static class Vector2Extensions
{
    public static Vector2 xy(this Vector2 vector) => vector;
    public static Vector2 yx(this Vector2 vector) => new(vector.y, vector.x);
    public static Vector2 AddX(this Vector2 vector, float value) => new(vector.x + value, vector.y);
    public static Vector2 AddY(this Vector2 vector, float value) => new(vector.x, vector.y + value);
    public static Vector2 ReplaceX(this Vector2 vector, float value) => new(value, vector.y);
    public static Vector2 ReplaceY(this Vector2 vector, float value) => new(vector.x, value);
    /// <summary>
    /// Compares signed values, not magnitudes: (-3, 2) gives -3 here and 2 from MaxComponent.
    /// </summary>
    public static float MinComponent(this Vector2 vector) => MathF.Min(vector.x, vector.y);
    public static float MaxComponent(this Vector2 vector) => MathF.Max(vector.x, vector.y);

    /// <summary>Returns a random number between x and y.</summary>
    public static float RandomInbetween(this Vector2 vector) => SharedRandom.Range(vector.x, vector.y);
}
