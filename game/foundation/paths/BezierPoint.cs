using Engine;

/// <summary>A point of a <see cref="BezierLine"/> with two control points, which mirror each other.</summary>
public sealed class BezierPoint : Component
{
    [Serialized] private Vector3 localControlPoint = new(0f, 0f, -2f);

    public Vector3 Position => Transform.Position;
    public Vector3 LocalPosition => Transform.LocalPosition;

    /// <summary>World position of the control point for the segment before this point.</summary>
    public Vector3 ControlPoint1
    {
        get => Transform.TransformPoint(localControlPoint);
        set => localControlPoint = Transform.InverseTransformPoint(value);
    }

    /// <summary>World position of the control point for the segment after this point.</summary>
    public Vector3 ControlPoint2
    {
        get => Transform.TransformPoint(-localControlPoint);
        set => localControlPoint = -Transform.InverseTransformPoint(value);
    }

    public Vector3 LocalControlPoint1
    {
        get => localControlPoint;
        set => localControlPoint = value;
    }

    public Vector3 LocalControlPoint2
    {
        get => -localControlPoint;
        set => localControlPoint = -value;
    }
}
