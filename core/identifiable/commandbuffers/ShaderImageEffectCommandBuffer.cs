using System.Diagnostics.CodeAnalysis;
using Engine;

namespace QuenbyCore.Rendering;

/// <summary>Applies a shader or material to the camera's image.</summary>
public class ShaderImageEffectCommandBuffer : CommandBufferBase
{
    private const string IMAGE_EFFECT_TEXTURE_NAME = "Image Effects/ImageEffectTexture";
    private const string Copy = "_ImageEffectTexture";

    private static Material? IMAGE_EFFECT_TEXTURE;

    public string effectName = "Shader Image Effect";
    public ShaderOrMaterial material = new();

    /// <summary>Whether the camera's image is copied first, so that the effect can read the copy while drawing over the image.</summary>
    public bool copyScreenBufferToMainTexture;

    /// <summary>Whether to copy the image with an additional material that corrects an upside-down orientation.</summary>
    public bool fixFlipping;

    /// <summary>Whether the effect is drawn on a quad with depth and stencil tests, instead of replacing the whole image.</summary>
    public bool useDepthAndStencilBuffer;

    public QuadMode quadMode;

    static ShaderImageEffectCommandBuffer() => CleanStart.Register(static () => IMAGE_EFFECT_TEXTURE = null);

    public static Material ImageEffectTexture => IMAGE_EFFECT_TEXTURE ??= new Material(IMAGE_EFFECT_TEXTURE_NAME);

    public string ShaderName => material.Shader?.Name ?? "NULL";

    /// <summary>Index of the shader pass, or -1 for all passes.</summary>
    public virtual int BlitShaderPass => -1;

    public virtual bool IsSupported => material.Shader?.IsSupported ?? false;
    public override bool Active => base.Active && IsSupported;

    [SuppressMessage("Usage", "CA1816", Justification = "No code waits for the finalizer.")]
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

    /// <summary>Sets the material's properties. Called each time the buffer is created.</summary>
    protected virtual void SetupMaterial(Material material)
    {
    }
}
