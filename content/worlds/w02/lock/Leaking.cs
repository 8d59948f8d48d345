using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>What one pump brings runs out through the gate again, and each time the bell stirs: it wants somebody who leans there.</summary>
public sealed class Leaking : Component
{
    /// <summary>Two strokes of the pump.</summary>
    private const float Round = 3.2f;

    /// <summary>Metres, and metres in a second.</summary>
    private const float Deep = 0.16f, Falls = 0.25f;

    public Transform bell = null!;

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
        // While the water falls.
        var share = since / Round % 1f;
        var stirs = share > 0.5f ? MathF.Sin((share - 0.5f) * 2f * MathF.PI) * MathF.Sin(since * 22f) : 0f;
        bell.LocalRotation = Quaternion.Euler(0f, 0f, 7f * stirs);
    }
}
