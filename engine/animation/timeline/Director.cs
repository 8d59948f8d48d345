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

    /// <summary>
    /// Counts the changes by code, such as a new time or a stop. The update loop compares this number to detect that a clip has changed the
    /// director.
    /// </summary>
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

    /// <summary>Whether the timeline starts when the director is activated for the first time.</summary>
    public bool PlaysOnFirstActivation
    {
        get => playsOnFirstActivation;
        set => playsOnFirstActivation = value;
    }

    public double Duration => Asset?.Duration ?? 0.0;
    public DirectorState State { get; private set; }

    /// <summary>Playback time in seconds. Setting it doesn't start playback. During playback, a clip at the new time is started.</summary>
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

    public EngineObject? GetBinding(TimelineTrack track) => bindings.Find(binding => ReferenceEquals(binding.track, track))?.bound.OrNull();

    /// <summary>Binds an object to a track. Takes effect when playback starts again after a stop.</summary>
    public void SetBinding(TimelineTrack track, EngineObject? bound)
    {
        bindings.RemoveAll(binding => ReferenceEquals(binding.track, track));
        bindings.Add(new TrackBinding { track = track, bound = bound });
    }

    /// <summary>Starts or continues playback at the current time. After a stop, changed track bindings take effect.</summary>
    public void Play()
    {
        if (Asset is not { } timeline)
        {
            EngineLog.Warning("The director can't play, because its timeline (Asset) isn't set.", this);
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

    /// <summary>Continues after a pause. Has no effect after a stop.</summary>
    public void Resume()
    {
        if (graph is null) return;
        State = DirectorState.Playing;
        soundClock = Sound.Clock;
        changes++;
    }

    /// <summary>Stops playback and returns to the start.</summary>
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
        // If the time was set beyond the end, playback continues from the end.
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

    // Starts all clips that begin up to the given time. While a clip is started, the director's time is the clip's start time. Returns
    // false if a clip has changed the director, so that the caller doesn't overwrite the director's new time.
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
