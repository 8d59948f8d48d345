using Engine;

/// <summary>One bone of a chain that lies along a curve.</summary>
public sealed class SplineIK : Component
{
    public Transform? lookatTarget;
    public Vector3 upDirection = Vector3.Up;
    public BezierLine? splineRig;

    /// <summary>Its place on the curve, and how far ahead it looks.</summary>
    public float percentPosition;
    public float addedPercentLookat = 0.01f;

    public bool lookatCurve = true;

    /// <summary>The last bone has nothing ahead, so it looks away from what lies behind it.</summary>
    public bool endOfChain;

    /// <summary>How the bone lies in its mesh.</summary>
    public Vector3 rotationFix = new(-90f, 90f, 0f);

    protected override void OnFrame()
    {
        if (!splineRig.Exists()) return;
        var position = Transform.Position = splineRig.GetPosition(percentPosition);
        Vector3 target;
        if (lookatCurve) target = splineRig.GetPosition(percentPosition + (endOfChain ? -addedPercentLookat : addedPercentLookat));
        else if (lookatTarget.Exists()) target = lookatTarget.Position;
        else return;
        var way = endOfChain ? position - target : target - position;
        if (way != Vector3.Zero) Transform.Rotation = Quaternion.LookRotation(way, upDirection) * Quaternion.Euler(rotationFix);
    }
}
