namespace Engine;

/// <summary>Gives the camera on the same object the post chain.</summary>
public sealed class PostLayer : Component
{
    /// <summary>A bit for each layer whose volumes count for this camera.</summary>
    [field: Serialized] public int VolumeLayers { get; set; } = -1;

    [field: Serialized] public AntiAliasing AntiAliasing { get; set; }
}
