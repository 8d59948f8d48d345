using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>
/// Adds components that move or rotate an object between two ends according to a value, for example a ball in a tube or a needle. The
/// object's position is saved.
/// </summary>
internal static class Shares
{
    /// <summary>
    /// Adds a component that moves the object between its current position (value 0) and the given distance from it (value 1).
    /// </summary>
    public static MoveInterpolatable Slides(this SceneObject thing, Vector3 way)
    {
        var slides = thing.Add<MoveInterpolatable>();
        slides.controlledTransform = thing.AddManaged<ControlledTransform>();
        slides.origin.type = slides.destination.type = MoveTarget.MoveTargetType.LocalPosition;
        slides.destination.positionVector = way;
        return slides;
    }

    /// <summary>Adds a component that tilts the object to either side. Its value from -1 to 1 is multiplied by the given angle.</summary>
    public static AxisRotateInterpolatable Leans(this SceneObject thing, float degrees)
    {
        var leans = thing.Add<AxisRotateInterpolatable>();
        leans.controlledTransform = thing.AddManaged<ControlledTransform>();
        (leans.axis, leans.degrees) = (QuenbyCore.Axis.LocalZAxis, degrees);
        return leans;
    }
}
