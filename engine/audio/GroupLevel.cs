using System;

namespace Engine;

/// <summary>A group's volume on the mixing thread: what is set from outside, times what the
/// snapshot wants, times the groups above.</summary>
internal sealed class GroupLevel(GroupLevel? parent, float exposed, float snapshot)
{
    private float targetExposed = exposed;
    private float snapshotFrom = snapshot;
    private float snapshotTo = snapshot;
    private long snapshotStart;
    private long snapshotFrames;
    private float snapshotNow = snapshot;

    /// <summary>The volume at the beginning and at the end of the present block.</summary>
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

    /// <summary>Works out the block that ends at a frame; the groups above have done so already.</summary>
    public void Advance(long endFrame)
    {
        var t = snapshotFrames > 0 ? Math.Clamp((float)(endFrame - snapshotStart) / snapshotFrames, 0f, 1f) : 1f;
        snapshotNow = snapshotFrom + (snapshotTo - snapshotFrom) * t;
        var to = targetExposed * snapshotNow * (parent?.To ?? 1f);
        From = To < 0f ? to : To;
        To = to;
    }
}
