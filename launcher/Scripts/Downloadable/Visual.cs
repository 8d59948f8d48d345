using System;
using Engine;

namespace Quenby.Launcher;

/// <summary>A downloaded image, or a video that plays on a texture.</summary>
public sealed class Visual : IDisposable
{
    /// <summary>Mipmap bias. A negative value keeps images sharp when shown much smaller than their original size.</summary>
    private const float Sharpness = -0.5f;

    private readonly Texture? picture;

    public Visual(Texture2D picture)
    {
        this.picture = picture;
        (picture.MipBias, picture.Wrap) = (Sharpness, TextureWrap.Clamp);
    }

    public Visual(VideoPlayer player) => Video = player;

    public Texture? Texture => picture.OrNull() ?? Video.OrNull()?.Texture;
    public VideoPlayer? Video { get; private set; }
    public bool HasContent => Texture is not null;

    /// <summary>Continues or pauses the video.</summary>
    public void Play(bool state)
    {
        if (!Video.Exists()) return;
        if (state) Video.Play();
        else Video.Pause();
    }

    public void Stop() => Video.OrNull()?.Stop();

    /// <summary>Releases the video player. An image may still be visible, so it is left to the garbage collector.</summary>
    public void Dispose()
    {
        Video.OrNull()?.Destroy();
        Video = null;
    }
}
