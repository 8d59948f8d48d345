using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>What an effect of the post chain works with: the picture so far, and where the next one goes.</summary>
public sealed class PostContext
{
    private static readonly ShaderProperty GlowPicture = "_GLOWPICTURE", GlowTint = "_GLOWTINT", OverPicture = "_OVERPICTURE",
        OverTint = "_OVERTINT";
    private readonly Dictionary<string, Material> sheets = [];
    private RenderTexture picture = null!;
    private RenderTexture? glow;
    private bool hasDrawn, isSeen;

    public Camera Camera { get; private set; } = null!;
    public RenderTexture Source { get; private set; } = null!;
    public RenderTexture Destination { get; private set; } = null!;
    public int Width => Source.Width;
    public int Height => Source.Height;

    /// <summary>The one material that this chain keeps for a shader.</summary>
    public Material Sheet(string shader)
    {
        if (!sheets.TryGetValue(shader, out var sheet)) sheets[shader] = sheet = new Material(shader);
        return sheet;
    }

    /// <summary>Draws the source through a material over the whole destination.</summary>
    public void Draw(Material sheet, int pass = 0) => Draw(Source, Destination, sheet, pass);

    public void Draw(Texture source, RenderTexture destination, Material sheet, int pass = 0)
    {
        if (!Graphics.IsOpen || sheet.Shader is not { } shader) return;
        hasDrawn |= ReferenceEquals(destination, Destination);
        if (shader.Pass(pass).StencilFromProperties && ReferenceEquals(destination, Destination))
        {
            // The marks lie with the camera's picture; what they spare must already be there.
            ImageCopy.Copy(source, destination);
            destination.BindAsTarget(picture);
            Painter.DrawPicture(source, sheet, pass);
            return;
        }

        ImageCopy.Draw(source, destination, sheet, pass);
    }

    /// <summary>A texture for steps in between; give it back in the same picture.</summary>
    public RenderTexture GetTemporary(int width, int height) => GetTemporary(width, height, picture.Format);

    /// <summary>The same in a format of its own, for steps that hold no colours.</summary>
    public RenderTexture GetTemporary(int width, int height, TextureFormat format) =>
        TemporaryTextures.Get(Math.Max(1, width), Math.Max(1, height), 0, format);

    /// <summary>Draws over the picture as it is, for sheets that blend.</summary>
    public void DrawOver(Material sheet)
    {
        if (!Graphics.IsOpen) return;
        (isSeen ? picture : Destination).BindAsTarget();
        Painter.DrawPicture(null, sheet, 0);
    }

    public void ReleaseTemporary(RenderTexture texture) => TemporaryTextures.Return(texture);

    /// <summary>Leaves to the colour table a tint that lies over the finished picture, as densely as a texture's alpha says.</summary>
    public void LeaveTint(Texture where, Color tint)
    {
        ShaderGlobals.SetTexture(OverPicture, where);
        ShaderGlobals.SetVector(OverTint, tint);
    }

    /// <summary>Whether the next effect lays the glow over the picture, since it reads all of it anyway.</summary>
    internal bool NextTakesGlow { get; set; }

    /// <summary>Leaves glow for the next effect. The texture stays borrowed until then, and belongs to the context.</summary>
    internal void LeaveGlow(RenderTexture texture, Color tint)
    {
        glow = texture;
        ShaderGlobals.SetTexture(GlowPicture, texture);
        ShaderGlobals.SetVector(GlowTint, new Vector4(tint.r, tint.g, tint.b));
    }

    internal void Begin(Camera camera, RenderTexture newPicture)
    {
        Camera = camera;
        picture = Source = newPicture;
        Destination = TemporaryTextures.Get(picture.Width, picture.Height, 0, picture.Format, picture.Filter);
    }

    /// <param name="renderer">The effect.</param>
    /// <param name="changes">Whether it is on: else the picture stays as it is.</param>
    internal void Run(PostRenderer renderer, bool changes)
    {
        var left = glow;
        (hasDrawn, isSeen) = (false, changes);
        try
        {
            renderer.Render(this);
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, Camera);
        }

        if (left is not null) ReleaseGlow();
        if (ShaderGlobals.GetTexture(OverPicture) is not null) ShaderGlobals.SetTexture(OverPicture, null);
        if (changes) Next();
    }

    internal void Smooth(StillScenery? still)
    {
        if (still is not null)
        {
            still.Smooth(picture, Destination, Sheet(Smaa.ShaderName));
            return;
        }

        hasDrawn = false;
        Smaa.Draw(this);
        Next();
    }

    /// <summary>Leaves the last picture in the camera's texture.</summary>
    internal void End() => TemporaryTextures.Return(Destination);

    internal void Release()
    {
        foreach (var sheet in sheets.Values) sheet.Destroy();
        sheets.Clear();
    }

    private void ReleaseGlow()
    {
        ShaderGlobals.SetTexture(GlowPicture, null);
        ShaderGlobals.SetVector(GlowTint, default);
        ReleaseTemporary(glow!);
        glow = null;
    }

    /// <summary>What was drawn becomes the picture: both textures exchange what they hold, so that
    /// depth and marks stay where they are.</summary>
    private void Next()
    {
        if (hasDrawn) Texture.SwapPictures(picture, Destination);
    }
}
