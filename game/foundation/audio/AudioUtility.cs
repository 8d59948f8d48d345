/*
 * Makes one audio source sound like another by assigning its properties one by one. It serves the
 * second source of a gapless sequence and the pooled copies that play a clip once. Those callers
 * afterwards override what must not carry over: PlayOnCreation, and for pooled copies also Loop
 * and SamplePosition.
 */
using Engine;

public static class AudioUtility
{
    /// <summary>Copies all settings, the clip and the playback position to another source. Doesn't start or stop playback.</summary>
    public static void CloneAudioSource(AudioSource source, AudioSource destination)
    {
        destination.BypassEffects = source.BypassEffects;
        destination.BypassListenerEffects = source.BypassListenerEffects;
        destination.BypassReverbZones = source.BypassReverbZones;
        destination.Clip = source.Clip;
        destination.DopplerLevel = source.DopplerLevel;
        destination.IgnoreListenerPause = source.IgnoreListenerPause;
        destination.IgnoreListenerVolume = source.IgnoreListenerVolume;
        destination.Loop = source.Loop;
        destination.MaxDistance = source.MaxDistance;
        destination.MinDistance = source.MinDistance;
        destination.Mute = source.Mute;
        destination.Group = source.Group;
        destination.Pan = source.Pan;
        destination.Pitch = source.Pitch;
        destination.PlayOnCreation = source.PlayOnCreation;
        destination.Priority = source.Priority;
        destination.ReverbZoneMix = source.ReverbZoneMix;
        destination.Rolloff = source.Rolloff;
        destination.SpatialBlend = source.SpatialBlend;
        destination.Spread = source.Spread;
        // Must come after the clip is assigned, because the position counts samples within that
        // clip and one outside it raises ArgumentOutOfRangeException.
        destination.SamplePosition = source.SamplePosition;
        destination.VelocityUpdate = source.VelocityUpdate;
        destination.Volume = source.Volume;
    }
}
