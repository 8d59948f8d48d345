using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>What stands somewhere between two ends because something else does: a ball in a tube, a needle. It remembers where.</summary>
internal static class Shares
{
    /// <summary>From 0, where it is, to 1, which lies so far away.</summary>
    public static MoveInterpolatable Slides(this SceneObject thing, Vector3 way)
    {
        var slides = thing.Add<MoveInterpolatable>();
        slides.controlledTransform = thing.AddManaged<ControlledTransform>();
        slides.origin.type = slides.destination.type = MoveTarget.MoveTargetType.LocalPosition;
        slides.destination.positionVector = way;
        return slides;
    }

    /// <summary>From -1 to 1, like a beam: so many degrees to the right or to the left.</summary>
    public static AxisRotateInterpolatable Leans(this SceneObject thing, float degrees)
    {
        var leans = thing.Add<AxisRotateInterpolatable>();
        leans.controlledTransform = thing.AddManaged<ControlledTransform>();
        (leans.axis, leans.degrees) = (QuenbyCore.Axis.LocalZAxis, degrees);
        return leans;
    }
}
