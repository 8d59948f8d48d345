using Engine;

/// <summary>Lets a tween control the volume of a sound.</summary>
public sealed class AudioSourceVolumeInterpolatee : Component, ITInterpolatee
{
    public ControlledAudioSource audioSource = null!;

    public float T
    {
        get => audioSource.Volume;
        set => audioSource.Volume = value;
    }

    protected override void OnReset() => audioSource = Get<ControlledAudioSource>()!;
}
