using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A list of drawing commands that runs in the order in which they were added, whenever
/// its camera reaches the chosen moment.</summary>
public sealed class CommandBuffer : IDisposable
{
    private readonly List<Action<BufferRun>> commands = [];
    private readonly Dictionary<int, RenderTexture> copies = [];

    public string Name { get; set; } = "";

    /// <summary>Copies a picture; the destination becomes the one that is drawn into.</summary>
    public void Blit(RenderTarget source, RenderTarget destination) =>
        commands.Add(run => ImageCopy.Copy(run.Source(source), run.Target(destination)));

    /// <summary>Draws a picture through a material, which reads it as "_MainTex"; pass -1 draws all passes.</summary>
    public void Blit(RenderTarget source, RenderTarget destination, Material material, int pass = -1) =>
        commands.Add(run => ImageCopy.Draw(run.Source(source), run.Target(destination), material, pass));

    public void DrawMesh(Mesh mesh, Matrix4x4 placement, Material material, int subMesh = 0, int pass = -1, PropertyBlock? block = null) =>
        commands.Add(_ =>
    {
        if (Graphics.IsOpen && mesh.Exists() && material.Exists()) Painter.Draw(mesh, subMesh, in placement, material, pass, block);
    });

    public void DrawRenderer(Renderer renderer, Material material, int subMesh = 0, int pass = -1) => commands.Add(_ =>
    {
        if (Graphics.IsOpen && renderer.Exists() && material.Exists()) Painter.Draw(renderer, material, subMesh, pass);
    });

    /// <summary>Makes a texture that lives until it is released or the buffer ends; a size of -1 is the camera's.</summary>
    public void GetTemporary(ShaderProperty name, int width, int height, int depthBits = 0, TextureFilter filter = TextureFilter.Smooth,
        TextureFormat format = TextureFormat.RgbaHalf) =>
        commands.Add(run => run.GetTemporary(name.Id, width, height, depthBits, filter, format));

    public void ReleaseTemporary(ShaderProperty name) => commands.Add(run => run.ReleaseTemporary(name.Id));

    public void SetTarget(RenderTarget target) => commands.Add(run =>
    {
        if (Graphics.IsOpen) run.Target(target).BindAsTarget();
    });

    /// <summary>Draws into one texture with the depth and stencil of another.</summary>
    public void SetTarget(RenderTarget color, RenderTarget depth) => commands.Add(run =>
    {
        if (Graphics.IsOpen) run.Target(color).BindAsTarget(run.Target(depth));
    });

    public void ClearTarget(bool depth, bool color, Color background, float depthValue = 1f) => commands.Add(_ =>
    {
        if (Graphics.IsOpen) Painter.Clear(depth, color, background, depthValue);
    });

    public void SetGlobalVector(ShaderProperty property, Vector4 value) => commands.Add(_ => ShaderGlobals.SetVector(property, value));
    public void SetGlobalColor(ShaderProperty property, Color value) => SetGlobalVector(property, value);

    /// <summary>Shows a picture to every shader. The camera's own one is copied, since nobody can read what is being drawn into.</summary>
    public void SetGlobalTexture(ShaderProperty property, RenderTarget value) => commands.Add(run =>
    {
        var source = run.Source(value);
        if (ReferenceEquals(source, run.Picture))
        {
            if (!copies.TryGetValue(property.Id, out var copy) || copy.Width != source.Width || copy.Height != source.Height)
            {
                copy?.Destroy();
                copies[property.Id] = copy = new RenderTexture(source.Width, source.Height, 0,
                    run.Picture.Format) { Name = NameHash.NameOf(property.Id) };
            }

            ImageCopy.Copy(source, copy);
            if (Graphics.IsOpen) run.Picture.BindAsTarget();
            source = copy;
        }

        ShaderGlobals.SetTexture(property, source);
    });

    /// <summary>Many copies of a mesh in one call: nothing in the game asks for it, so it refuses.</summary>
    public void DrawMeshInstanced(Mesh mesh, int subMesh, Material material, int pass, Matrix4x4[] placements, int count,
        PropertyBlock? block = null) => throw Refused();

    public void DrawMeshInstancedIndirect(Mesh mesh, int subMesh, Material material, int pass, ArgumentBuffer arguments, int offset,
        PropertyBlock? block = null) => throw Refused();
    public void DrawProcedural(Matrix4x4 placement, Material material, int pass, MeshTopology topology, int vertexCount, int instanceCount,
        PropertyBlock? block = null) => throw Refused();
    public void DrawProceduralIndirect(Matrix4x4 placement, Material material, int pass, MeshTopology topology, ArgumentBuffer arguments,
        int offset, PropertyBlock? block = null) => throw Refused();

    public void Clear() => commands.Clear();

    public void Dispose()
    {
        Clear();
        foreach (var copy in copies.Values) copy.Destroy();
        copies.Clear();
    }

    internal void Run(BufferRun run)
    {
        foreach (var command in commands) command(run);
    }

    private static NotSupportedException Refused() => new("Instanced and procedural drawing is not built.");
}
