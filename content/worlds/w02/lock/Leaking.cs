using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>
/// Shows that the water from the first pump runs out through the open gate. Each time the water falls, the red bell swings, to hint that
/// the hero has to call the wind-up man.
/// </summary>
public sealed class Leaking : Component
{
    /// <summary>Seconds in which the water rises and falls once: two strokes of the pump.</summary>
    private const float Round = 3.2f;

    /// <summary>Maximum change of <see cref="wet"/> per second.</summary>
    private const float Fastest = 1.2f;

    /// <summary>Maximum angle of the bell in degrees, and the frequency of its swing in radians per second.</summary>
    private const float Swing = 26f, Pace = 12f;

    /// <summary>
    /// The swinging part of the red bell. After a hit, this component doesn't move the part until it has stopped swinging.
    /// </summary>
    public TransformPingable bell = null!;

    /// <summary>The wind-up man. He waits at the position <see cref="waits"/> until he is called.</summary>
    public Transform helper = null!;
    public Vector3 waits;

    private float since;

    /// <summary>Fraction of the ground that is under water.</summary>
    private float wet;

    protected override void OnStart()
    {
        base.OnStart();
        Spread();
    }

    protected override void OnFrame()
    {
        var leaks = VariableManager.Get(Variable.KettleGuy01) != 0 && Vector3.Distance(helper.Position, waits) < 0.3f;
        since = leaks ? since + Time.Delta : 0f;
        var comes = (1f - MathF.Cos(since / Round * MathF.Tau)) / 2f;
        wet = MathUtility.MoveTowards(wet, comes, Time.Delta * Fastest);
        Spread();
        if (!leaks || bell.IsMoving || bell.IsGoingForward) return;
        // The water rises in the first half of each cycle. The bell swings in the second half, while the water falls.
        var share = since / Round % 1f;
        var swings = share > 0.5f ? MathF.Sin((share - 0.5f) * 2f * MathF.PI) * MathF.Sin(since * Pace) : 0f;
        bell.Transform.LocalRotation = Quaternion.Euler(0f, 0f, Swing * swings);
    }

    /// <summary>
    /// Shows the current amount of water by its length along the z axis, because the water comes from the gate and flows back there. The
    /// minimum length keeps the normals valid.
    /// </summary>
    private void Spread() => Transform.LocalScale = new Vector3(1f, 1f, MathF.Max(wet, 0.001f));
}
