using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Shows particles on the notice board. A separate camera renders them to a texture.</summary>
public sealed class BoardAir : Component
{
    public Camera eye = null!;
    public RawImage picture = null!;

    protected override void OnCreated() => picture.Texture = eye.Target = new RenderTexture(960, 540);

    protected override void OnDestroyed()
    {
        picture.Texture?.Destroy();
        (picture.Texture, eye.Target) = (null, null);
    }
}
