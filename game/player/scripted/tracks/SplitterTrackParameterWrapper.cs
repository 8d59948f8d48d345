/// <summary>Parameters of a track switch's animator.</summary>
public enum SplitterTrackParameterWrapper
{
    DirectionState = 0,
}
