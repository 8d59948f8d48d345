using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A single execution of a command buffer, with the camera's image and the temporary textures in use.</summary>
internal sealed class BufferRun
{
    private readonly List<(int Name, RenderTexture Texture)> temporaries = [];

    public RenderTexture Picture { get; private set; } = null!;

    public void Begin(RenderTexture picture)
    {
        Picture = picture;
        if (Graphics.IsOpen) picture.BindAsTarget();
    }

    /// <summary>Releases all temporary textures that the command buffer hasn't released itself.</summary>
    public void End()
    {
        foreach (var (_, texture) in temporaries) TemporaryTextures.Return(texture);
        temporaries.Clear();
    }

    public Texture? Source(RenderTarget target)
    {
        if (target.IsNothing) return null;
        if (target.Texture is not null) return target.Texture.OrNull();
        if (target.Temporary == 0) return Picture;
        foreach (var (name, texture) in temporaries)
            if (name == target.Temporary) return texture;
        return null;
    }

    public RenderTexture Target(RenderTarget target)
    {
        // Throws if the command's target has been destroyed, because the command would otherwise draw over the camera's own image.
        ObjectDisposedException.ThrowIf(target.Texture is { IsDestroyed: true }, target.Texture!);
        return Source(target) as RenderTexture ?? Picture;
    }

    public void GetTemporary(int name, int width, int height, int depthBits, TextureFilter filter, TextureFormat format)
    {
        ReleaseTemporary(name);
        var texture = TemporaryTextures.Get(width < 0 ? Picture.Width : width, height < 0
            ? Picture.Height : height, depthBits, format, filter);
        temporaries.Add((name, texture));
        // Also global, so that effects can find the texture by its name.
        ShaderGlobals.SetTexture(name, texture);
    }

    public void ReleaseTemporary(int name)
    {
        for (var i = 0; i < temporaries.Count; i++)
        {
            if (temporaries[i].Name != name) continue;
            TemporaryTextures.Return(temporaries[i].Texture);
            temporaries.RemoveAt(i);
            return;
        }
    }
}
