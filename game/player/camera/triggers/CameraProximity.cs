using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>How much of the picture a place takes, by the hero's distance from it.</summary>
internal static class CameraProximity
{
    /// <summary>0 beyond the far distance, 1 within the near one.</summary>
    /// <param name="fade">Holds the weight between both back.</param>
    public static float Weight(Vector3 place, float nearDistance, float farDistance, float fade, Interpolation interpolation)
    {
        var distance = Vector3.Distance(place, PlayerManager.Position);
        if (distance > farDistance) return 0f;
        if (distance < nearDistance || farDistance <= nearDistance) return 1f;
        return Interpolate.Get((1f - (distance - nearDistance) / (farDistance - nearDistance)) * fade, interpolation);
    }

    /// <summary>Rises from 0 to 1 while the signal that switched the place on is on its way.</summary>
    public static float Fade(double activationStart, float activationDelay) =>
        Math.Clamp((float)Math.Max(Time.NowPrecise - activationStart, 0.0001) / activationDelay, 0f, 1f);
}
