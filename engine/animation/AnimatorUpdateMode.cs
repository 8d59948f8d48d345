namespace Engine;

/// <summary>The clock that advances an animator.</summary>
public enum AnimatorUpdateMode
{
    /// <summary>Updates in every frame, in game time.</summary>
    Normal = 0,

    /// <summary>Updates in every physics step, so that root motion matches the simulation.</summary>
    Physics = 1,

    /// <summary>Updates in every frame in real time, even while the game is paused.</summary>
    Unscaled = 2,
}
