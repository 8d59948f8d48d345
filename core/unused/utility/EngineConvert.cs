using Engine;

namespace QuenbyCore.Utility;

/// <summary>Rotations and rectangles as four floats, as saves hold them.</summary>
public static class EngineConvert
{
    public static Quaternion ToQuaternion(Vector4 vector) => new(vector.x, vector.y, vector.z, vector.w);
    public static Vector4 ToVector4(Quaternion quaternion) => new(quaternion.x, quaternion.y, quaternion.z, quaternion.w);
    public static Rect ToRect(Vector4 vector) => new(vector.x, vector.y, vector.z, vector.w);
    public static Vector4 ToVector4(Rect rect) => new(rect.x, rect.y, rect.width, rect.height);
}
