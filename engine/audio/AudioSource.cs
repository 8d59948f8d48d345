using System;

namespace Engine;

/// <summary>Plays one clip at a time, in the world or plainly in stereo.</summary>
public sealed class AudioSource : Component
{
    [Serialized] private AudioClip? clip;
    [Serialized] private float volume = 1f;
    [Serialized] private float pitch = 1f;
    [Serialized] private float pan;
    [Serialized] private float spatialBlend;

    /// <summary>What is played; setting another clip stops.</summary>
    public AudioClip? Clip
    {
        get => clip.OrNull();
        set => clip = value;
    }

    /// <summary>True from the call of <see cref="Play"/> until the end or <see cref="Stop"/>, also while waiting, muted or paused with the listener.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>The frame of the clip that is heard. Setting one outside the clip throws and changes nothing.</summary>
    public int SamplePosition { get; set; }

    /// <summary>The same in seconds.</summary>
    public float PlaybackTime { get; set; }

    /// <summary>0 to 1.</summary>
    public float Volume
    {
        get => volume;
        set => volume = value;
    }

    /// <summary>Speed and height of the sound; 1 is the clip as it is.</summary>
    public float Pitch
    {
        get => pitch;
        set => pitch = value;
    }

    /// <summary>-1 left to 1 right.</summary>
    public float Pan
    {
        get => pan;
        set => pan = value;
    }

    /// <summary>0 plain stereo with <see cref="Pan"/>, 1 heard from its place in the world.</summary>
    public float SpatialBlend
    {
        get => spatialBlend;
        set => spatialBlend = value;
    }

    [field: Serialized] public bool Loop { get; set; }
    [field: Serialized] public bool Mute { get; set; }

    /// <summary>Plays at each activation.</summary>
    [field: Serialized] public bool PlayOnCreation { get; set; } = true;

    /// <summary>Plays on while the output is paused.</summary>
    [field: Serialized] public bool IgnoreListenerPause { get; set; }

    /// <summary>The mixer's group that it plays through; nothing goes straight to the output.</summary>
    [field: Serialized] public MixerGroup? Group { get; set; }

    /// <summary>Full volume up to here.</summary>
    [field: Serialized] public float MinDistance { get; set; } = 1f;

    /// <summary>Silent from here on.</summary>
    [field: Serialized] public float MaxDistance { get; set; } = 500f;

    [field: Serialized] public AudioRolloff Rolloff { get; set; }

    // Stored and copied, without effect on the sound.
    [field: Serialized] public bool BypassEffects { get; set; }
    [field: Serialized] public bool BypassListenerEffects { get; set; }
    [field: Serialized] public bool BypassReverbZones { get; set; }
    [field: Serialized] public bool IgnoreListenerVolume { get; set; }
    [field: Serialized] public float DopplerLevel { get; set; } = 1f;
    [field: Serialized] public float ReverbZoneMix { get; set; } = 1f;
    [field: Serialized] public float Spread { get; set; }
    [field: Serialized] public int Priority { get; set; } = 128;
    [field: Serialized] public AudioVelocityUpdate VelocityUpdate { get; set; }

    /// <summary>Plays from the clip's beginning; a playing source starts over.</summary>
    public void Play() => throw new NotImplementedException();

    /// <summary>Starts at a time of <see cref="Sound.Clock"/>, exact to the frame; a past time means now.</summary>
    public void PlayAt(double clock) => throw new NotImplementedException();

    public void Stop() => throw new NotImplementedException();
}
