namespace Engine;

/// <summary>What a camera clears before it draws.</summary>
public enum CameraClear
{
    /// <summary>Clears colour and depth.</summary>
    Color,

    /// <summary>Clears only the depth, so that the camera draws over the existing image.</summary>
    Depth,

    Nothing,
}
