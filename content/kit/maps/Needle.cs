using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Sews the way in red wool: it clicks as it goes, and the mill turns with it.</summary>
public sealed class Needle : Component
{
    /// <summary>Degrees for each stitch.</summary>
    private const float Turn = 14f;

    /// <summary>Each so manieth stitch is heard, or the clicks would run together.</summary>
    private const int Heard = 2;

    public ControlledAudioSource click = null!;
    public Transform[] sails = [];

    private int sewn;
    private float angle;

    protected override void OnFrame()
    {
        if (Get<LoadScreenMap>()!.Routes is not [{ path: { } path } route, ..]) return;
        for (; sewn < path.ShownPoints; sewn++)
            if (!route.freezeEverything && sewn % Heard == 0) click.Play(sewn / Heard % click.prioritizedClips.Length);
        var goal = sewn * Turn;
        if (angle == goal) return;
        angle = Math.Min(angle + Math.Max(goal - angle, Turn) * 4f * Time.UnscaledDelta, goal);
        foreach (var sail in sails) sail.LocalRotation = Quaternion.Euler(0f, 0f, -angle);
    }
}
