using Engine;

internal static class AxisExtensions
{
    public static Vector3 ToVector(this Axis axis) => axis switch
    {
        Axis.XAxis => Vector3.Right,
        Axis.YAxis => Vector3.Up,
        Axis.ZAxis => Vector3.Forward,
        _ => default,
    };
}
