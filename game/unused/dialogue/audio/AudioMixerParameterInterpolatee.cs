using Engine;

/// <summary>Lets an interpolator control a volume of the audio mixer.</summary>
public sealed class AudioMixerParameterInterpolatee : Component, ITInterpolatee
{
    public AudioMixer? mixer;

    /// <summary>Name of the volume parameter in the mixer.</summary>
    public string exposedParameter = "";

    /// <summary>Volume in decibels when the interpolated value is 0.</summary>
    public float min = -80f;

    /// <summary>Volume in decibels when the interpolated value is 1.</summary>
    public float max;

    public ExtendedCurve interpolation = new();

    [Serialized] private float t;

    public float T
    {
        get => t;
        set
        {
            t = value;
            if (mixer.Exists())
            {
                mixer.TrySetVolume(exposedParameter, min + interpolation.Get(t) * (max - min));
                return;
            }

            this.Error("Mixer not found");
            Object.SetActive(false);
        }
    }
}
