using System.Diagnostics.CodeAnalysis;
using Engine;

namespace QuenbyCore.Identifiable;

public static class ControlledTransformExtensions
{
    /// <summary>Returns whether the object must be moved in the physics step, because it has a rigid body.</summary>
    public static bool RequiresPhysicsStep([NotNullWhen(true)] this ControlledTransform? transform) =>
        transform.Exists() && transform.Rigidbody.Exists();

    public static Transform? GetTransform(this ControlledTransform? transform) => transform.OrNull()?.Transform;
}
