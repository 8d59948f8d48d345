namespace Engine;

/// <summary>Which clock moves an animator.</summary>
public enum AnimatorUpdateMode
{
    /// <summary>Each frame, in game time.</summary>
    Normal = 0,

    /// <summary>Each physics step, so that root motion and physics agree.</summary>
    Physics = 1,

    /// <summary>Each frame, also while the game is paused.</summary>
    Unscaled = 2,
}
