using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A list of drawing commands that a camera runs, in order, at a chosen point of its drawing.</summary>
public sealed class CommandBuffer : IDisposable
{
    private readonly List<Action<BufferRun>> commands = [];
    private readonly Dictionary<int, RenderTexture> copies = [];

    public string Name { get; set; } = "";

    /// <summary>Copies an image. The destination becomes the current render target.</summary>
    public void Blit(RenderTarget source, RenderTarget destination) =>
        commands.Add(run => ImageCopy.Copy(run.Source(source), run.Target(destination)));

    /// <summary>
    /// Draws an image through a material, whose shader reads the image as "_MainTex". If <paramref name="pass"/> is -1, all passes are
    /// drawn.
    /// </summary>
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

    /// <summary>
    /// Creates a texture that exists until it is released or the command buffer ends. A size of -1 uses the size of the camera's image.
    /// </summary>
    public void GetTemporary(ShaderProperty name, int width, int height, int depthBits = 0, TextureFilter filter = TextureFilter.Smooth,
        TextureFormat format = TextureFormat.RgbaHalf) =>
        commands.Add(run => run.GetTemporary(name.Id, width, height, depthBits, filter, format));

    public void ReleaseTemporary(ShaderProperty name) => commands.Add(run => run.ReleaseTemporary(name.Id));

    public void SetTarget(RenderTarget target) => commands.Add(run =>
    {
        if (Graphics.IsOpen) run.Target(target).BindAsTarget();
    });

    /// <summary>Draws into a texture with the depth and stencil of another texture.</summary>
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

    /// <summary>
    /// Makes an image available to all shaders. The camera's own image is copied, because a texture can't be read while it is being drawn
    /// into.
    /// </summary>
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

    /// <summary>Always throws an exception: the game doesn't need to draw many copies of a mesh in one call.</summary>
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

    private static NotSupportedException Refused() => new("Instanced and procedural rendering aren't supported.");
}
