using System;

namespace Engine;

/// <summary>What a camera leaves for effects besides its picture.</summary>
[Flags]
public enum DepthTextureMode
{
    None = 0,

    /// <summary>The depth as the global texture "_CameraDepthTexture".</summary>
    Depth = 1,
}
