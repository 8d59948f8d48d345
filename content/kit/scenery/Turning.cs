using Engine;

namespace Vimbrel.Content;

/// <summary>Turns a thing about its forward axis, as wind turns sails.</summary>
public sealed class Turning : Component
{
    public float degreesPerSecond = 30f;

    protected override void OnFrame() => Transform.LocalRotation *= Quaternion.AngleAxis(degreesPerSecond * Time.Delta, Vector3.Forward);
}
