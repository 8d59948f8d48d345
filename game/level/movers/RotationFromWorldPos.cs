using Engine;

/// <summary>Rotates an object according to its height.</summary>
public sealed class RotationFromWorldPos : Component
{
    /// <summary>The axis of the rotation. The angle always depends on the height.</summary>
    public Axis worldPosAxis;

    public float rotationMultiplier;

    protected override void OnFrame()
    {
        if (worldPosAxis is Axis.XAxis or Axis.YAxis or Axis.ZAxis)
            Transform.LocalRotation = Quaternion.AngleAxis(Transform.Position.y * rotationMultiplier, worldPosAxis.ToVector());
    }
}
