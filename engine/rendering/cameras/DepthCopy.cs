using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Provides the depth of a camera's image to effects as "_CameraDepthTexture".</summary>
internal static class DepthCopy
{
    private static readonly int TextureId = ShaderProperty.Of("_CameraDepthTexture");
    private static RenderTexture? copy;

    static DepthCopy() => CleanStart.Register(() =>
    {
        copy?.Destroy();
        copy = null;
    });

    public static void Publish(RenderTexture picture) => ShaderGlobals.SetTexture(TextureId, Of(picture));

    /// <summary>Returns a copy of the image's current depth, which can be read while the image is being drawn into.</summary>
    public static Texture Of(RenderTexture picture)
    {
        if (copy is null || copy.Width != picture.Width || copy.Height != picture.Height)
        {
            copy?.Destroy();
            // The colours aren't used, so the smallest format is enough.
            copy = new RenderTexture(picture.Width, picture.Height, 24, TextureFormat.Alpha8) { Name = "Depth" };
        }

        ImageCopy.CopyTexels(picture, copy, ClearBufferMask.DepthBufferBit);
        picture.BindAsTarget();
        return copy.Depth!;
    }
}
