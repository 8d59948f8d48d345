using System.Collections.Generic;

namespace Engine;

/// <summary>A timeline as one director plays it, with what its tracks were bound to when it was built.</summary>
public sealed class TimelineGraph
{
    private readonly List<Entry> entries = [];

    internal TimelineGraph(Director director, Timeline timeline)
    {
        Director = director;
        Duration = timeline.Duration;
        foreach (var track in timeline.tracks)
        {
            // The track first: it hands its binding to the clips, which give it to what they make.
            track.CreateTrackMixer(this, director.Object, track.clips.Count);
            foreach (var clip in track.clips) entries.Add(new Entry(clip, clip.CreatePlayable(this, director.Object), entries.Count));
        }

        entries.Sort(static (a, b) => a.Start != b.Start ? a.Start.CompareTo(b.Start) : a.Order.CompareTo(b.Order));
    }

    public Director Director { get; }
    internal double Duration { get; }

    /// <summary>The earliest clip that has to start until a time, or nothing.</summary>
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

    /// <summary>Another pass: everything starts anew.</summary>
    internal void Rewind()
    {
        foreach (var entry in entries) entry.HasStarted = false;
    }

    /// <summary>The time jumps: a clip around the new time starts unless it was playing already, and what lies between does not.</summary>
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
