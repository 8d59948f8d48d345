using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>What one pump brings runs out through the gate again, and each time the bell swings: it wants somebody who leans there.</summary>
public sealed class Leaking : Component
{
    /// <summary>Two strokes of the pump.</summary>
    private const float Round = 3.2f;

    /// <summary>Metres, and metres in a second.</summary>
    private const float Deep = 0.16f, Falls = 0.25f;

    /// <summary>How far the bell swings, in degrees, and how fast.</summary>
    private const float Swing = 26f, Pace = 12f;

    /// <summary>The cup of the bell, which rings when it is struck.</summary>
    public TransformPingable bell = null!;

    /// <summary>Whoever the bell calls, and where he waits for it.</summary>
    public Transform helper = null!;
    public Vector3 waits;

    private Vector3 dry;
    private float since;
    private float height;

    protected override void OnStart()
    {
        base.OnStart();
        dry = Transform.LocalPosition;
    }

    protected override void OnFrame()
    {
        var leaks = VariableManager.Get(Variable.KettleGuy01) != 0 && Vector3.Distance(helper.Position, waits) < 0.3f;
        since = leaks ? since + Time.Delta : 0f;
        var comes = (1f - MathF.Cos(since / Round * MathF.Tau)) / 2f;
        height = MathUtility.MoveTowards(height, comes * Deep, Time.Delta * Falls);
        Transform.LocalPosition = dry + Vector3.Up * height;
        if (!leaks || bell.IsMoving || bell.IsGoingForward) return;
        // While the water falls.
        var share = since / Round % 1f;
        var swings = share > 0.5f ? MathF.Sin((share - 0.5f) * 2f * MathF.PI) * MathF.Sin(since * Pace) : 0f;
        bell.Transform.LocalRotation = Quaternion.Euler(0f, 0f, Swing * swings);
    }
}
