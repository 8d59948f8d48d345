using Engine;
using QuenbyCore.Rendering;

namespace Vimbrel.Content;

/// <summary>Has the picture behind a glass kept for it, but only as long as the glass is in view.</summary>
internal sealed class SeenThrough : Component
{
    public FrameBufferToGlobalTex behind = null!;

    protected override void OnStart() => behind.Enabled = Get<Renderer>()!.IsVisible;
    protected override void OnBecameVisible() => behind.Enabled = true;
    protected override void OnBecameInvisible() => behind.Enabled = false;
}
