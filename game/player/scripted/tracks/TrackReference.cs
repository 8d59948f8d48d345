using System;
using Engine;

/// <summary>Refers to a point on a track.</summary>
[Serializable]
public sealed class TrackReference
{
    public TrainTrackPath? path;
    public int trackIndex;

    private int? pathIndex;

    /// <summary>The index of the track in the scene, or -1.</summary>
    public int PathIndex => pathIndex ??= Array.IndexOf(TrainManMovement.TrainTrackPaths, path);
}
