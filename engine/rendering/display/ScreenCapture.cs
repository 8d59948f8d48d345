using System;
using System.Collections.Generic;
using System.IO;
using System.Runtime.InteropServices;

namespace Engine;

public static class ScreenCapture
{
    private static readonly List<(string Path, int Factor)> Requests = [];

    static ScreenCapture() => CleanStart.Register(() =>
    {
        Requests.Clear();
        Factor = 1;
    });

    /// <summary>The factor by which the current frame is larger than the screen.</summary>
    internal static int Factor { get; private set; } = 1;

    /// <summary>
    /// Saves the next finished frame, including the interface, as a PNG file, enlarged by a factor. The file only appears once it is
    /// complete.
    /// </summary>
    public static void Capture(string path, int factor = 1)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(factor, 1);
        Requests.Add((Path.GetFullPath(path), factor));
    }

    internal static bool IsAsked => Requests.Count > 0;

    /// <summary>
    /// Factor by which the next frame is enlarged for a screenshot; 1 if none is requested. The interface prepares its glyphs for this
    /// size.
    /// </summary>
    internal static int NextFactor => Requests.Count > 0 ? Requests[0].Factor : 1;

    internal static void BeginFrame() => Factor = NextFactor;

    /// <summary>
    /// Saves the requested screenshots that need the size of this frame. Requests for other sizes are handled in later frames.
    /// </summary>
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
                EngineLog.Error($"The image {path} can't be written: {error.Message}");
            }
        }
    }

    private static byte[] Encode(RenderTexture screen)
    {
        // The graphics card converts the colours to bytes faster than the processor.
        var bytes = TemporaryTextures.Get(screen.Width, screen.Height, 0, TextureFormat.Rgba32);
        ImageCopy.Copy(screen, bytes);
        var picture = bytes.ReadBack();
        TemporaryTextures.Return(bytes);
        var texels = MemoryMarshal.Cast<byte, Color32>(picture.GetData()).ToArray();
        // Alpha only depends on what was drawn last, so the image is made opaque.
        for (var i = 0; i < texels.Length; i++) texels[i].a = 255;
        picture.SetPixels(texels);
        return picture.EncodePng();
    }

    private static void Write(string path, byte[] png)
    {
        // The file is written in a single step, because code that waits for the screenshot reads the file as soon as it isn't empty.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        WholeFile.Write(path, png);
    }
}
