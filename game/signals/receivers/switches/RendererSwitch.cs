using System.Collections.Generic;
using Engine;

/// <summary>Shows and hides the renderers of an object together with its shadows.</summary>
internal sealed class RendererSwitch
{
    public List<Renderer> Renderers { get; } = [];
    public List<BlobShadowCreator> Shadows { get; } = [];

    public void Apply(bool on)
    {
        foreach (var renderer in Renderers)
            if (renderer.Exists()) renderer.Enabled = on;
        foreach (var creator in Shadows)
        {
            if (!creator.Exists()) continue;
            creator.Initialize();
            if (creator.CurrentBlobShadow is { } shadow) shadow.Visible = on;
        }
    }
}
