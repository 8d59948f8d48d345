/// <summary>
/// Values index an array sized by their count, so they must run from 0 without gaps.
/// </summary>
public enum ControlledAudioSourceLabel
{
    MusicBaseLoop = 0,
}
