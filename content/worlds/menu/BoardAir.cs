using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Lets particles float behind the cards: a camera of their own draws them onto a texture, which hangs on the board.</summary>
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
