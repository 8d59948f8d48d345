/*
 * Builds circles, cylinders, marks and arrows out of single white lines. The circle is the common
 * base: its corners come from PointOnCircle, and the cylinder and the position mark reuse it. Each
 * line goes through one private method, so colour and drawing are decided in one place.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Draws debug shapes from lines that only developers see.</summary>
public static class GizmosUtility
{
    /// <summary>
    /// Uses 16 sides per unit of radius: a radius of 2 gives 32 sides, while 0.1 rounds to 2, which
    /// the overload raises to 3.
    /// </summary>
    public static void DrawCircle(Vector3 center, float radius, Quaternion rotation) =>
        DrawCircle(center, radius, rotation, (int)MathF.Round(radius * 16f));

    /// <summary>Draws a regular polygon with at least three sides.</summary>
    public static void DrawCircle(Vector3 center, float radius, Quaternion rotation, int points)
    {
        points = Math.Max(points, 3);
        // Each step joins a corner to the previous one. The last index equals the number of points
        // and wraps to corner 0, which closes the shape.
        for (var i = 1; i <= points; i++)
            Line(center + PointOnCircle(i, points, radius, rotation), center + PointOnCircle(i - 1, points, radius, rotation));
    }

    public static void DrawCylinder(Vector3 bottom, float radius, Quaternion rotation, int points, float height)
    {
        points = Math.Max(points, 3);
        // Rotating the height vector along with the circles keeps the sides perpendicular to both
        // ends.
        var axis = rotation * (Vector3Utility.up * height);
        for (var i = 1; i <= points; i++)
        {
            var start = bottom + PointOnCircle(i, points, radius, rotation);
            Line(start, start + axis);
        }

        DrawCircle(bottom, radius, rotation, points);
        DrawCircle(bottom + axis, radius, rotation, points);
    }

    public static void DrawPositionMark(Vector3 position, float radius = 0.2f)
    {
        Line(position + Vector3Utility.forward * radius, position - Vector3Utility.forward * radius);
        Line(position + Vector3Utility.right * radius, position - Vector3Utility.right * radius);
        DrawCircle(position, radius, QuaternionUtility.identity, 8);
    }

    public static void DrawArrow(Vector3 pos, Vector3 direction, float arrowHeadLength, float arrowHeadAngle)
    {
        var tip = pos + direction;
        var look = Quaternion.LookRotation(direction);
        Line(pos, tip);
        // Turning about 180 degrees away from the direction makes the head point backwards from
        // the tip. An angle of 20 gives strokes at 200 and 160 degrees.
        Line(tip, tip + look * Quaternion.Euler(0f, 180f + arrowHeadAngle, 0f) * Vector3Utility.forward * arrowHeadLength);
        Line(tip, tip + look * Quaternion.Euler(0f, 180f - arrowHeadAngle, 0f) * Vector3Utility.forward * arrowHeadLength);
    }

    /// <summary>Does nothing, because only an editor draws cones.</summary>
    public static void DrawCone(Transform transform, float angle, float radius, Color color, bool reverse)
    {
    }

    /// <summary>
    /// Corners start at the forward direction and turn about the up axis before the rotation is
    /// applied. With 4 points, index 1 lies at 90 degrees, and index 4 equals index 0.
    /// </summary>
    private static Vector3 PointOnCircle(int index, int points, float radius, Quaternion rotation) =>
        rotation * (Quaternion.Euler(0f, 360f * (index % points) / points, 0f) * Vector3Utility.forward * radius);

    private static void Line(Vector3 start, Vector3 end) => DebugLines.Draw(start, end, Color.White);
}
