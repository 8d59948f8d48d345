namespace Engine;

/// <summary>What a camera wipes away before it draws.</summary>
public enum CameraClear
{
    /// <summary>Colour and depth.</summary>
    Color,

    /// <summary>Only depth: the camera draws over what is there.</summary>
    Depth,

    Nothing,
}
