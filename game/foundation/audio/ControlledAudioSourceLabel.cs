/// <summary>Labels by which audio sources can be found.</summary>
public enum ControlledAudioSourceLabel
{
    MusicBaseLoop = 0,
}
