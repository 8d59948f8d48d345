using System;
using System.IO;

namespace Engine;

/// <summary>The file types in a bundle, by extension.</summary>
public static class ContentFiles
{
    public const string Scene = ".scene";
    public const string Template = ".template";
    public const string Data = ".asset";

    /// <summary>
    /// Decodes an image or sound; all other files are treated as text. Called on a worker thread. Throws if the file is damaged.
    /// </summary>
    public static EngineObject Decode(string path, byte[] bytes)
    {
        var extension = Path.GetExtension(path).ToLowerInvariant();
        var name = Path.GetFileNameWithoutExtension(path);
        EngineObject decoded = extension switch
        {
            ".png" or ".jpg" or ".jpeg" or ".gif" =>
                Texture2D.Decode(bytes) ?? throw new FormatException("it isn't a supported image"),
            TextureFile.Extension => TextureFile.Read(bytes),
            TextureFile.CubeExtension => TextureFile.ReadCube(bytes),
            SoundFile.Extension or ".ogg" or ".wav" or ".mp3" => AudioClip.Decode(name, bytes, extension),
            _ => new TextAsset(bytes),
        };
        decoded.Name = name;
        return decoded;
    }
}
