using System;
using System.Collections;
using System.IO;
using System.Runtime.InteropServices;
using Engine;

/// <summary>
/// Records a particle effect as a row of images in one texture, for use as a sprite sheet. Each image is rendered on white and on black, to
/// calculate its transparency.
/// </summary>
public sealed class ParticleSpriteCreator : Component
{
    public ParticleSystem particles = null!;

    /// <summary>Number of images per second.</summary>
    public int frameRate = 30;

    /// <summary>The recorded area, relative to this object.</summary>
    public Bounds bounds = new(Vector3.Zero, Vector3.One);

    /// <summary>Path of the file, relative to the game's data folder.</summary>
    public string outputPath = "Particles.png";

    public void MakeTexture() => StartRoutine(Film());

    private IEnumerator Film()
    {
        if (!Camera.Main.Exists())
        {
            this.Error("No Camera Found");
            yield break;
        }

        var camera = Camera.Main;
        var area = OnScreen(camera);
        var count = Math.Max(1, (int)(particles.Duration * frameRate));
        var strip = new Texture2D(area.Width * count, area.Height);
        for (var i = 0; i < count; i++)
        {
            particles.Simulate((float)i / frameRate);
            yield return Wait.FrameEnd;
            if (!camera.Exists()) yield break;
            var frame = SeeThrough(Take(camera, area, Color.White), Take(camera, area, Color.Black));
            strip.SetRegion(i * area.Width, 0, area.Width, area.Height, MemoryMarshal.AsBytes<Color32>(frame), area.Width * 4);
        }

        var path = Path.Combine(Folders.PersistentData, outputPath);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        WholeFile.Write(path, strip.EncodePng());
        strip.Destroy();
    }

    private (int X, int Y, int Width, int Height) OnScreen(Camera camera)
    {
        Vector3 low = Vector3.PositiveInfinity, high = -Vector3.PositiveInfinity;
        for (var i = 0; i < 8; i++)
        {
            var corner = new Vector3((i & 1) == 0 ? bounds.Min.x : bounds.Max.x, (i & 2) == 0 ? bounds.Min.y : bounds.Max.y,
                (i & 4) == 0 ? bounds.Min.z : bounds.Max.z);
            var seen = camera.WorldToScreen(Transform.TransformPoint(corner));
            (low, high) = (Vector3.Min(low, seen), Vector3.Max(high, seen));
        }

        int x = Math.Clamp((int)low.x, 0, camera.PixelWidth - 1), y = Math.Clamp((int)low.y, 0, camera.PixelHeight - 1);
        return (x, y, Math.Clamp((int)high.x - x, 1, camera.PixelWidth - x), Math.Clamp((int)high.y - y, 1, camera.PixelHeight - y));
    }

    private static Color[] Take(Camera camera, (int X, int Y, int Width, int Height) area, Color ground)
    {
        var usual = (camera.Clear, camera.ClearColor);
        (camera.Clear, camera.ClearColor) = (CameraClear.Color, ground);
        var picture = CameraPictures.Take(camera, camera.PixelWidth, camera.PixelHeight);
        (camera.Clear, camera.ClearColor) = usual;
        var shown = picture.ReadBack();
        picture.Destroy();
        var pixels = new Color[area.Width * area.Height];
        for (var i = 0; i < pixels.Length; i++) pixels[i] = shown.GetPixel(area.X + i % area.Width, area.Y + i / area.Width);
        shown.Destroy();
        return pixels;
    }

    /// <summary>
    /// Calculates the transparency of an image from its copies on white and on black. Pixels that are equal in both are opaque.
    /// </summary>
    private static Color32[] SeeThrough(Color[] onWhite, Color[] onBlack)
    {
        var pixels = new Color32[onWhite.Length];
        for (var i = 0; i < pixels.Length; i++)
        {
            var alpha = Math.Clamp(1f + onBlack[i].r - onWhite[i].r, 0f, 1f);
            pixels[i] = alpha > 0f ? (onBlack[i] * (1f / alpha)).WithAlpha(alpha) : default;
        }

        return pixels;
    }
}
