using System.Diagnostics.CodeAnalysis;
using Engine;

namespace QuenbyCore.Identifiable;

public static class ControlledTransformExtensions
{
    /// <summary>Bodies are moved in the physics step, everything else once a frame.</summary>
    public static bool RequiresPhysicsStep([NotNullWhen(true)] this ControlledTransform? transform) =>
        transform.Exists() && transform.Rigidbody.Exists();

    public static Transform? GetTransform(this ControlledTransform? transform) => transform.OrNull()?.Transform;
}
