using System;
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;
using Engine;
using Silk.NET.OpenGL;

namespace Vimbrel.Tests.Kit;

/// <summary>An image of the game for tests. Images of failed checks are saved in the folder "pictures".</summary>
public sealed class Picture
{
    private readonly Color32[] texels;

    private Picture(Texture2D texture)
    {
        (Width, Height) = (texture.Width, texture.Height);
        texels = new Color32[Width * Height];
        for (var i = 0; i < texels.Length; i++)
        {
            texels[i] = texture.GetPixel(i % Width, i / Width);
            texels[i].a = 255;
        }
    }

    private Picture(int width, int height)
    {
        (Width, Height) = (width, height);
        texels = new Color32[width * height];
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The colour of a pixel, counted from the bottom left.</summary>
    public Color32 this[int x, int y] => texels[y * Width + x];

    /// <summary>Returns the last drawn frame.</summary>
    public static Picture OfScreen()
    {
        // A failed OpenGL call may have no visible effect with this driver, so errors are checked.
        if (Graphics.Gl.GetError() is var error and not GLEnum.NoError)
            throw new InvalidOperationException($"The graphics card reports {error}.");
        return new(Drawing.ScreenTexture!.ReadBack());
    }

    public static Picture Of(RenderTexture texture) => new(texture.ReadBack());

    public static Picture Of(Texture2D texture) => new(texture);

    /// <summary>The share of pixels, 0 to 1, that differ by more than the tolerance in any colour.</summary>
    public double Difference(Picture other, int tolerance = 12)
    {
        if (other.Width != Width || other.Height != Height) return 1.0;
        var different = 0;
        for (var i = 0; i < texels.Length; i++)
        {
            Color32 a = texels[i], b = other.texels[i];
            if (Math.Abs(a.r - b.r) > tolerance || Math.Abs(a.g - b.g) > tolerance || Math.Abs(a.b - b.b) > tolerance) different++;
        }

        return (double)different / texels.Length;
    }

    /// <summary>Returns the difference between the average colours of a square, 0 to 255. Differences in sharpness hardly count.</summary>
    public double Difference(Picture other, int left, int bottom, int size)
    {
        var (red, green, blue) = (0, 0, 0);
        for (var y = bottom; y < bottom + size; y++)
        {
            for (var x = left; x < left + size; x++)
            {
                Color32 a = this[x, y], b = other[x, y];
                (red, green, blue) = (red + a.r - b.r, green + a.g - b.g, blue + a.b - b.b);
            }
        }

        return (Math.Abs(red) + Math.Abs(green) + Math.Abs(blue)) / (3.0 * size * size);
    }

    /// <summary>Saves both images and throws an exception if they differ.</summary>
    public void ShouldMatch(Picture other, string name, double mostDifferent = 0.002)
    {
        var difference = Difference(other);
        if (difference <= mostDifferent) return;
        throw new InvalidOperationException(
            $"{difference:P1} of the pixels differ from the expected image, allowed are {mostDifferent:P1}. "
            + $"Compare {Save(name)} with {other.Save(name + "-expected")}.");
    }

    /// <summary>Saves the image and throws an exception if a condition is false.</summary>
    public void Should(bool isRight, string what, string name)
    {
        if (!isRight) throw new InvalidOperationException($"{what}; see {Save(name)}.");
    }

    /// <summary>Saves the image as a PNG file in the folder "pictures" next to the solution and returns its path.</summary>
    public string Save(string name)
    {
        var folder = Path.Combine(Repository(), "pictures");
        Directory.CreateDirectory(folder);
        var path = Path.Combine(folder, name + ".png");
        var texture = new Texture2D(Width, Height);
        texture.SetData(MemoryMarshal.AsBytes<Color32>(texels));
        File.WriteAllBytes(path, texture.EncodePng());
        return path;
    }

    /// <summary>Arranges images of the same size in rows, starting at the top.</summary>
    public static Picture Sheet(params Picture[][] rows)
    {
        var (width, height) = (rows[0][0].Width, rows[0][0].Height);
        var sheet = new Picture(width * rows.Max(static row => row.Length), height * rows.Length);
        foreach (var (row, pictures) in rows.Index())
            foreach (var (column, picture) in pictures.Index())
                for (var y = 0; y < height; y++)
                    picture.texels.AsSpan(y * width, width)
                        .CopyTo(sheet.texels.AsSpan(((rows.Length - 1 - row) * height + y) * sheet.Width + column * width));
        return sheet;
    }

    private static string Repository()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            if (File.Exists(Path.Combine(at.FullName, "Vimbrel.slnx"))) return at.FullName;
        return Path.GetTempPath();
    }
}
