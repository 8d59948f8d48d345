/// <summary>What the animator of a switch is told.</summary>
public enum SplitterTrackParameterWrapper
{
    DirectionState = 0,
}
