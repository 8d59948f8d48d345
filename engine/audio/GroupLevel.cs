using System;

namespace Engine;

/// <summary>
/// The volume of a mixer group on the mixing thread: the product of the volume set by name, the snapshot's volume and the parent's volume.
/// </summary>
internal sealed class GroupLevel(GroupLevel? parent, float exposed, float snapshot)
{
    private float targetExposed = exposed;
    private float snapshotFrom = snapshot;
    private float snapshotTo = snapshot;
    private long snapshotStart;
    private long snapshotFrames;
    private float snapshotNow = snapshot;

    /// <summary>The volume at the start of the current block; <see cref="To"/> is the one at its end.</summary>
    public float From { get; private set; }

    public float To { get; private set; } = -1f;

    public void Apply(in GroupChange change, long frame)
    {
        if (!change.IsSnapshot)
        {
            targetExposed = change.Factor;
            return;
        }

        snapshotFrom = snapshotNow;
        snapshotTo = change.Factor;
        snapshotStart = frame;
        snapshotFrames = (long)(change.Seconds * (double)Sound.Rate);
    }

    /// <summary>Calculates the volumes for the block that ends at the given audio frame. Parents must be updated first.</summary>
    public void Advance(long endFrame)
    {
        var t = snapshotFrames > 0 ? Math.Clamp((float)(endFrame - snapshotStart) / snapshotFrames, 0f, 1f) : 1f;
        snapshotNow = snapshotFrom + (snapshotTo - snapshotFrom) * t;
        var to = targetExposed * snapshotNow * (parent?.To ?? 1f);
        From = To < 0f ? to : To;
        To = to;
    }
}
