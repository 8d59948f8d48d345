using System;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>A picture from a file, from bytes or from code.</summary>
public sealed unsafe class Texture2D : Texture
{
    /// <summary>What is larger is no picture of a game but a broken or hostile file.</summary>
    private const int MostPixels = 8192;

    // The file of a picture that is kept packed.
    private readonly byte[]? packed;
    private byte[]? data;
    private bool isStale = true;

    // The rows that have changed since the last upload.
    private int staleFrom, staleTo;

    public Texture2D(int width, int height, TextureFormat format = TextureFormat.Rgba32, bool mips = false)
        : this(width, height, format, mips, packed: null) => data = new byte[width * height * BytesPerTexel(format)];

    private Texture2D(int width, int height, TextureFormat format, bool mips, byte[]? packed)
    {
        if (width <= 0 || height <= 0) throw new ArgumentOutOfRangeException(nameof(width), "A texture needs a size above 0.");
        Width = width;
        Height = height;
        Format = format;
        HasMips = mips;
        this.packed = packed;
        staleTo = height;
    }

    public TextureFormat Format { get; }
    public bool HasMips { get; }

    /// <summary>Whether texels can still be read and changed after the texture has gone to the graphics card;
    /// otherwise they are dropped then.</summary>
    public bool IsReadable { get; set; } = true;

    /// <summary>For large pictures that are seldom seen: from the bundle on they lie packed in memory, and are unpacked only while somebody
    /// draws them. Nobody can read their texels.</summary>
    public bool IsKeptPacked { get; set; }

    /// <summary>Grows with every change of the picture.</summary>
    internal int Changes { get; private set; }

    private protected override bool HasLevels => HasMips;
    private protected override bool IsStale => isStale;

    /// <summary>Reads a PNG, JPG or GIF; nothing when the bytes are none of these.</summary>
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

    /// <summary>A picture file that <see cref="IsKeptPacked"/>; nothing when it is none.</summary>
    internal static Texture2D? KeepPacked(ReadOnlySpan<byte> picture, bool mips)
    {
        using var codec = Open(picture);
        return codec is null ? null : new Texture2D(codec.Info.Width, codec.Info.Height, TextureFormat.Rgba32, mips, picture.ToArray())
        {
            IsReadable = false, IsKeptPacked = true
        };
    }

    /// <summary>One texel; outside the picture the wrap mode decides.</summary>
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

    /// <summary>Replaces the whole picture, lowest row first, in the texture's own format.</summary>
    public void SetData(ReadOnlySpan<byte> texels)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        data ??= new byte[Width * Height * BytesPerTexel(Format)];
        if (texels.Length != data.Length)
            throw new ArgumentException($"{Name} takes {data.Length} bytes, not {texels.Length}.", nameof(texels));
        texels.CopyTo(data);
        MarkStale(0, Height);
    }

    public void SetPixels(ReadOnlySpan<Color32> texels) => SetData(MemoryMarshal.AsBytes(texels));

    /// <summary>Replaces a part of the picture, lowest row first; rows lie so many bytes apart, a negative number for
    /// pictures that begin at the top.</summary>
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

    /// <summary>All texels in the texture's own format, lowest row first.</summary>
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
            // Strong compression takes ten times as long and saves little.
            using var png = map.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))
                ?? throw new InvalidOperationException($"{Name} cannot be written as a PNG.");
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

    /// <summary>Only the packed file stays in memory, until somebody draws the picture again.</summary>
    internal void Pack() => Release();

    private protected override void Upload(bool fresh)
    {
        if (packed is not null && data is null)
        {
            data = new byte[Width * Height * BytesPerTexel(Format)];
            using var codec = Open(packed);
            if (codec is null || !Unpack(codec)) EngineLog.Error($"The picture {Name} is damaged and shows only in part.");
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
                    // One byte of opacity on white, as text and masks need it.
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
        // The codec keeps the bytes for as long as it needs them.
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
        return data ?? throw new InvalidOperationException($"The texels of {Name} are no longer at hand. Mark the texture as readable.");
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
