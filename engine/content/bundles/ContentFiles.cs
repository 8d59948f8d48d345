using System;
using System.IO;

namespace Engine;

/// <summary>The kinds of files in a bundle, by their extensions.</summary>
public static class ContentFiles
{
    public const string Scene = ".scene";
    public const string Template = ".template";
    public const string Data = ".asset";

    /// <summary>Decodes a picture or a sound; all other files are texts. Runs on a worker. Damaged files raise an error.</summary>
    public static EngineObject Decode(string path, byte[] bytes)
    {
        var extension = Path.GetExtension(path).ToLowerInvariant();
        var name = Path.GetFileNameWithoutExtension(path);
        EngineObject decoded = extension switch
        {
            ".png" or ".jpg" or ".jpeg" or ".gif" =>
                Texture2D.Decode(bytes) ?? throw new FormatException("it is no picture that can be read"),
            TextureFile.Extension => TextureFile.Read(bytes),
            TextureFile.CubeExtension => TextureFile.ReadCube(bytes),
            SoundFile.Extension or ".ogg" or ".wav" or ".mp3" => AudioClip.Decode(name, bytes, extension),
            _ => new TextAsset(bytes),
        };
        decoded.Name = name;
        return decoded;
    }
}
