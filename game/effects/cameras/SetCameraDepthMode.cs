using Engine;

/// <summary>Lets a camera keep the depths of its picture for the shaders.</summary>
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
