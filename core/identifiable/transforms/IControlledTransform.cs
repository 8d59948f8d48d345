using Engine;

namespace QuenbyCore.Identifiable;

/// <summary>Something that can be moved, whether a body or only a place.</summary>
public interface IControlledTransform
{
    RigidBody? Rigidbody { get; }
    Vector3 Position { get; set; }
    Quaternion Rotation { get; set; }
    Vector3 LocalScale { get; set; }
    void WarpPosition(Vector3 position);
    void WarpRotation(Quaternion rotation);
}
