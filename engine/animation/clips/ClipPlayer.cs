using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Plays single clips on an object in game time, without a state machine. Used for decorations and simple loops.</summary>
public sealed class ClipPlayer : Component
{
    /// <summary>The available clips. The first one is played by default.</summary>
    public List<ClipPlayerEntry> clips = [];

    /// <summary>Whether the first clip plays whenever the object is activated.</summary>
    public bool playsOnActivation = true;

    private ClipPlayerEntry? playing;

    public bool IsPlaying => playing is not null;

    /// <summary>Plays the first clip from its current time.</summary>
    public void Play() => playing = clips.Count > 0 ? clips[0] : null;

    /// <summary>Plays the clip with the given name from its current time. Returns false if there is no such clip.</summary>
    public bool Play(string clip)
    {
        var found = clips.Find(entry => entry.clip.Name == clip);
        if (found is null) return false;
        playing = found;
        return true;
    }

    /// <summary>Stops playback and keeps the pose. The clip starts from the beginning when it is played again.</summary>
    public void Stop()
    {
        if (playing is not null) playing.time = 0f;
        playing = null;
    }

    protected internal override void OnEnabled()
    {
        Animators.Add(this);
        if (playsOnActivation) Play();
    }

    protected internal override void OnDisabled() => Animators.Remove(this);

    internal void Advance(float seconds)
    {
        if (playing is not { } entry) return;
        var time = entry.time + seconds * entry.speed;
        var isOver = !entry.clip.loops && (time >= entry.Length || (time <= 0f && entry.speed < 0f));
        if (entry.clip.loops) time -= MathF.Floor(time / entry.Length) * entry.Length;
        entry.time = Math.Clamp(time, 0f, entry.Length);
        entry.Show(Transform);
        if (isOver) Stop();
    }
}
