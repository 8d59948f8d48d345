/*
 * Converts textures to bytes and back, with a short header of settings in front of the pixels.
 * Flat and 3D textures have different headers, and neither stores a marker or a pixel length, so
 * each reader must take the fields in exactly the order and size its writer used and treat the
 * rest of the array as pixels. ContentFiles.Decode chooses the reader by extension. Truncated data
 * ends in a FormatException, which makes the bundle reader log and skip just that entry.
 */
using System;
using System.IO;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The file format of textures created by code. Stores settings that a normal image file can't contain.</summary>
internal static class TextureFile
{
    /// <summary>
    /// Must stay lower case, because ContentFiles.Decode compares it with a lower-cased extension.
    /// </summary>
    public const string Extension = ".texture";
    public const string CubeExtension = ".texture3d";

    /// <summary>How the pixels are kept in memory after loading.</summary>
    private enum Kept : byte
    {
        /// <summary>
        /// These numbers are written to the files, so changing one alters the meaning of textures
        /// already stored.
        /// </summary>
        OnCard = 0,
        Readable = 1,
        Packed = 2,
    }

    /// <summary>
    /// The header takes 17 bytes: five of one byte each, then the mip bias, width and height with
    /// four each.
    /// </summary>
    public static byte[] Write(Texture2D texture)
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write((byte)texture.Format);
        writer.Write(texture.HasMips);
        // Packed wins if the texture is also readable, as only one state is stored.
        writer.Write((byte)(texture.IsKeptPacked ? Kept.Packed : texture.IsReadable ? Kept.Readable : Kept.OnCard));
        writer.Write((byte)texture.Filter);
        writer.Write((byte)texture.Wrap);
        writer.Write(texture.MipBias);
        writer.Write(texture.Width);
        writer.Write(texture.Height);
        // Textures with four bytes per pixel are stored as PNG, which compresses them well. Other formats are stored uncompressed.
        writer.Write(texture.Format == TextureFormat.Rgba32 ? texture.EncodePng() : texture.GetData());
        return stream.ToArray();
    }

    public static byte[] Write(Texture3D cube)
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(cube.Width);
        writer.Write(cube.Height);
        writer.Write(cube.Depth);
        // Stored as 4-byte integers, so that the following pixels are aligned and can be read directly from the buffer.
        writer.Write((int)cube.Filter);
        writer.Write((int)cube.Wrap);
        writer.Write(cube.MipBias);
        writer.Write(MemoryMarshal.AsBytes(cube.GetPixels()));
        return stream.ToArray();
    }

    public static Texture3D ReadCube(byte[] bytes)
    {
        const int HeadSize = 6 * sizeof(int);
        if (bytes.Length < HeadSize) throw new FormatException("the texture is incomplete");
        var head = MemoryMarshal.Cast<byte, int>(bytes.AsSpan(0, HeadSize));
        // The cast drops an incomplete texel at the end, so the check below compares whole texels:
        // a 2 x 2 x 2 texture needs exactly 8.
        var texels = MemoryMarshal.Cast<byte, Color32>(bytes.AsSpan(HeadSize));
        if (Math.Min(head[0], Math.Min(head[1], head[2])) <= 0 || (long)head[0] * head[1] * head[2] != texels.Length)
            throw new FormatException("the texture is incomplete");
        // The mip bias was written as a float, so its bits are reinterpreted here, not converted.
        var cube = new Texture3D(head[0], head[1], head[2])
        {
            Filter = (TextureFilter)head[3], Wrap = (TextureWrap)head[4], MipBias = BitConverter.Int32BitsToSingle(head[5])
        };
        cube.SetPixels(texels);
        return cube;
    }

    /// <summary>Can be called on any thread.</summary>
    public static Texture2D Read(byte[] bytes)
    {
        var stream = new MemoryStream(bytes);
        using var reader = new BinaryReader(stream);
        try
        {
            var format = (TextureFormat)reader.ReadByte();
            var hasMips = reader.ReadBoolean();
            var kept = (Kept)reader.ReadByte();
            var filter = (TextureFilter)reader.ReadByte();
            var wrap = (TextureWrap)reader.ReadByte();
            var mipBias = reader.ReadSingle();
            int width = reader.ReadInt32(), height = reader.ReadInt32();
            var texels = bytes.AsSpan((int)stream.Position);
            // Width and height matter only for uncompressed formats; a PNG brings its own size.
            var texture = format != TextureFormat.Rgba32 ? new Texture2D(width, height, format, hasMips)
                : kept == Kept.Packed ? Texture2D.KeepPacked(texels, hasMips) : Texture2D.Decode(texels, hasMips);
            if (texture is null) throw new FormatException("its image is damaged");
            if (format != TextureFormat.Rgba32) texture.SetData(texels);
            (texture.IsReadable, texture.Filter, texture.Wrap, texture.MipBias) = (kept == Kept.Readable, filter, wrap, mipBias);
            return texture;
        }
        catch (Exception error) when (error is EndOfStreamException or ArgumentException)
        {
            // Both exceptions become the one type that callers are told to expect; the
            // FormatException thrown above passes through unchanged.
            throw new FormatException("the texture is incomplete", error);
        }
    }
}
