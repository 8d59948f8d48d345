using Engine;
using QuenbyCore.Utility;

/// <summary>Applies the volumes of the options menu to the audio mixer.</summary>
public sealed class AudioMixerVolumeController : Component
{
    private const float Silence = -80f;

    /// <summary>
    /// Converts the position of a volume slider into loudness. Loudness is perceived logarithmically, so the curve makes the middle sound
    /// like half the volume.
    /// </summary>
    public ExtendedCurve valueMapping = new(Interpolation.ExpoEaseOut);

    [Serialized] private AudioMixer? mixer;
    private VimbrelConfiguration? configuration;

    public AudioMixer? Mixer
    {
        get => mixer.OrNull() ?? (mixer = DeprecatedAudioManager.Instance?.mixer.OrNull());
        set => mixer = value;
    }

    /// <summary>Converts a volume from 0 to 1 into decibels.</summary>
    public float MapValue(float v) => valueMapping.Get(MathUtility.Clamp01(v)) * -Silence + Silence;

    protected override void OnStart()
    {
        Initilize();
        WriteVolumes();
    }

    private void Initilize()
    {
        if (configuration is not null) return;
        configuration = SaveManager.Configuration;
        configuration.VolumeMaster.OnValueChanged += OnVolumeChanged;
        configuration.VolumeMusic.OnValueChanged += OnVolumeChanged;
        configuration.VolumeDialogue.OnValueChanged += OnVolumeChanged;
        configuration.VolumeSFX.OnValueChanged += OnVolumeChanged;
    }

    private void OnVolumeChanged(float volume) => WriteVolumes();

    private void WriteVolumes()
    {
        if (Mixer is not { } target || configuration is null) return;
        target.TrySetVolume("Master", MapValue(configuration.VolumeMaster));
        target.TrySetVolume("Music", MapValue(configuration.VolumeMusic));
        target.TrySetVolume("Voice", MapValue(configuration.VolumeDialogue));
        target.TrySetVolume("SFX", MapValue(configuration.VolumeSFX));
    }
}
