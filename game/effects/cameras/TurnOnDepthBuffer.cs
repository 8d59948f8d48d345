using Engine;

/// <summary>Makes the camera on the same object provide a depth texture for shaders.</summary>
public sealed class TurnOnDepthBuffer : Component
{
    protected override void OnStart() => Get<Camera>()?.DepthTexture = DepthTextureMode.Depth;
}
