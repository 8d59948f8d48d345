namespace Engine;

/// <summary>The clock that advances an animator.</summary>
public enum AnimatorUpdateMode
{
    /// <summary>Updates the animator in every frame, in game time.</summary>
    Normal = 0,

    /// <summary>Updates the animator in every physics step, so that root motion matches the physics simulation.</summary>
    Physics = 1,

    /// <summary>Updates the animator in every frame in real time, even while the game is paused.</summary>
    Unscaled = 2,
}
