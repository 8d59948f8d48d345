using Engine;

namespace QuenbyCore.Rendering;

/// <summary>Draws the effect into a texture; the camera's picture stays as it is.</summary>
public sealed class ShaderRenderToTextureCommandBuffer : ShaderImageEffectCommandBuffer
{
    public RenderTexture? renderTexture;

    protected override void SetupCommandBuffer(CommandBuffer commandBuffer)
    {
        SetCommandBufferName(commandBuffer);
        if (renderTexture.Exists()) SetCommandBufferRenderToTarget(commandBuffer, renderTexture);
    }
}
