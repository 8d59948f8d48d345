using Engine;

/// <summary>Makes a camera provide a depth texture for shaders.</summary>
public sealed class SetCameraDepthMode : Component
{
    public DepthTextureMode depthTextureMode = DepthTextureMode.Depth;
    public Camera? camera;

    protected override void OnReset() => camera = Get<Camera>();

    protected override void OnEnabled()
    {
        if (!camera.Exists()) camera = Get<Camera>();
        camera?.DepthTexture = depthTextureMode;
    }
}
