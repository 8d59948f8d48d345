using Engine;

/// <summary>A point of a <see cref="BezierLine"/>, with a handle behind it and its mirror image ahead.</summary>
public sealed class BezierPoint : Component
{
    [Serialized] private Vector3 localControlPoint = new(0f, 0f, -2f);

    public Vector3 Position => Transform.Position;
    public Vector3 LocalPosition => Transform.LocalPosition;

    /// <summary>The handle before the point, in the world.</summary>
    public Vector3 ControlPoint1
    {
        get => Transform.TransformPoint(localControlPoint);
        set => localControlPoint = Transform.InverseTransformPoint(value);
    }

    /// <summary>The handle after the point, in the world.</summary>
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
