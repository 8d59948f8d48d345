using System;

namespace Engine;

/// <summary>A list of drawing commands that runs in the order in which they were added, whenever its camera reaches the chosen moment.</summary>
public sealed class CommandBuffer : IDisposable
{
    public string Name { get; set; } = "";

    /// <summary>Copies a picture; the target becomes the one drawn into.</summary>
    public void Blit(RenderTarget source, RenderTarget destination) => throw new NotImplementedException();

    /// <summary>Draws a picture through a material, which reads it as "_MainTex"; pass -1 draws all passes.</summary>
    public void Blit(RenderTarget source, RenderTarget destination, Material material, int pass = -1) => throw new NotImplementedException();

    public void DrawMesh(Mesh mesh, Matrix4x4 placement, Material material, int subMesh = 0, int pass = -1, PropertyBlock? block = null) => throw new NotImplementedException();
    public void DrawRenderer(Renderer renderer, Material material, int subMesh = 0, int pass = -1) => throw new NotImplementedException();

    /// <summary>Makes a texture that lives until it is released or the buffer ends; a size of -1 is the camera's.</summary>
    public void GetTemporary(ShaderProperty name, int width, int height, int depthBits = 0, TextureFilter filter = TextureFilter.Nearest, TextureFormat format = TextureFormat.Rgba32) => throw new NotImplementedException();

    public void ReleaseTemporary(ShaderProperty name) => throw new NotImplementedException();
    public void SetTarget(RenderTarget target) => SetTarget(target, target);
    public void SetTarget(RenderTarget color, RenderTarget depth) => throw new NotImplementedException();
    public void ClearTarget(bool depth, bool color, Color background, float depthValue = 1f) => throw new NotImplementedException();

    public void SetGlobalFloat(ShaderProperty property, float value) => throw new NotImplementedException();
    public void SetGlobalInt(ShaderProperty property, int value) => throw new NotImplementedException();
    public void SetGlobalVector(ShaderProperty property, Vector4 value) => throw new NotImplementedException();
    public void SetGlobalColor(ShaderProperty property, Color value) => SetGlobalVector(property, value);
    public void SetGlobalMatrix(ShaderProperty property, Matrix4x4 value) => throw new NotImplementedException();
    public void SetGlobalTexture(ShaderProperty property, RenderTarget value) => throw new NotImplementedException();

    /// <summary>Many copies of a mesh in one call: nothing in the game asks for it, so it refuses.</summary>
    public void DrawMeshInstanced(Mesh mesh, int subMesh, Material material, int pass, Matrix4x4[] placements, int count, PropertyBlock? block = null) => throw Refused();

    public void DrawMeshInstancedIndirect(Mesh mesh, int subMesh, Material material, int pass, ArgumentBuffer arguments, int offset, PropertyBlock? block = null) => throw Refused();
    public void DrawProcedural(Matrix4x4 placement, Material material, int pass, MeshTopology topology, int vertexCount, int instanceCount, PropertyBlock? block = null) => throw Refused();
    public void DrawProceduralIndirect(Matrix4x4 placement, Material material, int pass, MeshTopology topology, ArgumentBuffer arguments, int offset, PropertyBlock? block = null) => throw Refused();

    public void Clear() => throw new NotImplementedException();
    public void Dispose() => Clear();

    private static NotSupportedException Refused() => new("Instanced and procedural drawing is not built.");
}
