using Engine;

namespace Vimbrel.Tests.Kit;

public static class DrawnPlaces
{
    /// <summary>Where the picture shows a thing; what moves in physics steps is shown between two of them.</summary>
    public static Vector3 DrawnPosition(this Transform transform) => transform.DrawnLocalToWorld.MultiplyPoint(default);
}
