using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Calculates the weight of a camera target from the hero's distance.</summary>
internal static class CameraProximity
{
    /// <summary>Returns the weight of a camera target: 0 beyond the far distance, 1 within the near distance.</summary>
    /// <param name="fade">Factor from 0 to 1 by which the weight is multiplied between the near and the far distance.</param>
    public static float Weight(Vector3 place, float nearDistance, float farDistance, float fade, Interpolation interpolation)
    {
        var distance = Vector3.Distance(place, PlayerManager.Position);
        if (distance > farDistance) return 0f;
        if (distance < nearDistance || farDistance <= nearDistance) return 1f;
        return Interpolate.Get((1f - (distance - nearDistance) / (farDistance - nearDistance)) * fade, interpolation);
    }

    /// <summary>
    /// Returns the factor with which a camera target fades in. It rises from 0 to 1 during the delay of the signal that has activated the
    /// target.
    /// </summary>
    public static float Fade(double activationStart, float activationDelay) =>
        Math.Clamp((float)Math.Max(Time.NowPrecise - activationStart, 0.0001) / activationDelay, 0f, 1f);
}
