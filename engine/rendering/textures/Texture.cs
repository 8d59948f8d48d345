using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Base class of images on the graphics card, starting with the lowest row.</summary>
public abstract class Texture : EngineObject
{
    private GraphicsHandle? handle;
    private (TextureFilter, TextureWrap, float, int) sampling;

    public int Width { get; private protected set; }
    public int Height { get; private protected set; }
    public TextureFilter Filter { get; set; } = TextureFilter.Smooth;
    public TextureWrap Wrap { get; set; } = TextureWrap.Repeat;

    /// <summary>Offset for the mipmap level. Positive values look softer, negative values sharper.</summary>
    public float MipBias { get; set; }

    /// <summary>The last frame in which the texture was used for drawing.</summary>
    internal int LastShown { get; private set; }

    private protected virtual TextureTarget TargetKind => TextureTarget.Texture2D;

    /// <summary>Whether the texture has mipmaps.</summary>
    private protected virtual bool HasLevels => false;

    public override void Destroy()
    {
        base.Destroy();
        Release();
    }

    /// <summary>Updates the copy on the graphics card, and returns its ID there.</summary>
    internal uint Prepare()
    {
        LastShown = Time.FrameCount;
        if (handle is not { IsValid: true })
        {
            handle = new GraphicsHandle(GraphicsHandle.Kind.Texture, Graphics.Gl.GenTexture());
            DrawState.BindToChange(TargetKind, handle.Id);
            sampling = (TextureFilter.Smooth, TextureWrap.Repeat, float.NaN, 0);
            Upload(fresh: true);
        }
        else if (IsStale)
        {
            DrawState.BindToChange(TargetKind, handle.Id);
            Upload(fresh: false);
        }

        // The stored settings of a new texture contain NaN, which isn't equal to any value. The settings are therefore always applied the
        // first time.
        var limit = HasLevels ? Display.TextureMipLimit : 0;
        if (sampling != (Filter, Wrap, MipBias, limit)) ApplySampling(limit);
        return handle.Id;
    }

    /// <summary>Swaps the contents of two textures of the same size and format without copying them.</summary>
    internal static void SwapPictures(Texture a, Texture b)
    {
        (a.handle, b.handle) = (b.handle, a.handle);
        (a.sampling, b.sampling) = (b.sampling, a.sampling);
    }

    /// <summary>Frees the copy on the graphics card.</summary>
    private protected void Release()
    {
        handle?.Release();
        handle = null;
    }

    private protected abstract bool IsStale { get; }

    /// <summary>Uploads the texels to the currently bound texture.</summary>
    private protected abstract void Upload(bool fresh);

    private void ApplySampling(int limit)
    {
        var gl = Graphics.Gl;
        sampling = (Filter, Wrap, MipBias, limit);
        DrawState.BindToChange(TargetKind, handle!.Id);
        var near = Filter == TextureFilter.Nearest;
        var small = !HasLevels ? near ? GLEnum.Nearest : GLEnum.Linear
            : near ? GLEnum.NearestMipmapNearest : Filter == TextureFilter.Smooth ? GLEnum.LinearMipmapNearest : GLEnum.LinearMipmapLinear;
        var wrap = (int)(Wrap switch
        {
            TextureWrap.Clamp => GLEnum.ClampToEdge,
            TextureWrap.Mirror => GLEnum.MirroredRepeat,
            _ => GLEnum.Repeat
        });
        gl.TexParameter(TargetKind, TextureParameterName.TextureMagFilter, (int)(near ? GLEnum.Nearest : GLEnum.Linear));
        gl.TexParameter(TargetKind, TextureParameterName.TextureMinFilter, (int)small);
        gl.TexParameter(TargetKind, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TargetKind, TextureParameterName.TextureWrapT, wrap);
        gl.TexParameter(TargetKind, TextureParameterName.TextureWrapR, wrap);
        if (!HasLevels) return;
        gl.TexParameter(TargetKind, TextureParameterName.TextureLodBias, MipBias);
        gl.TexParameter(TargetKind, TextureParameterName.TextureMinLod, (float)limit);
    }
}
