using System;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>A texture from an image file, from raw bytes or created by code.</summary>
public sealed unsafe class Texture2D : Texture
{
    /// <summary>Maximum width and height in pixels. A larger image can only be a damaged or malicious file.</summary>
    private const int MostPixels = 8192;

    // The image file, for textures that stay compressed in memory.
    private readonly byte[]? packed;
    private byte[]? data;
    private bool isStale = true;

    // The rows that have changed since the last upload.
    private int staleFrom, staleTo;

    public Texture2D(int width, int height, TextureFormat format = TextureFormat.Rgba32, bool mips = false)
        : this(width, height, format, mips, packed: null) => data = new byte[width * height * BytesPerTexel(format)];

    private Texture2D(int width, int height, TextureFormat format, bool mips, byte[]? packed)
    {
        if (width <= 0 || height <= 0) throw new ArgumentOutOfRangeException(nameof(width),
            $"The width and height of a texture must be above 0, but are {width} and {height}.");
        Width = width;
        Height = height;
        Format = format;
        HasMips = mips;
        this.packed = packed;
        staleTo = height;
    }

    public TextureFormat Format { get; }
    public bool HasMips { get; }

    /// <summary>
    /// Whether texels can still be read and changed after the upload to the graphics card. If not, they are removed from memory after the
    /// upload.
    /// </summary>
    public bool IsReadable { get; set; } = true;

    /// <summary>
    /// Whether the image file stays compressed in memory and is only decoded while the texture is being drawn. Intended for large images
    /// that are rarely visible. Their texels can't be read.
    /// </summary>
    public bool IsKeptPacked { get; set; }

    /// <summary>Increases with each change of the image.</summary>
    internal int Changes { get; private set; }

    private protected override bool HasLevels => HasMips;
    private protected override bool IsStale => isStale;

    /// <summary>Creates a texture from a PNG, JPG or GIF file. Returns null for other data.</summary>
    public static Texture2D? Decode(ReadOnlySpan<byte> picture, bool mips = true, bool readable = false)
    {
        using var codec = Open(picture);
        if (codec is null) return null;
        var texture = new Texture2D(codec.Info.Width, codec.Info.Height, TextureFormat.Rgba32, mips)
        {
            IsReadable = readable, Filter = mips ? TextureFilter.SmoothMips : TextureFilter.Smooth
        };
        return texture.Unpack(codec) ? texture : null;
    }

    /// <summary>
    /// Creates a texture that stays compressed in memory (see <see cref="IsKeptPacked"/>). Returns null if the data isn't an image.
    /// </summary>
    internal static Texture2D? KeepPacked(ReadOnlySpan<byte> picture, bool mips)
    {
        using var codec = Open(picture);
        return codec is null ? null : new Texture2D(codec.Info.Width, codec.Info.Height, TextureFormat.Rgba32, mips, picture.ToArray())
        {
            IsReadable = false, IsKeptPacked = true
        };
    }

    /// <summary>Returns the colour of a pixel. For positions outside the image, the wrap mode determines which pixel is used.</summary>
    public Color GetPixel(int x, int y)
    {
        var texels = Readable();
        var index = (Inside(y, Height) * Width + Inside(x, Width)) * BytesPerTexel(Format);
        switch (Format)
        {
            case TextureFormat.Alpha8:
                return new Color(1f, 1f, 1f, texels[index] / 255f);
            case TextureFormat.RgbaHalf:
                var halves = MemoryMarshal.Cast<byte, Half>(texels.AsSpan(index, 8));
                return new Color((float)halves[0], (float)halves[1], (float)halves[2], (float)halves[3]);
            case TextureFormat.RgbaFloat:
                return MemoryMarshal.Read<Color>(texels.AsSpan(index));
            default:
                return MemoryMarshal.Read<Color32>(texels.AsSpan(index));
        }
    }

    public void SetPixel(int x, int y, Color color)
    {
        var texels = Readable();
        y = Inside(y, Height);
        var place = texels.AsSpan((y * Width + Inside(x, Width)) * BytesPerTexel(Format));
        switch (Format)
        {
            case TextureFormat.Alpha8:
                place[0] = ((Color32)color).a;
                break;
            case TextureFormat.RgbaHalf:
                var halves = MemoryMarshal.Cast<byte, Half>(place);
                (halves[0], halves[1], halves[2], halves[3]) = ((Half)color.r, (Half)color.g, (Half)color.b, (Half)color.a);
                break;
            case TextureFormat.RgbaFloat:
                MemoryMarshal.Write(place, in color);
                break;
            default:
                MemoryMarshal.Write(place, (Color32)color);
                break;
        }

        MarkStale(y, y + 1);
    }

    /// <summary>Replaces the whole image, in the texture's own format, starting with the lowest row.</summary>
    public void SetData(ReadOnlySpan<byte> texels)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        data ??= new byte[Width * Height * BytesPerTexel(Format)];
        if (texels.Length != data.Length)
            throw new ArgumentException($"The texture {Name} needs {data.Length} bytes, but got {texels.Length}.", nameof(texels));
        texels.CopyTo(data);
        MarkStale(0, Height);
    }

    public void SetPixels(ReadOnlySpan<Color32> texels) => SetData(MemoryMarshal.AsBytes(texels));

    /// <summary>
    /// Replaces a part of the image, starting with the lowest row. <paramref name="bytesPerRow"/> is the distance between two rows. It is
    /// negative if the data starts with the top row.
    /// </summary>
    public void SetRegion(int x, int y, int width, int height, ReadOnlySpan<byte> texels, int bytesPerRow)
    {
        var size = BytesPerTexel(Format);
        var target = Readable();
        for (var row = 0; row < height; row++)
        {
            var from = bytesPerRow >= 0 ? row * bytesPerRow : (height - 1 - row) * -bytesPerRow;
            texels.Slice(from, width * size).CopyTo(target.AsSpan(((y + row) * Width + x) * size));
        }

        MarkStale(y, y + height);
    }

    /// <summary>Returns all texels in the texture's own format, starting with the lowest row.</summary>
    public ReadOnlySpan<byte> GetData() => Readable();

    public byte[] EncodePng()
    {
        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var texels = new Color32[Width * Height];
        for (var y = 0; y < Height; y++)
        {
            var row = texels.AsSpan((Height - 1 - y) * Width, Width);
            if (Format == TextureFormat.Rgba32) MemoryMarshal.Cast<byte, Color32>(Readable().AsSpan(y * Width * 4, Width * 4)).CopyTo(row);
            else
                for (var x = 0; x < Width; x++) row[x] = GetPixel(x, y);
        }

        fixed (Color32* first = texels)
        {
            using var map = new SKPixmap(info, (nint)first);
            // Higher compression takes ten times as long and saves little.
            using var png = map.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))
                ?? throw new InvalidOperationException($"The texture {Name} can't be encoded as PNG.");
            return png.ToArray();
        }
    }

    internal static int BytesPerTexel(TextureFormat format) => format switch
    {
        TextureFormat.Alpha8 => 1,
        TextureFormat.RgbaHalf => 8,
        TextureFormat.RgbaFloat => 16,
        _ => 4
    };

    internal static (InternalFormat Stored, PixelFormat Layout, PixelType Type) GlFormat(TextureFormat format) => format switch
    {
        TextureFormat.Alpha8 => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
        TextureFormat.RgbaHalf => (InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.HalfFloat),
        TextureFormat.RgbaFloat => (InternalFormat.Rgba32f, PixelFormat.Rgba, PixelType.Float),
        _ => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
    };

    /// <summary>Keeps only the compressed file in memory until the texture is drawn again.</summary>
    internal void Pack() => Release();

    private protected override void Upload(bool fresh)
    {
        if (packed is not null && data is null)
        {
            data = new byte[Width * Height * BytesPerTexel(Format)];
            using var codec = Open(packed);
            if (codec is null || !Unpack(codec)) EngineLog.Error($"The image {Name} is damaged and only partly shown.");
            UnpackedPictures.Add(this);
        }

        var gl = Graphics.Gl;
        var (stored, layout, type) = GlFormat(Format);
        fixed (byte* texels = data)
        {
            if (fresh)
            {
                gl.TexImage2D(TextureTarget.Texture2D, 0, stored, (uint)Width, (uint)Height, 0, layout, type, texels);
                if (Format == TextureFormat.Alpha8)
                {
                    // The single byte becomes the alpha of a white texel, for texts and masks.
                    gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleA, (int)GLEnum.Red);
                    gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleR, (int)GLEnum.One);
                    gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleG, (int)GLEnum.One);
                    gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleB, (int)GLEnum.One);
                }
            }
            else
            {
                gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, staleFrom, (uint)Width, (uint)(staleTo - staleFrom), layout, type,
                    texels + staleFrom * Width * BytesPerTexel(Format));
            }
        }

        if (HasMips) gl.GenerateMipmap(TextureTarget.Texture2D);
        isStale = false;
        staleFrom = Height;
        staleTo = 0;
        if (!IsReadable) data = null;
    }

    private static SKCodec? Open(ReadOnlySpan<byte> picture)
    {
        // The data is copied, because the decoder reads it until the decoder is disposed.
        using var stored = SKData.CreateCopy(picture);
        var codec = SKCodec.Create(stored);
        if (codec is null || (codec.Info.Width <= MostPixels && codec.Info.Height <= MostPixels)) return codec;
        codec.Dispose();
        return null;
    }

    private bool Unpack(SKCodec codec)
    {
        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        fixed (byte* texels = data)
            if (codec.GetPixels(info, (nint)texels) is not (SKCodecResult.Success or SKCodecResult.IncompleteInput)) return false;
        FlipRows();
        return true;
    }

    private byte[] Readable()
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        return data ?? throw new InvalidOperationException(
            $"The pixels of the texture {Name} are no longer in memory. Set IsReadable to keep them.");
    }

    private void MarkStale(int from, int to)
    {
        isStale = true;
        Changes++;
        staleFrom = Math.Min(staleFrom, from);
        staleTo = Math.Max(staleTo, to);
    }

    private int Inside(int at, int size)
    {
        if ((uint)at < (uint)size) return at;
        if (Wrap == TextureWrap.Clamp) return Math.Clamp(at, 0, size - 1);
        var period = Wrap == TextureWrap.Mirror ? size * 2 : size;
        at = (at % period + period) % period;
        return at < size ? at : period - 1 - at;
    }

    private void FlipRows()
    {
        var length = Width * BytesPerTexel(Format);
        var row = new byte[length];
        var rows = data!;
        for (var y = 0; y < Height / 2; y++)
        {
            Span<byte> low = rows.AsSpan(y * length, length), high = rows.AsSpan((Height - 1 - y) * length, length);
            low.CopyTo(row);
            high.CopyTo(low);
            row.CopyTo(high);
        }
    }
}
