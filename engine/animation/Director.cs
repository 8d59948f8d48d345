using System;

namespace Engine;

/// <summary>Plays a timeline on the objects of a scene.</summary>
public sealed class Director : Component
{
    [Serialized] private Timeline? asset;

    public Timeline? Asset
    {
        get => asset;
        set => asset = value;
    }

    [field: Serialized] public DirectorWrap WrapMode { get; set; }
    [field: Serialized] public DirectorClock UpdateMode { get; set; } = DirectorClock.Game;

    /// <summary>Whether the director plays by itself when it is first activated.</summary>
    [field: Serialized] public bool PlaysOnFirstActivation { get; set; }

    public double Duration => asset?.Duration ?? 0.0;
    public DirectorState State => throw new NotImplementedException();

    /// <summary>In seconds. Setting it never starts playing.</summary>
    public double Time
    {
        get => throw new NotImplementedException();
        set => throw new NotImplementedException();
    }

    /// <summary>The object that a track acts on.</summary>
    public EngineObject? GetBinding(TimelineTrack track) => throw new NotImplementedException();

    /// <summary>Binds an object to a track; counts when the graph is next built, after a stop.</summary>
    public void SetBinding(TimelineTrack track, EngineObject? bound) => throw new NotImplementedException();

    /// <summary>Goes on from the present time.</summary>
    public void Play() => throw new NotImplementedException();

    public void Pause() => throw new NotImplementedException();
    public void Resume() => throw new NotImplementedException();

    /// <summary>Goes back to the beginning and forgets the graph.</summary>
    public void Stop() => throw new NotImplementedException();
}
