using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The stem of a tentacle, which can't be damaged. A hit lets the bud at the tip swell, to show the player where to hit when the tentacle
/// lies on the ground.
/// </summary>
public sealed class TentacleStem : HardTarget
{
    /// <summary>
    /// After a hit on the stem, the tentacle's bud swells several times. The values are the number of times, the total duration in seconds,
    /// and the added size the first time.
    /// </summary>
    private const float Times = 3f, Seconds = 0.84f, Larger = 1.2f;

    public Transform bud = null!;

    /// <summary>Particles around the tentacle's bud after a hit on the stem.</summary>
    public OneShotParticles? sign;

    private float struckAt = float.NegativeInfinity;

    protected override bool Repel()
    {
        struckAt = Time.Now;
        if (sign.Exists()) PoolManager.Allocate(sign, bud.Position)?.Play();
        return true;
    }

    protected override void OnStart()
    {
        base.OnStart();
        PoolManager.PreAllocate(sign, 1);
    }

    protected override void OnFrame()
    {
        var share = MathF.Min((Time.Now - struckAt) / Seconds, 1f);
        bud.LocalScale = Vector3.One * (1f + Larger * (1f - share) * MathF.Abs(MathF.Sin(share * Times * MathF.PI)));
    }

    /// <summary>Resets the bud's size, because the tentacle may have disappeared into the ground while the bud was swollen.</summary>
    protected override void OnDisabled() => (struckAt, bud.LocalScale) = (float.NegativeInfinity, Vector3.One);
}
