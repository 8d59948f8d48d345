using Engine;

namespace QuenbyCore.Identifiable;

/// <summary>An object that can be moved, with or without a rigid body.</summary>
public interface IControlledTransform
{
    RigidBody? Rigidbody { get; }
    Vector3 Position { get; set; }
    Quaternion Rotation { get; set; }
    Vector3 LocalScale { get; set; }
    void WarpPosition(Vector3 position);
    void WarpRotation(Quaternion rotation);
}
