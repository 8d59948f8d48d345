using System.IO;
using Engine;

/// <summary>Pictures that cameras make besides those for the screen.</summary>
internal static class CameraPictures
{
    /// <summary>One picture of any size. The camera draws on into what it drew into before.</summary>
    public static RenderTexture Take(Camera camera, int width, int height)
    {
        // As fine as the screen's own picture: what shines is brighter than white, and only that glows.
        var picture = new RenderTexture(width, height, format: TextureFormat.RgbaHalf);
        var usual = camera.Target;
        camera.Target = picture;
        camera.Render();
        camera.Target = usual;
        return picture;
    }

    /// <summary>Into the game's own folder, in place of an older one.</summary>
    public static void Save(RenderTexture picture, string name) =>
        WholeFile.Write(Path.Combine(Folders.PersistentData, name), picture.EncodePng());
}
