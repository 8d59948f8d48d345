using System;
using Engine;

/// <summary>Names a place on a track.</summary>
[Serializable]
public sealed class TrackReference
{
    public TrainTrackPath? path;
    public int trackIndex;

    private int? pathIndex;

    /// <summary>The track's place among all of the scene, -1 for none.</summary>
    public int PathIndex => pathIndex ??= Array.IndexOf(TrainManMovement.TrainTrackPaths, path);
}
