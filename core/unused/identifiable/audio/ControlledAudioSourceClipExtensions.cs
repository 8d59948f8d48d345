/*
 * Turns a null clip reference into no action or false, so that callers can use optional clips
 * without a null check.
 */
namespace QuenbyCore.Identifiable;

/// <summary>Operations on clip references that may be null.</summary>
public static class ControlledAudioSourceClipExtensions
{
    public static void SafePlay(this ControlledAudioSourceClip? clip) => clip?.Play();
    public static bool SafeIsPlaying(this ControlledAudioSourceClip? clip) => clip?.IsPlaying ?? false;
    public static bool SafeStop(this ControlledAudioSourceClip? clip) => clip?.Stop() ?? false;
}
