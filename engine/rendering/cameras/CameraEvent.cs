namespace Engine;

/// <summary>When a camera runs its command buffers while it draws. Scenes store these numbers.</summary>
public enum CameraEvent
{
    /// <summary>After the level has been drawn, but before any post-processing effects.</summary>
    BeforeImageEffects = 18,

    /// <summary>After all post-processing effects.</summary>
    AfterImageEffects = 19,
}
