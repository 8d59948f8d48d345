namespace Engine;

/// <summary>A timeline as one director plays it, with what its tracks were bound to when it was built.</summary>
public sealed class TimelineGraph
{
    internal TimelineGraph(Director director) => Director = director;

    public Director Director { get; }
}
