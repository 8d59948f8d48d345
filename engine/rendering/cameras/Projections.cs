using System;

namespace Engine;

/// <summary>Creates projection matrices, and view matrices for objects. In view space, the object looks along -z.</summary>
internal static class Projections
{
    public static Matrix4x4 ViewToWorld(Vector3 position, Quaternion rotation) =>
        Matrix4x4.Placement(position, rotation, new Vector3(1f, 1f, -1f));

    /// <summary>
    /// Returns the view matrix for an object's interpolated position in the current frame, which may lie between two physics steps.
    /// </summary>
    public static Matrix4x4 DrawnView(Transform eye)
    {
        if (eye.Drawn is null) return ViewToWorld(eye.Position, eye.Rotation).Inverse;
        var drawn = eye.DrawnLocalToWorld;
        return ViewToWorld(drawn.Position,
            Quaternion.LookRotation(drawn.MultiplyVector(Vector3.Forward), drawn.MultiplyVector(Vector3.Up))).Inverse;
    }

    public static Matrix4x4 Orthographic(float halfHeight, float aspect, float near, float far) => new()
    {
        m00 = 1f / (halfHeight * aspect),
        m11 = 1f / halfHeight,
        m22 = -2f / (far - near),
        m23 = -(far + near) / (far - near),
        m33 = 1f,
    };

    public static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        var scale = 1f / MathF.Tan(Angles.ToRadians(fieldOfView) * 0.5f);
        return new Matrix4x4
        {
            m00 = scale / aspect,
            m11 = scale,
            m22 = -(far + near) / (far - near),
            m23 = -2f * far * near / (far - near),
            m32 = -1f,
        };
    }

    /// <summary>Returns a projection for pixels from the bottom left.</summary>
    public static Matrix4x4 Pixels(float width, float height) => new()
    {
        m00 = 2f / width,
        m03 = -1f,
        m11 = 2f / height,
        m13 = -1f,
        m22 = -0.0001f,
        m33 = 1f,
    };
}
