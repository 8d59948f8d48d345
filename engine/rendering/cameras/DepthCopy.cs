using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Shows the distances of a camera's picture to effects as "_CameraDepthTexture".</summary>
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

    /// <summary>The depths of a picture as they are now, to be read while it is drawn into.</summary>
    public static Texture Of(RenderTexture picture)
    {
        if (copy is null || copy.Width != picture.Width || copy.Height != picture.Height)
        {
            copy?.Destroy();
            // Nobody looks at its colours.
            copy = new RenderTexture(picture.Width, picture.Height, 24, TextureFormat.Alpha8) { Name = "Depth" };
        }

        ImageCopy.CopyTexels(picture, copy, ClearBufferMask.DepthBufferBit);
        picture.BindAsTarget();
        return copy.Depth!;
    }
}
