/*
 * Offers the command buffer's drawing calls as extensions of IMaterial. Each method takes the
 * EngineMaterial and forwards the remaining arguments in the order that the command buffer
 * expects, which differs from the order here. A GlobalMaterial can't be used, since its
 * EngineMaterial throws an exception.
 */
using Engine;

namespace QuenbyCore.Rendering;

/// <summary>Draws with materials whose changes are saved.</summary>
public static class MaterialDrawing
{
    /// <summary>Copies an image through the material's shader; pass -1 applies all passes.</summary>
    public static void CommandBufferBlit(this IMaterial material, CommandBuffer commandBuffer, RenderTarget source,
        RenderTarget destination, int pass = -1) =>
        commandBuffer.Blit(source, destination, material.EngineMaterial, pass);

    /// <summary>
    /// By default this draws submesh 0 with shader pass -1 and no property overrides.
    /// </summary>
    public static void CommandBufferDrawMesh(this IMaterial material, CommandBuffer commandBuffer, Mesh mesh, Matrix4x4 matrix,
        int submeshIndex = 0, int shaderPass = -1, PropertyBlock? properties = null) =>
        commandBuffer.DrawMesh(mesh, matrix, material.EngineMaterial, submeshIndex, shaderPass, properties);

    /// <summary>
    /// The count is separate from the array's length, so a larger array can be reused for fewer
    /// instances.
    /// </summary>
    public static void CommandBufferDrawMeshInstanced(this IMaterial material, CommandBuffer commandBuffer, Mesh mesh, int submeshIndex,
        int shaderPass, Matrix4x4[] matrices, int count, PropertyBlock? properties = null) =>
        commandBuffer.DrawMeshInstanced(mesh, submeshIndex, material.EngineMaterial, shaderPass, matrices, count, properties);

    /// <summary>
    /// Uses the full length of the array as the count. For a partly filled array, call the overload
    /// with a count, or its unused entries are passed as instances too.
    /// </summary>
    public static void CommandBufferDrawMeshInstanced(this IMaterial material, CommandBuffer commandBuffer, Mesh mesh, int submeshIndex,
        int shaderPass, Matrix4x4[] matrices, PropertyBlock? properties = null) =>
        material.CommandBufferDrawMeshInstanced(commandBuffer, mesh, submeshIndex, shaderPass, matrices, matrices.Length, properties);

    /// <summary>
    /// The counts come from bufferWithArgs, starting at argsOffset, instead of from parameters.
    /// </summary>
    public static void CommandBufferDrawMeshInstancedIndirect(this IMaterial material, CommandBuffer commandBuffer, Mesh mesh,
        int submeshIndex, int shaderPass, ArgumentBuffer bufferWithArgs, int argsOffset, PropertyBlock? properties = null) =>
        commandBuffer.DrawMeshInstancedIndirect(mesh, submeshIndex, material.EngineMaterial, shaderPass, bufferWithArgs, argsOffset,
            properties);

    /// <summary>
    /// Takes no mesh, only a topology and the number of vertices and instances, so the shader has
    /// to produce the positions itself.
    /// </summary>
    public static void CommandBufferDrawProcedural(this IMaterial material, CommandBuffer commandBuffer, Matrix4x4 matrix, int shaderPass,
        MeshTopology topology, int vertexCount, int instanceCount, PropertyBlock? properties = null) =>
        commandBuffer.DrawProcedural(matrix, material.EngineMaterial, shaderPass, topology, vertexCount, instanceCount, properties);

    public static void CommandBufferDrawProceduralIndirect(this IMaterial material, CommandBuffer commandBuffer, Matrix4x4 matrix,
        int shaderPass, MeshTopology topology, ArgumentBuffer bufferWithArgs, int argsOffset, PropertyBlock? properties = null) =>
        commandBuffer.DrawProceduralIndirect(matrix, material.EngineMaterial, shaderPass, topology, bufferWithArgs, argsOffset, properties);

    /// <summary>
    /// Needs no mesh or matrix, because the renderer supplies both.
    /// </summary>
    public static void CommandBufferDrawRenderer(this IMaterial material, CommandBuffer commandBuffer, Renderer renderer,
        int submeshIndex = 0, int shaderPass = -1) =>
        commandBuffer.DrawRenderer(renderer, material.EngineMaterial, submeshIndex, shaderPass);
}
