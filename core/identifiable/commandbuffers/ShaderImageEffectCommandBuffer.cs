using System.Diagnostics.CodeAnalysis;
using Engine;

namespace QuenbyCore.Rendering;

/// <summary>Draws the camera's picture through a shader or a material.</summary>
public class ShaderImageEffectCommandBuffer : CommandBufferBase
{
    private const string IMAGE_EFFECT_TEXTURE_NAME = "Image Effects/ImageEffectTexture";
    private const string Copy = "_ImageEffectTexture";

    private static Material? IMAGE_EFFECT_TEXTURE;

    public string effectName = "Shader Image Effect";
    public ShaderOrMaterial material = new();

    /// <summary>Lets the effect read the picture while it draws over it.</summary>
    public bool copyScreenBufferToMainTexture;

    /// <summary>Passes that copy once through a material of its own.</summary>
    public bool fixFlipping;

    /// <summary>Draws a quad that the scene's depth and stencil cut, in place of the whole picture.</summary>
    public bool useDepthAndStencilBuffer;

    public QuadMode quadMode;

    static ShaderImageEffectCommandBuffer() => CleanStart.Register(static () => IMAGE_EFFECT_TEXTURE = null);

    public static Material ImageEffectTexture => IMAGE_EFFECT_TEXTURE ??= new Material(IMAGE_EFFECT_TEXTURE_NAME);

    public string ShaderName => material.Shader?.Name ?? "NULL";

    /// <summary>The shader's pass, or -1 for all.</summary>
    public virtual int BlitShaderPass => -1;

    public virtual bool IsSupported => material.Shader?.IsSupported ?? false;
    public override bool Active => base.Active && IsSupported;

    [SuppressMessage("Usage", "CA1816", Justification = "Nothing waits for a finalizer.")]
    public override void Dispose()
    {
        base.Dispose();
        material.Dispose();
    }

    protected override void SetupCommandBuffer(CommandBuffer commandBuffer)
    {
        SetCommandBufferName(commandBuffer);
        SetCommandBufferRenderToTarget(commandBuffer, RenderTarget.Camera);
    }

    protected virtual void SetCommandBufferName(CommandBuffer commandBuffer) => commandBuffer.Name = effectName;

    protected virtual void SetCommandBufferRenderToTarget(CommandBuffer commandBuffer, RenderTarget target)
    {
        if (material.Material is not { } effect) return;
        SetupMaterial(effect);
        if (!copyScreenBufferToMainTexture)
        {
            SetCommandBufferBlit(commandBuffer, RenderTarget.Camera, target, effect);
            return;
        }

        commandBuffer.GetTemporary(Copy, -1, -1);
        commandBuffer.Blit(RenderTarget.Camera, Copy);
        if (fixFlipping) commandBuffer.Blit(Copy, Copy, ImageEffectTexture);
        SetCommandBufferBlit(commandBuffer, Copy, target, effect);
        commandBuffer.ReleaseTemporary(Copy);
    }

    protected virtual void SetCommandBufferBlit(CommandBuffer commandBuffer, RenderTarget source, RenderTarget target, Material material)
    {
        if (!useDepthAndStencilBuffer)
        {
            commandBuffer.Blit(source, target, material, BlitShaderPass);
            return;
        }

        commandBuffer.SetTarget(target, RenderTarget.Camera);
        commandBuffer.ClearTarget(depth: false, color: true, default);
        DrawQuad(commandBuffer, material, quadMode, BlitShaderPass);
    }

    /// <summary>Sets what the effect needs, each time the buffer is made.</summary>
    protected virtual void SetupMaterial(Material material)
    {
    }
}
