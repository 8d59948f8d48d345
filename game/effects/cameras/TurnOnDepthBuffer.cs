using Engine;

/// <summary>The same, always with depths.</summary>
public sealed class TurnOnDepthBuffer : Component
{
    protected override void OnStart() => Get<Camera>()?.DepthTexture = DepthTextureMode.Depth;
}
