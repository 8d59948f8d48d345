/*
 * Keeps all texels in memory and uploads them when Prepare in the base class finds the copy on the
 * graphics card missing or stale. SetPixels only marks that copy as stale, so several calls
 * between two draws cost one upload.
 */
using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A three-dimensional texture, such as a lookup table for colour grading.</summary>
public sealed unsafe class Texture3D : Texture
{
    private readonly Color32[] texels;
    private bool isStale = true;

    public Texture3D(int width, int height, int depth)
    {
        if (width <= 0 || height <= 0 || depth <= 0)
            throw new ArgumentOutOfRangeException(
                nameof(width), $"The width, height and depth of a texture must be above 0, but are {width}, {height} and {depth}.");
        Width = width;
        Height = height;
        Depth = depth;
        // With the base class's default of Repeat, smooth filtering at an edge would blend in
        // texels from the opposite side.
        Wrap = TextureWrap.Clamp;
        texels = new Color32[width * height * depth];
    }

    public int Depth { get; }
    private protected override TextureTarget TargetKind => TextureTarget.Texture3D;
    private protected override bool IsStale => isStale;

    /// <summary>Replaces all texels. x changes fastest, then y, then z.</summary>
    public void SetPixels(ReadOnlySpan<Color32> values)
    {
        if (values.Length != texels.Length)
            throw new ArgumentException($"The texture {Name} needs {texels.Length} colours, but got {values.Length}.", nameof(values));
        values.CopyTo(texels);
        isStale = true;
    }

    /// <summary>
    /// A view of the live array, so later SetPixels calls show through it.
    /// </summary>
    public ReadOnlySpan<Color32> GetPixels() => texels;

    private protected override void Upload(bool fresh)
    {
        // Ignores fresh, because TexImage3D replaces the complete image of the texture that
        // Prepare has bound.
        fixed (Color32* first = texels)
            Graphics.Gl.TexImage3D(TextureTarget.Texture3D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, (uint)Depth, 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, first);
        isStale = false;
    }
}
