/*
 * Adds short forms for setting global shader values, copying images, drawing meshes and clearing
 * targets to CommandBuffer. Overloads that take an IMaterial pass on its EngineMaterial, and the
 * clearing overloads all end in the one that splits the mode into two booleans. Quads drawn
 * without a material use a shared one, which reads the global texture and colour that
 * SetMainTexture and SetColor set.
 */
using Engine;

namespace QuenbyCore.Rendering;

/// <summary>Shortcuts for common drawing commands.</summary>
public static class CommandBufferExtensions
{
    public const string BLIT_COPY_SHADER_NAME = "Hidden/Command Buffer/BlitCopy";

    public static readonly ShaderProperty BlurOffsets = "_BlurOffsets";

    /// <summary>
    /// Created on first use and then shared by all callers, so changes to it affect every quad
    /// drawn without a material.
    /// </summary>
    private static Material? blitCopyMaterial;

    /// <summary>
    /// The registered callback drops the cached material, so that the next access creates a new
    /// one.
    /// </summary>
    static CommandBufferExtensions() => CleanStart.Register(static () => blitCopyMaterial = null);

    /// <summary>Material that draws the global texture "_MainTex", multiplied by the global colour "_Color".</summary>
    public static Material BlitCopyMaterial => blitCopyMaterial ??= new Material(BLIT_COPY_SHADER_NAME);

    public static void SetMainTexture(this CommandBuffer commandBuffer, RenderTarget texture) =>
        commandBuffer.SetGlobalTexture(BaseMaterial.MAIN_TEXTURE_HASH, texture);

    /// <summary>
    /// Packs both vectors into one: scale in x and y, translation in z and w. Scale (2, 3) with
    /// translation (0.5, 0) becomes (2, 3, 0.5, 0).
    /// </summary>
    public static void SetMainTextureScaleTranslation(this CommandBuffer commandBuffer, Vector2 scale, Vector2 translation) =>
        commandBuffer.SetMainTextureScaleTranslation(new Vector4(scale.x, scale.y, translation.x, translation.y));

    public static void SetMainTextureScaleTranslation(this CommandBuffer commandBuffer, Vector4 scaleTranslation) =>
        commandBuffer.SetGlobalVector(BaseMaterial.MAIN_TEXTURE_SCALE_TRANSLATE_HASH, scaleTranslation);

    public static void SetColor(this CommandBuffer commandBuffer, Color color) =>
        commandBuffer.SetGlobalColor(BaseMaterial.COLOR_HASH, color);
    public static void SetBlurOffsets(this CommandBuffer commandBuffer, Vector2 blurOffsets) =>
        commandBuffer.SetGlobalVector(BlurOffsets, blurOffsets);

    public static void Blit(this CommandBuffer commandBuffer, RenderTarget source, RenderTarget destination, IMaterial material,
        int pass = -1) =>
        commandBuffer.Blit(source, destination, material.EngineMaterial, pass);

    public static void DrawMesh(this CommandBuffer commandBuffer, Mesh mesh, Matrix4x4 placement, IMaterial material, int subMesh = 0,
        int pass = -1, PropertyBlock? block = null) =>
        commandBuffer.DrawMesh(mesh, placement, material.EngineMaterial, subMesh, pass, block);

    public static void DrawRenderer(this CommandBuffer commandBuffer, Renderer renderer, IMaterial material, int subMesh = 0,
        int pass = -1) =>
        commandBuffer.DrawRenderer(renderer, material.EngineMaterial, subMesh, pass);

    public static void BlitMultiTap(this CommandBuffer commandBuffer, RenderTarget source, RenderTarget destination, Material material,
        Vector2 offsets)
    {
        // The offsets must be recorded before the copy whose shader reads them. They are global
        // and keep their value after the copy.
        commandBuffer.SetBlurOffsets(offsets);
        commandBuffer.Blit(source, destination, material);
    }

    public static void ClearRenderTarget(this CommandBuffer commandBuffer, RenderTarget target, CommandBufferClearMode clearMode,
        Color backgroundColor, float depth = 1f)
    {
        // The target is set first because the clear applies to the current target; it also stays
        // current for later commands.
        commandBuffer.SetTarget(target);
        commandBuffer.ClearRenderTarget(clearMode, backgroundColor, depth);
    }

    /// <summary>
    /// White is used only if the mode includes colour.
    /// </summary>
    public static void ClearRenderTarget(this CommandBuffer commandBuffer, CommandBufferClearMode clearMode, float depth = 1f) =>
        commandBuffer.ClearRenderTarget(clearMode, Color.White, depth);

    public static void ClearRenderTarget(this CommandBuffer commandBuffer, Color backgroundColor, float depth = 1f) =>
        commandBuffer.ClearRenderTarget(CommandBufferClearMode.DepthAndColor, backgroundColor, depth);

    /// <summary>
    /// With mode None both booleans are false, so neither buffer is selected for clearing.
    /// </summary>
    public static void ClearRenderTarget(this CommandBuffer commandBuffer, CommandBufferClearMode clearMode, Color backgroundColor,
        float depth = 1f) =>
        commandBuffer.ClearTarget(clearMode.ClearsDepth(), clearMode.ClearsColor(), backgroundColor, depth);

    /// <summary>
    /// If material is null, set the main texture and colour beforehand, as BlitCopyMaterial draws
    /// whatever these global values hold at that point.
    /// </summary>
    public static void DrawQuad(this CommandBuffer commandBuffer, Matrix4x4 matrix, Material? material = null, int shaderpass = -1,
        PropertyBlock? propertyBlock = null, QuadMode quadMode = QuadMode.Default) =>
        commandBuffer.DrawMesh(CommandBufferBase.GetQuad(quadMode), matrix, material ?? BlitCopyMaterial, 0, shaderpass, propertyBlock);

    /// <summary>
    /// The identity matrix leaves the quad's corners where the mesh for quadMode puts them.
    /// </summary>
    public static void DrawQuad(this CommandBuffer commandBuffer, Material? material = null, int shaderpass = -1,
        PropertyBlock? propertyBlock = null, QuadMode quadMode = QuadMode.Default) =>
        commandBuffer.DrawQuad(Matrix4x4.Identity, material, shaderpass, propertyBlock, quadMode);
}
