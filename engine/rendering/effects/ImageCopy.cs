using System;

namespace Engine;

/// <summary>Draws whole pictures at once, for image callbacks.</summary>
public static class ImageCopy
{
    /// <summary>Copies a picture, through a material if there is one; without a destination it goes to the screen.</summary>
    public static void Blit(Texture? source, RenderTexture? destination, Material? material = null, int pass = -1) => throw new NotImplementedException();
}
