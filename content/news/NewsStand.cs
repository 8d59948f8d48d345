using System;
using System.Collections.Generic;
using System.IO;
using System.Reflection;
using Engine;
using SkiaSharp;

namespace Vimbrel.Content;

/// <summary>
/// Creates all files of a small content server, for testing the notice board. The documents are in this folder; images, video and music are
/// generated. Any web server can serve the files.
/// </summary>
public static class NewsStand
{
    /// <summary>
    /// <c>Folder</c> is the folder from which the launcher requests its files. <c>Documents</c> is the prefix of the documents that are
    /// stored as resources in this module.
    /// </summary>
    private const string Folder = "v2/", Documents = "news/";

    private const int PhotoWidth = 960, PhotoHeight = 540, FilmWidth = 640, FilmHeight = 360, PicturesPerSecond = 24, FilmSeconds = 6;

    /// <summary>Returns the content of each file by its path.</summary>
    public static Dictionary<string, byte[]> Make()
    {
        var files = new Dictionary<string, byte[]>();
        var module = typeof(NewsStand).Assembly;
        foreach (var name in module.GetManifestResourceNames())
            if (name.StartsWith(Documents, StringComparison.Ordinal)) files.Add(Folder + name[Documents.Length..], Read(module, name));
        foreach (var (path, draw) in NewsPhotos.All) files.Add(Folder + path, Photograph(PhotoWidth, PhotoHeight, draw));
        foreach (var (name, draw) in NewsPhotos.Icons) files.Add($"{Folder}icons/{name}.png", Cut(128, 128, draw));
        files.Add(Folder + "icons/maker.png", Cut(376, 200, InterfacePictures.MakersCard));
        files.Add(Folder + "vimbrel/logo.png", Cut(800, 240, NewsPhotos.Logo));
        files.Add(Folder + "vimbrel/snippets.png", Cut(256, 64, NewsPhotos.Snippets));
        files.Add(Folder + "vimbrel/music.ogg", Sounds.Title.Stems[(int)Stem.Melody].Encode());
        files.Add(Folder + "lamp-film/film.avi", Film());
        return files;
    }

    public static void Write(string folder)
    {
        foreach (var (path, content) in Make())
        {
            var file = Path.Combine(folder, path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, content);
        }
    }

    private static byte[] Read(Assembly module, string name)
    {
        using var source = module.GetManifestResourceStream(name)!;
        var content = new byte[source.Length];
        source.ReadExactly(content);
        return content;
    }

    private static byte[] Photograph(int width, int height, Action<PaperPicture> draw) =>
        Draw(width, height, draw, SKColors.Black, SKEncodedImageFormat.Jpeg);

    private static byte[] Cut(int width, int height, Action<PaperPicture> draw) =>
        Draw(width, height, draw, SKColors.Transparent, SKEncodedImageFormat.Png);

    private static byte[] Draw(int width, int height, Action<PaperPicture> draw, SKColor ground, SKEncodedImageFormat format)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        Draw(surface.Canvas, width, height, draw, ground);
        using var drawn = surface.Snapshot();
        using var file = drawn.Encode(format, 85);
        return file.ToArray();
    }

    /// <summary>Draws an image. The x coordinates run from -1 to 1; the range of y depends on the image's aspect ratio.</summary>
    private static void Draw(SKCanvas canvas, int width, int height, Action<PaperPicture> draw, SKColor ground)
    {
        canvas.Clear(ground);
        canvas.Save();
        canvas.Translate(0f, (height - width) / 2f);
        draw(new PaperPicture(canvas, width));
        canvas.Restore();
    }

    private static byte[] Film()
    {
        var film = new AviWriter(FilmWidth, FilmHeight, PicturesPerSecond, quality: 80);
        var info = new SKImageInfo(FilmWidth, FilmHeight, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var surface = SKSurface.Create(info);
        var texels = new byte[info.BytesSize];
        const int pictures = FilmSeconds * PicturesPerSecond;
        for (var i = 0; i < pictures; i++)
        {
            var time = (float)i / pictures;
            Draw(surface.Canvas, FilmWidth, FilmHeight, p => NewsPhotos.Lamp(p, time), SKColors.Black);
            surface.Flush();
            using var drawn = surface.Snapshot();
            unsafe
            {
                fixed (byte* target = texels) drawn.ReadPixels(info, (nint)target);
            }

            film.Add(texels);
        }

        film.SetSound(Hum());
        return film.ToArray();
    }

    /// <summary>Returns the music box tune that accompanies the video, in stereo with 48,000 samples per second and channel.</summary>
    private static float[] Hum()
    {
        const int rate = 48000;
        var tune = Sounds.Title.Stems[(int)Stem.Melody];
        var samples = new float[FilmSeconds * tune.SampleRate * tune.Channels];
        tune.Read(samples, 0);
        var sound = new float[FilmSeconds * rate * 2];
        for (var i = 0; i < sound.Length; i++)
            sound[i] = samples[(int)((double)(i / 2) / rate * tune.SampleRate) * tune.Channels + i % 2 * (tune.Channels - 1)];
        return sound;
    }
}
