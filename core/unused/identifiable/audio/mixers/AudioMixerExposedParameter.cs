/*
 * Reads and writes one volume parameter directly on its mixer, by name. Both accessors make sure
 * that AudioManager exists first, and report an unknown name in the log instead of throwing an
 * exception.
 */
using System;
using System.Text;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.LegacyManagers;

/// <summary>Refers to a volume parameter of a mixer.</summary>
[Serializable]
public sealed class AudioMixerExposedParameter : IErrorCheck
{
    public AudioMixer? audioMixer;
    public string parameterName = "";

    /// <summary>Value in decibels, or NaN if the mixer has no such parameter.</summary>
    public float Value
    {
        get
        {
            AudioManager.EnsureExistence();
            if (audioMixer!.TryGetVolume(parameterName, out var value)) return value;
            EngineLog.Error($"Could not get parameter '{parameterName}' as it does not exist on the audio mixer.");
            return float.NaN;
        }
        set
        {
            // The manager's mixers record their default parameter values when they are created. If
            // a value were changed before that, it would count as the default and be left out of
            // saved states.
            AudioManager.EnsureExistence();
            if (!audioMixer!.TrySetVolume(parameterName, value))
                EngineLog.Error($"Could not set parameter '{parameterName}' as it does not exist on the audio mixer.");
        }
    }

    public StringBuilder? ErrorCheck(StringBuilder? builder)
    {
        builder = builder.AddToBuilderNotNull(audioMixer, "Audio Mixer").AddToBuilderNotNullOrEmpty(parameterName, "Parameter Name");
        // The mixer is asked only if both fields are filled in, so a missing one is reported just
        // once.
        return audioMixer.Exists() && !parameterName.IsNullOrWhiteSpace() && !audioMixer.TryGetVolume(parameterName, out _)
            ? builder.AddToBuilderFormat("Parameter '{0}' is not valid for the audio mixer", parameterName)
            : builder;
    }
}
