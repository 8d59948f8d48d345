using Engine;

namespace QuenbyCore.Utility;

/// <summary>Converts rotations and rectangles from and to four floats, the form used in save games.</summary>
public static class EngineConvert
{
    public static Quaternion ToQuaternion(Vector4 vector) => new(vector.x, vector.y, vector.z, vector.w);
    public static Vector4 ToVector4(Quaternion quaternion) => new(quaternion.x, quaternion.y, quaternion.z, quaternion.w);
    public static Rect ToRect(Vector4 vector) => new(vector.x, vector.y, vector.z, vector.w);
    public static Vector4 ToVector4(Rect rect) => new(rect.x, rect.y, rect.width, rect.height);
}
