using Engine;

/// <summary>Turns an object as it rises and sinks.</summary>
public sealed class RotationFromWorldPos : Component
{
    /// <summary>The axis that it turns about. The angle always comes from the height.</summary>
    public Axis worldPosAxis;

    public float rotationMultiplier;

    protected override void OnFrame()
    {
        if (worldPosAxis is Axis.XAxis or Axis.YAxis or Axis.ZAxis)
            Transform.LocalRotation = Quaternion.AngleAxis(Transform.Position.y * rotationMultiplier, worldPosAxis.ToVector());
    }
}
