using System.Collections.Generic;

namespace Engine;

/// <summary>A timeline prepared for playback by one director, with the track bindings at that time.</summary>
public sealed class TimelineGraph
{
    private readonly List<Entry> entries = [];

    internal TimelineGraph(Director director, Timeline timeline)
    {
        Director = director;
        Duration = timeline.Duration;
        foreach (var track in timeline.tracks)
        {
            // The behaviour of the track is created before those of its clips. The track then passes its bound object to the clips, which
            // need it to create their own behaviours.
            track.CreateTrackMixer(this, director.Object, track.clips.Count);
            foreach (var clip in track.clips) entries.Add(new Entry(clip, clip.CreatePlayable(this, director.Object), entries.Count));
        }

        entries.Sort(static (a, b) => a.Start != b.Start ? a.Start.CompareTo(b.Start) : a.Order.CompareTo(b.Order));
    }

    public Director Director { get; }
    internal double Duration { get; }

    /// <summary>Returns the earliest clip that must start by the given time, or null.</summary>
    internal (TimelineBehaviour Behaviour, double Start)? NextStart(double until)
    {
        foreach (var entry in entries)
        {
            if (entry.Start > until) break;
            if (entry.HasStarted) continue;
            entry.HasStarted = true;
            return (entry.Behaviour, entry.Start);
        }

        return null;
    }

    /// <summary>Allows all clips to start again, for the next loop.</summary>
    internal void Rewind()
    {
        foreach (var entry in entries) entry.HasStarted = false;
    }

    /// <summary>
    /// Adjusts to a time change: a clip at the new time will start unless it was already playing; skipped clips won't start.
    /// </summary>
    internal void Jump(double from, double to)
    {
        foreach (var entry in entries) entry.HasStarted = entry.Contains(to) ? entry.HasStarted && entry.Contains(from) : entry.Start < to;
    }

    private sealed class Entry(TimelineClip clip, TimelineBehaviour behaviour, int order)
    {
        public readonly double Start = clip.start;
        public readonly int Order = order;
        public readonly TimelineBehaviour Behaviour = behaviour;
        public bool HasStarted;

        public bool Contains(double time) => time == Start || (time > Start && time < Start + clip.duration);
    }
}
