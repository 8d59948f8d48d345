/*
 * Turns calls on a null clip reference into no-ops that report false or a length of 0.
 */
using Engine;

/// <summary>Methods for clip references that may be null.</summary>
public static class ControlledAudioSourceClipExtensions
{
    public static void SafePlay(this ControlledAudioSourceClip? clip) => clip?.Play();
    public static void SafeSetVolumeAndPlay(this ControlledAudioSourceClip? clip, float volume) => clip?.SetVolumeAndPlay(volume);
    public static bool SafeIsPlaying(this ControlledAudioSourceClip? clip) => clip?.IsPlaying ?? false;
    /// <summary>
    /// Passes true, so a source that is playing a clip other than the referenced one keeps playing
    /// and the result is false.
    /// </summary>
    public static bool SafeStop(this ControlledAudioSourceClip? clip) => clip?.Stop(true) ?? false;
    /// <summary>
    /// Measures the clip currently set on the source, which may differ from the one the index
    /// selects.
    /// </summary>
    public static float SafeCurrentClipLength(this ControlledAudioSourceClip? clip) => clip?.audioSource.OrNull()?.ClipLength ?? 0f;
}
