/// <summary>Parameters of a turntable's animator.</summary>
public enum TurnTableTrackAnimatorParameter
{
    /// <summary>The clamp that holds the wind-up man: 0 for closed, 1 for open.</summary>
    Clamp = 0,
}
