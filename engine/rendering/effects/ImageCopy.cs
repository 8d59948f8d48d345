namespace Engine;

/// <summary>Draws whole pictures at once, for effects and image callbacks.</summary>
public static class ImageCopy
{
    private static Material? plain;

    static ImageCopy() => CleanStart.Register(() => plain = null);

    /// <summary>Copies a picture, through a material if there is one; without a destination into what the present camera draws.</summary>
    public static void Blit(Texture? source, RenderTexture? destination, Material? material = null, int pass = -1)
    {
        var target = destination ?? Drawing.PresentPicture;
        if (target is null) return;
        if (material is null) Copy(source, target);
        else Draw(source, target, material, pass);
    }

    /// <summary>Copies a picture as it is, scaled where the sizes differ.</summary>
    internal static void Copy(Texture? source, RenderTexture destination)
    {
        if (source is null || ReferenceEquals(source, destination)) return;
        Draw(source, destination, plain ??= new Material("Hidden/Copy"), 0);
    }

    /// <summary>Draws a picture through a material. Nothing can be read while it is drawn into, so a picture drawn onto itself reads a copy.</summary>
    internal static void Draw(Texture? source, RenderTexture destination, Material material, int pass)
    {
        if (!Graphics.IsOpen || material.IsDestroyed || destination.IsDestroyed) return;
        RenderTexture? copy = null;
        if (ReferenceEquals(source, destination))
        {
            copy = TemporaryTextures.Get(destination.Width, destination.Height, 0, destination.Format, destination.Filter);
            Copy(source, copy);
            source = copy;
        }

        destination.BindAsTarget();
        Painter.DrawPicture(source, material, pass);
        if (copy is not null) TemporaryTextures.Return(copy);
    }
}
