using System;
using System.Collections.Generic;
using System.IO;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Takes pictures of the screen.</summary>
public static class ScreenCapture
{
    private static readonly List<(string Path, int Factor)> Requests = [];

    static ScreenCapture() => CleanStart.Register(() =>
    {
        Requests.Clear();
        Factor = 1;
    });

    /// <summary>By how much the frame that is being drawn is larger than the screen.</summary>
    internal static int Factor { get; private set; } = 1;

    /// <summary>Writes the next finished frame with its interface as a PNG, enlarged by a whole factor. The file
    /// appears only once it is complete.</summary>
    public static void Capture(string path, int factor = 1)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(factor, 1);
        Requests.Add((Path.GetFullPath(path), factor));
    }

    internal static bool IsAsked => Requests.Count > 0;

    /// <summary>The factor of the picture that comes next; the interface prepares its letters for it.</summary>
    internal static int NextFactor => Requests.Count > 0 ? Requests[0].Factor : 1;

    internal static void BeginFrame() => Factor = NextFactor;

    /// <summary>Writes all pictures that were asked for in this frame's size; others wait for the next.</summary>
    internal static void EndFrame(RenderTexture screen)
    {
        if (Requests.Count == 0) return;
        byte[]? png = null;
        for (var i = 0; i < Requests.Count; i++)
        {
            var (path, factor) = Requests[i];
            if (factor != Factor) continue;
            Requests.RemoveAt(i--);
            try
            {
                Write(path, png ??= Encode(screen));
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                EngineLog.Error($"The picture {path} could not be written: {error.Message}");
            }
        }
    }

    private static byte[] Encode(RenderTexture screen)
    {
        // The card turns light into bytes faster.
        var bytes = TemporaryTextures.Get(screen.Width, screen.Height, 0, TextureFormat.Rgba32);
        ImageCopy.Copy(screen, bytes);
        var picture = bytes.ReadBack();
        TemporaryTextures.Return(bytes);
        var texels = MemoryMarshal.Cast<byte, Color32>(picture.GetData()).ToArray();
        // How see-through the last thing was is of no interest on a screen.
        for (var i = 0; i < texels.Length; i++) texels[i].a = 255;
        picture.SetPixels(texels);
        return picture.EncodePng();
    }

    private static void Write(string path, byte[] png)
    {
        // Who waits for the picture takes the file as soon as it has a byte.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        WholeFile.Write(path, png);
    }
}
