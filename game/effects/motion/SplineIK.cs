using Engine;

/// <summary>Places one bone of a chain on a curve.</summary>
public sealed class SplineIK : Component
{
    public Transform? lookatTarget;
    public Vector3 upDirection = Vector3.Up;
    public BezierLine? splineRig;

    /// <summary>
    /// Position of the bone on the curve, from 0 to 1. With <see cref="lookatCurve"/>, the bone faces a point on the curve that is
    /// <see cref="addedPercentLookat"/> further along.
    /// </summary>
    public float percentPosition;
    public float addedPercentLookat = 0.01f;

    public bool lookatCurve = true;

    /// <summary>Whether this is the last bone. The curve ends there, so the bone is aligned with the part of the curve behind it.</summary>
    public bool endOfChain;

    /// <summary>Rotation in degrees that corrects the orientation of the bone in its mesh.</summary>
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
