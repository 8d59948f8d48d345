namespace Engine;

public enum CameraClear
{
    /// <summary>Clears colour and depth.</summary>
    Color,

    /// <summary>Clears only the depth, and draws over the existing image.</summary>
    Depth,

    Nothing,
}
