using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Moves a paper figure on the load screen's map in hops, one for every second stitch of the path.</summary>
public sealed class HoppingPicture : Component
{
    private const float Height = 16f, Tilt = 7f, Length = 56f;

    public LoadScreenPlayerIndicator walker = null!;

    private Vector3? foot;

    protected override void OnFrame()
    {
        if (walker.BezierRenderer.OrNull()?.bezierLine is not { } line) return;
        foot ??= Transform.LocalPosition;
        var hop = MathF.Sin(walker.T * MathF.Max(MathF.Round(line.BakedDistance / Length), 1f) * MathF.PI);
        Transform.LocalPosition = foot.Value + Vector3.Up * (MathF.Abs(hop) * Height);
        Transform.LocalRotation = Quaternion.Euler(0f, 0f, hop * Tilt);
    }
}
