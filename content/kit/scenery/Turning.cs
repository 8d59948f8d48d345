using Engine;

namespace Vimbrel.Content;

/// <summary>Turns a thing about an axis of its own, as wind turns sails.</summary>
public sealed class Turning : Component
{
    public float degreesPerSecond = 30f;
    public Vector3 axis = Vector3.Forward;

    protected override void OnFrame() => Transform.LocalRotation *= Quaternion.AngleAxis(degreesPerSecond * Time.Delta, axis);
}
