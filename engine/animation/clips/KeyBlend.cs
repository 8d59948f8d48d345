namespace Engine;

/// <summary>How an animation track is interpolated between two keys.</summary>
public enum KeyBlend
{
    /// <summary>Eases in and out.</summary>
    Smooth = 0,
    Linear = 1,

    /// <summary>Holds each key's value until the next key.</summary>
    Step = 2,
}
