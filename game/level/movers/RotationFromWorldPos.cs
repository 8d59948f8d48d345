using Engine;

/// <summary>Rotates an object according to its height.</summary>
public sealed class RotationFromWorldPos : Component
{
    /// <summary>
    /// The axis around which the object rotates. The angle depends on the object's height in the world, whichever axis is selected.
    /// </summary>
    public Axis worldPosAxis;

    public float rotationMultiplier;

    protected override void OnFrame()
    {
        if (worldPosAxis is Axis.XAxis or Axis.YAxis or Axis.ZAxis)
            Transform.LocalRotation = Quaternion.AngleAxis(Transform.Position.y * rotationMultiplier, worldPosAxis.ToVector());
    }
}
