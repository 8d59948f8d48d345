using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A picture on the graphics card. Its first row is the lowest.</summary>
public abstract class Texture : EngineObject
{
    private GraphicsHandle? handle;
    private (TextureFilter, TextureWrap, float, int) sampling;

    public int Width { get; private protected set; }
    public int Height { get; private protected set; }
    public TextureFilter Filter { get; set; } = TextureFilter.Smooth;
    public TextureWrap Wrap { get; set; } = TextureWrap.Repeat;

    /// <summary>Shifts the choice of the smaller copies: above 0 softer, below 0 sharper.</summary>
    public float MipBias { get; set; }

    /// <summary>The last frame in which somebody drew with it.</summary>
    internal int LastShown { get; private set; }

    private protected virtual TextureTarget TargetKind => TextureTarget.Texture2D;

    /// <summary>Whether smaller copies exist on the card.</summary>
    private protected virtual bool HasLevels => false;

    public override void Destroy()
    {
        base.Destroy();
        Release();
    }

    /// <summary>Brings the card's copy up to date and answers its name there.</summary>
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

        // NaN differs from everything, also from itself, so a new texture always gets its settings.
        var limit = HasLevels ? Display.TextureMipLimit : 0;
        if (sampling != (Filter, Wrap, MipBias, limit)) ApplySampling(limit);
        return handle.Id;
    }

    /// <summary>Gives two textures of the same size and format each other's picture, without copying.</summary>
    internal static void SwapPictures(Texture a, Texture b)
    {
        (a.handle, b.handle) = (b.handle, a.handle);
        (a.sampling, b.sampling) = (b.sampling, a.sampling);
    }

    /// <summary>Frees the card's copy.</summary>
    private protected void Release()
    {
        handle?.Release();
        handle = null;
    }

    private protected abstract bool IsStale { get; }

    /// <summary>Sends the texels to the texture that is bound for uploading.</summary>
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
