using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Adds sound and movement while the thread on the map grows: a needle clicks at its stitches, and the sails of the map's mill rotate.
/// </summary>
public sealed class Needle : Component
{
    /// <summary>Rotation of the mill's sails per stitch of the thread, in degrees.</summary>
    private const float Turn = 14f;

    /// <summary>
    /// Number of stitches from one click of the needle to the next. With a click at every stitch, the sounds would merge.
    /// </summary>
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
