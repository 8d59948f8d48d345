using Engine;

namespace QuenbyCore.Rendering;

/// <summary>Draws the effect to a texture and leaves the camera's image unchanged.</summary>
public sealed class ShaderRenderToTextureCommandBuffer : ShaderImageEffectCommandBuffer
{
    public RenderTexture? renderTexture;

    protected override void SetupCommandBuffer(CommandBuffer commandBuffer)
    {
        SetCommandBufferName(commandBuffer);
        if (renderTexture.Exists()) SetCommandBufferRenderToTarget(commandBuffer, renderTexture);
    }
}
