using Engine;

namespace Vimbrel.Tests.Kit;

public static class DrawnPlaces
{
    /// <summary>
    /// Returns the position at which an object is drawn. Objects that move in physics steps are drawn between the positions of two steps.
    /// </summary>
    public static Vector3 DrawnPosition(this Transform transform) => transform.DrawnLocalToWorld.MultiplyPoint(default);
}
