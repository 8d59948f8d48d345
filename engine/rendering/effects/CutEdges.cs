using System;

namespace Engine;

/// <summary>Makes solid objects in an image look like paper with cut edges. See "cut-edges.glsl".</summary>
internal static class CutEdges
{
    private static readonly int DepthsId = ShaderProperty.Of("_Depths"), LineWidthId = ShaderProperty.Of("_LineWidth");
    private static Material? material;

    static CutEdges() => CleanStart.Register(() => material = null);

    /// <summary>
    /// Returns a line's width in pixels, proportional to the image's height, so that lines look equally wide on all screens.
    /// </summary>
    public static int LineWidth(int pictureHeight) => Math.Max(1, (int)(pictureHeight / 720f + 0.5f));

    /// <summary>Returns the material that finds edges in a depth texture and draws them.</summary>
    public static Material Sheet(Texture depths, int lineWidth)
    {
        material ??= new Material("Hidden/CutEdges");
        material.SetTexture(DepthsId, depths);
        material.SetFloat(LineWidthId, lineWidth);
        return material;
    }

    public static void Draw(RenderTexture picture)
    {
        var finished = TemporaryTextures.Get(picture.Width, picture.Height, 0, picture.Format, picture.Filter);
        ImageCopy.Draw(picture, finished, Sheet(picture.Depth!, LineWidth(picture.Height)), 0);
        Texture.SwapPictures(picture, finished);
        TemporaryTextures.Return(finished);
        picture.BindAsTarget();
    }
}
