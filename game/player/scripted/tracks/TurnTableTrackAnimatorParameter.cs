/// <summary>What the animator of a turn table is told.</summary>
public enum TurnTableTrackAnimatorParameter
{
    /// <summary>0 holds him, 1 is open.</summary>
    Clamp = 0,
}
