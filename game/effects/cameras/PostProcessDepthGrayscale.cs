using Engine;

/// <summary>Draws a camera's picture through a material that may read its depths.</summary>
public sealed class PostProcessDepthGrayscale : Component
{
    public Material? mat;

    protected override void OnStart() => Get<Camera>()?.DepthTexture = DepthTextureMode.Depth;
    protected override void OnRenderImage(RenderTexture source, RenderTexture? destination) =>
        ImageCopy.Blit(source, destination, mat.OrNull());
}
