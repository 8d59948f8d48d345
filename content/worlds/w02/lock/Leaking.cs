using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>What one pump brings runs out through the gate again, and each time the bell swings: it wants somebody who leans there.</summary>
public sealed class Leaking : Component
{
    /// <summary>Two strokes of the pump.</summary>
    private const float Round = 3.2f;

    /// <summary>The largest change of the wet share in a second.</summary>
    private const float Fastest = 1.2f;

    /// <summary>How far the bell swings, in degrees, and how fast.</summary>
    private const float Swing = 26f, Pace = 12f;

    /// <summary>The cup of the bell, which rings when it is struck.</summary>
    public TransformPingable bell = null!;

    /// <summary>Whoever the bell calls, and where he waits for it.</summary>
    public Transform helper = null!;
    public Vector3 waits;

    private float since;

    /// <summary>How much of the ground is under water.</summary>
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
        // While the water falls.
        var share = since / Round % 1f;
        var swings = share > 0.5f ? MathF.Sin((share - 0.5f) * 2f * MathF.PI) * MathF.Sin(since * Pace) : 0f;
        bell.Transform.LocalRotation = Quaternion.Euler(0f, 0f, Swing * swings);
    }

    /// <summary>The water comes from the gate and runs back there. A flat object would have no normals.</summary>
    private void Spread() => Transform.LocalScale = new Vector3(1f, 1f, MathF.Max(wet, 0.001f));
}
