/// <summary>Sources that others find by what they are.</summary>
public enum ControlledAudioSourceLabel
{
    MusicBaseLoop = 0,
}
