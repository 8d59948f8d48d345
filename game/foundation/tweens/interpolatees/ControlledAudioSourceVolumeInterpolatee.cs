using Engine;

/// <summary>Lets a tween control the volume of a sound, and can stop playback while the volume is 0.</summary>
public sealed class ControlledAudioSourceVolumeInterpolatee : Component, ITInterpolatee
{
    public ControlledAudioSource controlledAudioSource = null!;
    public PlaybackControl playbackControl;

    public enum PlaybackControl
    {
        None = 0,
        VolumeControlsPlayback = 1,
    }

    public float T
    {
        get => controlledAudioSource.Volume;
        set
        {
            controlledAudioSource.Volume = value;
            if (playbackControl != PlaybackControl.VolumeControlsPlayback || value > 0f == controlledAudioSource.IsPlaying) return;
            if (value > 0f) controlledAudioSource.Play();
            else controlledAudioSource.Stop();
        }
    }

    protected override void OnReset() => controlledAudioSource = Get<ControlledAudioSource>()!;
}
