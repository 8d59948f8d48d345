using Engine;

/// <summary>Lets a tween move a volume of the mixer.</summary>
public sealed class AudioMixerParameterInterpolatee : Component, ITInterpolatee
{
    public AudioMixer? mixer;

    /// <summary>The volume's name in the mixer.</summary>
    public string exposedParameter = "";

    /// <summary>Decibels at 0.</summary>
    public float min = -80f;

    /// <summary>Decibels at 1.</summary>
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
