using Engine;

namespace QuenbyCore.Rendering;

/// <summary>Makes the camera's image available to all shaders as a global texture.</summary>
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
