using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The stem of a tentacle, which can't be damaged. A hit makes it vibrate like an iron bar, and lets the bud at the tip swell, to show the
/// player where to hit when the tentacle lies on the ground.
/// </summary>
public sealed class TentacleStem : HardTarget
{
    /// <summary>
    /// After a hit on the stem, the tentacle's bud swells several times. The values are the number of times, the total duration in seconds,
    /// and the added size the first time.
    /// </summary>
    private const float Times = 3f, Seconds = 0.84f, Larger = 1.2f;

    /// <summary>The frequency of the vibration in radians per second, its largest angle in degrees, and its duration in seconds.</summary>
    private const float Pace = 75f, Tilt = 7f, Fades = 0.5f;

    public Transform bud = null!;

    /// <summary>The figure, which vibrates around the foot of the stem.</summary>
    public Transform figure = null!;

    private float struckAt = float.NegativeInfinity;

    protected override bool Repel()
    {
        struckAt = Time.Now;
        return true;
    }

    protected override void OnFrame()
    {
        var passed = Time.Now - struckAt;
        var share = MathF.Min(passed / Seconds, 1f);
        bud.LocalScale = Vector3.One * (1f + Larger * (1f - share) * MathF.Abs(MathF.Sin(share * Times * MathF.PI)));
        figure.LocalRotation = passed < Fades
            ? Quaternion.Euler(0f, 0f, Tilt * (1f - passed / Fades) * MathF.Cos(passed * Pace)) : Quaternion.Identity;
    }

    /// <summary>Ends the reaction, because the tentacle may have disappeared into the ground during it.</summary>
    protected override void OnDisabled()
    {
        struckAt = float.NegativeInfinity;
        (bud.LocalScale, figure.LocalRotation) = (Vector3.One, Quaternion.Identity);
    }
}
