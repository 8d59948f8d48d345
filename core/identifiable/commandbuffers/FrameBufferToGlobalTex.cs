using Engine;

namespace QuenbyCore.Rendering;

/// <summary>Shows the camera's picture to all shaders under a name.</summary>
public sealed class FrameBufferToGlobalTex : CommandBufferBase
{
    public string effectName = "Shader Image Effect";
    public string globalTextureName = "_GLOBALTEXTURENAME";

    protected override void SetupCommandBuffer(CommandBuffer commandBuffer)
    {
        commandBuffer.Name = effectName;
        commandBuffer.SetGlobalTexture(globalTextureName, RenderTarget.Camera);
    }
}
