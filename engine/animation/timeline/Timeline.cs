using System.Collections.Generic;

namespace Engine;

/// <summary>A timeline as data: tracks with clips that start at given times.</summary>
public sealed class Timeline : DataAsset
{
    public List<TimelineTrack> tracks = [];

    /// <summary>Duration in seconds; 0 means the end of the last clip.</summary>
    public double fixedDuration;

    public double Duration
    {
        get
        {
            if (fixedDuration > 0.0) return fixedDuration;
            var end = 0.0;
            foreach (var track in tracks)
                foreach (var clip in track.clips)
                    if (clip.start + clip.duration > end) end = clip.start + clip.duration;
            return end;
        }
    }
}
