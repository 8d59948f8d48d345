using Engine;

namespace Vimbrel.Content;

/// <summary>Rotates an object continuously around an axis, for example the sails of a mill.</summary>
public sealed class Turning : Component
{
    public float degreesPerSecond = 30f;
    public Vector3 axis = Vector3.Forward;

    protected override void OnFrame() => Transform.LocalRotation *= Quaternion.AngleAxis(degreesPerSecond * Time.Delta, axis);
}
