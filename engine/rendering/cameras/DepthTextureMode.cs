using System;

namespace Engine;

/// <summary>The textures that a camera provides for effects in addition to its image.</summary>
[Flags]
public enum DepthTextureMode
{
    None = 0,

    /// <summary>Provides the depth as the global texture "_CameraDepthTexture".</summary>
    Depth = 1,
}
