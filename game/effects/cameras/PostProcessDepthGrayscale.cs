using Engine;

/// <summary>Draws a camera's image through a material that can read the depth texture.</summary>
public sealed class PostProcessDepthGrayscale : Component
{
    public Material? mat;

    protected override void OnStart() => Get<Camera>()?.DepthTexture = DepthTextureMode.Depth;
    protected override void OnRenderImage(RenderTexture source, RenderTexture? destination) =>
        ImageCopy.Blit(source, destination, mat.OrNull());
}
