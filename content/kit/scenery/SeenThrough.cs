using Engine;
using QuenbyCore.Rendering;

namespace Vimbrel.Content;

/// <summary>Captures the image behind a lens only while the lens is visible.</summary>
internal sealed class SeenThrough : Component
{
    public FrameBufferToGlobalTex behind = null!;

    protected override void OnStart() => behind.Enabled = Get<Renderer>()!.IsVisible;
    protected override void OnBecameVisible() => behind.Enabled = true;
    protected override void OnBecameInvisible() => behind.Enabled = false;
}
