using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Plays single clips on an object, without a state machine: decorations, simple loops.</summary>
public sealed class ClipPlayer : Component
{
    /// <summary>The clips in order; the first is the one that plays by itself.</summary>
    public List<ClipPlayerEntry> clips = [];

    /// <summary>Whether the first clip plays whenever the object is activated.</summary>
    public bool playsOnActivation = true;

    public bool IsPlaying => throw new NotImplementedException();

    /// <summary>Plays the first clip from its present time.</summary>
    public void Play() => throw new NotImplementedException();

    /// <summary>Plays a clip by its name from its present time; false when there is none.</summary>
    public bool Play(string clip) => throw new NotImplementedException();

    public void Stop() => throw new NotImplementedException();
}
