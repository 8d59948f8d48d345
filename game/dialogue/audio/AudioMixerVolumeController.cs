using Engine;
using QuenbyCore.Utility;

/// <summary>Hands the volumes of the options to the mixer.</summary>
public sealed class AudioMixerVolumeController : Component
{
    private const float Silence = -80f;

    /// <summary>Ears hear ratios: the curve makes the middle of the slider sound like the middle.</summary>
    public ExtendedCurve valueMapping = new(Interpolation.ExpoEaseOut);

    [Serialized] private AudioMixer? mixer;
    private VimbrelConfiguration? configuration;

    public AudioMixer? Mixer
    {
        get => mixer.OrNull() ?? (mixer = DeprecatedAudioManager.Instance?.mixer.OrNull());
        set => mixer = value;
    }

    /// <summary>Decibels for a volume from 0 to 1.</summary>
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
