using System;

namespace Engine;

/// <summary>A picture from a file, from bytes or from code.</summary>
public sealed class Texture2D : Texture
{
    public Texture2D(int width, int height, TextureFormat format = TextureFormat.Rgba32, bool mips = false)
    {
        if (width <= 0 || height <= 0) throw new ArgumentOutOfRangeException(nameof(width), "A texture needs a size above 0.");
        Width = width;
        Height = height;
        Format = format;
        HasMips = mips;
    }

    public TextureFormat Format { get; }
    public bool HasMips { get; }

    /// <summary>Whether texels can be read after the texture has gone to the graphics card.</summary>
    public bool IsReadable { get; set; } = true;

    /// <summary>Reads a PNG, JPG or GIF; nothing when the bytes are none of these.</summary>
    public static Texture2D? Decode(ReadOnlySpan<byte> picture, bool mips = true, bool readable = false) => throw new NotImplementedException();

    /// <summary>One texel; outside the picture the wrap mode decides.</summary>
    public Color GetPixel(int x, int y) => throw new NotImplementedException();

    public void SetPixel(int x, int y, Color color) => throw new NotImplementedException();

    /// <summary>Replaces the whole picture, lowest row first, in the texture's own format.</summary>
    public void SetData(ReadOnlySpan<byte> texels) => throw new NotImplementedException();

    /// <summary>Replaces a part of the picture; rows lie so many bytes apart.</summary>
    public void SetRegion(int x, int y, int width, int height, ReadOnlySpan<byte> texels, int bytesPerRow) => throw new NotImplementedException();

    public void SetPixels(ReadOnlySpan<Color32> texels) => SetData(System.Runtime.InteropServices.MemoryMarshal.AsBytes(texels));

    public byte[] EncodePng() => throw new NotImplementedException();
}
