using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Plays a timeline on the objects of a scene.</summary>
public sealed class Director : Component
{
    [Serialized] private Timeline? asset;
    [Serialized] private DirectorWrap wrapMode;
    [Serialized] private DirectorClock updateMode = DirectorClock.Game;
    [Serialized] private bool playsOnFirstActivation;
    [Serialized] private List<TrackBinding> bindings = [];

    private TimelineGraph? graph;
    private bool wasActive;
    private double time;
    private double soundClock;

    /// <summary>Counts what callers change, so that an advance notices when a clip's call has turned everything over.</summary>
    private int changes;

    public Timeline? Asset
    {
        get => asset.OrNull();
        set => asset = value;
    }

    public DirectorWrap WrapMode
    {
        get => wrapMode;
        set => wrapMode = value;
    }

    public DirectorClock UpdateMode
    {
        get => updateMode;
        set
        {
            updateMode = value;
            soundClock = Sound.Clock;
        }
    }

    /// <summary>Whether the director plays by itself when it is first activated.</summary>
    public bool PlaysOnFirstActivation
    {
        get => playsOnFirstActivation;
        set => playsOnFirstActivation = value;
    }

    public double Duration => Asset?.Duration ?? 0.0;
    public DirectorState State { get; private set; }

    /// <summary>In seconds. Setting it never starts playing; while playing, a clip around the new time starts.</summary>
    public double Time
    {
        get => time;
        set
        {
            var target = double.IsFinite(value) ? Math.Max(value, 0.0) : 0.0;
            graph?.Jump(time, target);
            time = target;
            changes++;
        }
    }

    /// <summary>The object that a track acts on.</summary>
    public EngineObject? GetBinding(TimelineTrack track) => bindings.Find(binding => ReferenceEquals(binding.track, track))?.bound.OrNull();

    /// <summary>Binds an object to a track; counts when the graph is next built, after a stop.</summary>
    public void SetBinding(TimelineTrack track, EngineObject? bound)
    {
        bindings.RemoveAll(binding => ReferenceEquals(binding.track, track));
        bindings.Add(new TrackBinding { track = track, bound = bound });
    }

    /// <summary>Goes on from the present time; after a stop, with what is bound now.</summary>
    public void Play()
    {
        if (Asset is not { } timeline)
        {
            EngineLog.Warning($"The director {Name} has no timeline to play.", this);
            return;
        }

        if (graph is null)
        {
            graph = new TimelineGraph(this, timeline);
            graph.Jump(time, time);
        }

        Resume();
    }

    public void Pause()
    {
        State = DirectorState.Paused;
        changes++;
    }

    /// <summary>Goes on after a pause; does nothing after a stop.</summary>
    public void Resume()
    {
        if (graph is null) return;
        State = DirectorState.Playing;
        soundClock = Sound.Clock;
        changes++;
    }

    /// <summary>Goes back to the beginning and forgets the graph.</summary>
    public void Stop()
    {
        State = DirectorState.Paused;
        graph = null;
        time = 0.0;
        changes++;
    }

    protected internal override void OnEnabled()
    {
        Directors.Add(this);
        soundClock = Sound.Clock;
        if (!wasActive && playsOnFirstActivation) Play();
        wasActive = true;
    }

    protected internal override void OnDisabled()
    {
        Directors.Remove(this);
        changes++;
    }

    internal void Advance()
    {
        if (State != DirectorState.Playing || graph is null) return;
        // A time that was set beyond the end counts as the end.
        var target = Math.Min(time, graph.Duration) + PassedSeconds();
        while (StartClips(Math.Min(target, graph.Duration)) && target >= graph.Duration)
        {
            if (wrapMode == DirectorWrap.None) Stop();
            if (wrapMode != DirectorWrap.Loop || graph is null || graph.Duration <= 0.0) return;
            target -= graph.Duration;
            time = 0.0;
            graph.Rewind();
        }
    }

    // Each clip sees the moment of its own start. False when a call has changed the director: then that counts.
    private bool StartClips(double until)
    {
        var before = changes;
        while (graph!.NextStart(until) is var (behaviour, start))
        {
            time = Math.Max(time, start);
            try
            {
                behaviour.OnPlay();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, this);
            }

            if (changes != before || IsDestroyed) return false;
        }

        time = until;
        return true;
    }

    private double PassedSeconds()
    {
        var lastClock = soundClock;
        soundClock = Sound.Clock;
        return updateMode switch
        {
            DirectorClock.Audio => soundClock - lastClock,
            DirectorClock.Game => Engine.Time.Delta,
            DirectorClock.Unscaled => Engine.Time.UnscaledDelta,
            _ => 0.0,
        };
    }

    [Serializable]
    private sealed class TrackBinding
    {
        public TimelineTrack track = null!;
        public EngineObject? bound;
    }
}
