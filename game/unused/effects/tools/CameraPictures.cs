using System.IO;
using Engine;

/// <summary>Renders images from cameras that aren't shown on the screen.</summary>
internal static class CameraPictures
{
    /// <summary>Renders an image of any size, and restores the camera's previous target.</summary>
    public static RenderTexture Take(Camera camera, int width, int height)
    {
        // The same precision as on the screen: glowing areas are brighter than white, which lower precision couldn't store.
        var picture = new RenderTexture(width, height, format: TextureFormat.RgbaHalf);
        var usual = camera.Target;
        camera.Target = picture;
        camera.Render();
        camera.Target = usual;
        return picture;
    }

    /// <summary>Saves an image in the game's data folder, replacing an existing file.</summary>
    public static void Save(RenderTexture picture, string name) =>
        WholeFile.Write(Path.Combine(Folders.PersistentData, name), picture.EncodePng());
}
