using System;
using Engine;

/// <summary>Draws the outlines of shapes in the level, for developers. In a shape's own coordinates, y points up and z forwards.</summary>
public static class DebugUtility
{
    private const float PointsPerUnit = 32f;

    public static void DrawMark(Vector3 center, Color color, float duration) =>
        DrawMark(center, 0.5f, Quaternion.Identity, color, duration);

    public static void DrawMark(Vector3 center, float radius, Quaternion rotation, Color color, float duration)
    {
        DrawPlus(center, radius, rotation, color, duration);
        DrawCircle(center, radius, rotation, color, duration);
    }

    public static void DrawPlus(Vector3 center, float radius, Quaternion rotation, Color color, float duration)
    {
        DebugLines.Draw(center + rotation * new Vector3(0f, 0f, -radius), center + rotation * new Vector3(0f, 0f, radius), color, duration);
        DebugLines.Draw(center + rotation * new Vector3(-radius, 0f), center + rotation * new Vector3(radius, 0f), color, duration);
    }

    public static void DrawCircle(Vector3 center, float radius, Quaternion orientation, Color color, float duration) =>
        DrawCircle(center, radius, orientation, PointCount(radius), color, duration);

    public static void DrawCircle(Vector3 center, float radius, Quaternion orientation, int points, Color color, float duration)
    {
        points = Math.Max(points, 3);
        DrawTurn(center, radius, orientation, 0f, 360f / points, points, color, duration);
    }

    public static void DrawSphere(Vector3 center, float radius, Quaternion orientation, Color color, float duration) =>
        DrawSphere(center, radius, orientation, PointCount(radius), color, duration);

    public static void DrawSphere(Vector3 center, float radius, Quaternion orientation, int points, Color color, float duration)
    {
        DrawCircle(center, radius, orientation, points, color, duration);
        DrawCircle(center, radius, orientation * Quaternion.Euler(0f, 0f, 90f), points, color, duration);
        DrawCircle(center, radius, orientation * Quaternion.Euler(90f, 0f, 0f), points, color, duration);
    }

    public static void DrawCapsule(Vector3 center, float radius, float height, Quaternion orientation, Color color, float duration) =>
        DrawCapsule(center, radius, height, orientation, PointCount(radius), color, duration);

    public static void DrawCapsule(Vector3 center, float radius, float height, Quaternion orientation, int points, Color color,
        float duration)
    {
        radius = MathF.Max(radius, 0f);
        var up = orientation * new Vector3(0f, MathF.Max(height / 2f - radius, 0f));
        DrawCap(center + up, radius, orientation, points, color, duration);
        DrawCap(center - up, radius, orientation * Quaternion.Euler(180f, 0f, 0f), points, color, duration);
        for (var side = 0; side < 4; side++)
        {
            var foot = center + orientation * PointAt(radius, side * 90f);
            DebugLines.Draw(foot + up, foot - up, color, duration);
        }
    }

    /// <summary>Draws a hemisphere with its base circle.</summary>
    public static void DrawCap(Vector3 center, float radius, Quaternion orientation, int points, Color color, float duration)
    {
        DrawCircle(center, radius, orientation, points, color, duration);
        var upright = Quaternion.Euler(-90f, 0f, 0f);
        var half = (points + 1) / 2;
        DrawArc(center, radius, orientation * upright, 180f, half, false, color, duration);
        DrawArc(center, radius, orientation * Quaternion.Euler(0f, 90f, 0f) * upright, 180f, half, false, color, duration);
    }

    /// <summary>Draws an arc over the given angle in degrees. The middle of the arc points forwards.</summary>
    public static void DrawArc(Vector3 center, float radius, Quaternion orientation, float angle, int points, bool closed, Color color,
        float duration)
    {
        points = Math.Max(points, 3);
        DrawTurn(center, radius, orientation, -angle / 2f, angle / (points - 1), points - 1, color, duration);
        if (closed)
            DebugLines.Draw(center + orientation * PointAt(radius, -angle / 2f), center + orientation * PointAt(radius, angle / 2f), color,
                duration);
    }

    public static void DrawBox(Vector3 center, Vector3 halfExtents, Quaternion orientation, Color color, float duration)
    {
        var up = orientation * new Vector3(0f, halfExtents.y);
        var floor = new Vector2(halfExtents.x, halfExtents.z);
        DrawSquare(center + up, floor, orientation, color, duration);
        DrawSquare(center - up, floor, orientation, color, duration);
        for (var i = 0; i < 4; i++)
        {
            var corner = center + orientation * ToVector3(GetSignIteration(i, floor));
            DebugLines.Draw(corner + up, corner - up, color, duration);
        }
    }

    public static void DrawSquare(Vector3 center, Vector2 halfExtents, Quaternion orientation, Color color, float duration)
    {
        ReadOnlySpan<Vector2> corners = [new(1f, 1f), new(1f, -1f), new(-1f, -1f), new(-1f, 1f), new(1f, 1f)];
        for (var i = 1; i < corners.Length; i++)
            DebugLines.Draw(GetSquarePoint(center, halfExtents, orientation, corners[i - 1]),
                GetSquarePoint(center, halfExtents, orientation, corners[i]), color, duration);
    }

    public static Vector3 GetSquarePoint(Vector3 center, Vector2 halfExtents, Quaternion orientation, Vector2 extentsScale) =>
        center + orientation * ToVector3(Vector2.Scale(halfExtents, extentsScale));

    /// <summary>Returns the value with one of the four combinations of signs, selected by a number from 0 to 3.</summary>
    public static Vector2 GetSignIteration(int iteration, Vector2 value) =>
        new(iteration % 2 == 0 ? value.x : -value.x, iteration < 2 ? value.y : -value.y);

    public static Vector3 ToVector3(Vector2 vector) => new(vector.x, 0f, vector.y);

    private static void DrawTurn(Vector3 center, float radius, Quaternion orientation, float from, float step, int steps, Color color,
        float duration)
    {
        var last = center + orientation * PointAt(radius, from);
        // Outlines are also requested during normal play, even for very large shapes, so points are calculated only while there is room for
        // more lines.
        for (var i = 1; i <= steps && DebugLines.HasRoom; i++)
        {
            var next = center + orientation * PointAt(radius, from + step * i);
            DebugLines.Draw(next, last, color, duration);
            last = next;
        }
    }

    private static Vector3 PointAt(float radius, float degrees)
    {
        var (sine, cosine) = MathF.SinCos(Angles.ToRadians(degrees));
        return new Vector3(radius * sine, 0f, radius * cosine);
    }

    private static int PointCount(float radius) => Math.Max(8, (int)MathF.Ceiling(MathF.Tau * radius * PointsPerUnit));
}
