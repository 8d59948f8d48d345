using Engine;

namespace QuenbyCore.Utility;

public static class AxisExtensions
{
    /// <summary>Returns the unit vector of the axis, or zero for an undefined value.</summary>
    public static Vector3 GetVector(this Axis axis) => axis switch
    {
        Axis.LocalXAxis or Axis.WorldXAxis => Vector3.Right,
        Axis.LocalYAxis or Axis.WorldYAxis => Vector3.Up,
        Axis.LocalZAxis or Axis.WorldZAxis => Vector3.Forward,
        _ => Vector3.Zero,
    };

    public static bool IsSelfSpace(this Axis axis) => axis is >= Axis.LocalXAxis and <= Axis.LocalZAxis;
    public static bool IsWorldSpace(this Axis axis) => axis is >= Axis.WorldXAxis and <= Axis.WorldZAxis;

    /// <summary>Returns the space of the axis, or -1 for an undefined value.</summary>
    public static Space GetSpace(this Axis axis) => axis.IsSelfSpace() ? Space.Self : axis.IsWorldSpace() ? Space.World : (Space)(-1);
}
