using System;
using Engine;

namespace Quenby.Launcher;

/// <summary>A downloaded picture, or a film that plays on a texture.</summary>
public sealed class Visual : IDisposable
{
    /// <summary>Seen much smaller than it is, a picture would look soft.</summary>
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

    /// <summary>Plays a film on, or lets it stand.</summary>
    public void Play(bool state)
    {
        if (!Video.Exists()) return;
        if (state) Video.Play();
        else Video.Pause();
    }

    public void Stop() => Video.OrNull()?.Stop();

    /// <summary>Ends a film. A picture may still be on the screen: it goes when nobody shows it any more.</summary>
    public void Dispose()
    {
        Video.OrNull()?.Destroy();
        Video = null;
    }
}
