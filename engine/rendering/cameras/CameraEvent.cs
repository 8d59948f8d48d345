namespace Engine;

/// <summary>The moments of a camera's picture at which command buffers run. Scenes store the numbers.</summary>
public enum CameraEvent
{
    /// <summary>Everything stands in the picture, nothing has been done to it yet.</summary>
    BeforeImageEffects = 18,

    /// <summary>After the post chain.</summary>
    AfterImageEffects = 19,
}
