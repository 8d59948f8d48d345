using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The working data of a post-processing effect: the current image as its source, and the destination for its result.</summary>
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

    /// <summary>Returns the material for a shader. Each post-processing chain has its own materials.</summary>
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
            // The stencil test can exclude pixels from drawing. The source image is copied first, so that these pixels show it.
            ImageCopy.Copy(source, destination);
            destination.BindAsTarget(picture);
            Painter.DrawPicture(source, sheet, pass);
            return;
        }

        ImageCopy.Draw(source, destination, sheet, pass);
    }

    /// <summary>Returns a temporary texture, which must be released within the frame.</summary>
    public RenderTexture GetTemporary(int width, int height) => GetTemporary(width, height, picture.Format);

    /// <summary>Returns a temporary texture in the given format, for intermediate results other than colours.</summary>
    public RenderTexture GetTemporary(int width, int height, TextureFormat format) =>
        TemporaryTextures.Get(Math.Max(1, width), Math.Max(1, height), 0, format);

    /// <summary>Draws onto the current image, for materials that blend with it.</summary>
    public void DrawOver(Material sheet)
    {
        if (!Graphics.IsOpen) return;
        (isSeen ? picture : Destination).BindAsTarget();
        Painter.DrawPicture(null, sheet, 0);
    }

    public void ReleaseTemporary(RenderTexture texture) => TemporaryTextures.Return(texture);

    /// <summary>
    /// Passes a tint for the finished image to the colour lookup effect. The alpha of the texture determines the strength at each point.
    /// </summary>
    public void LeaveTint(Texture where, Color tint)
    {
        ShaderGlobals.SetTexture(OverPicture, where);
        ShaderGlobals.SetVector(OverTint, tint);
    }

    /// <summary>
    /// Whether the glow is added to the image by the next effect instead of a separate step. This costs nothing extra, because the next
    /// effect reads the whole image anyway.
    /// </summary>
    internal bool NextTakesGlow { get; set; }

    /// <summary>
    /// Passes the glow texture to the next effect, which adds it to the image. The context releases the texture afterwards.
    /// </summary>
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

    /// <param name="changes">Whether the effect changes the image. False for a disabled effect, which runs without a visible
    /// result.</param>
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

    /// <summary>Ends the chain. The result is already in the camera's texture.</summary>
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

    /// <summary>
    /// Makes the result of the last effect the current image. Swaps only the colours of the two textures, because depth and stencil must
    /// stay with the camera's texture.
    /// </summary>
    private void Next()
    {
        if (hasDrawn) Texture.SwapPictures(picture, Destination);
    }
}
