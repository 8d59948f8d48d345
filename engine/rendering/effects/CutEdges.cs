namespace Engine;

/// <summary>Finishes the solid part of a picture as paper: see "cut-edges.glsl".</summary>
internal static class CutEdges
{
    private static readonly int DepthsId = ShaderProperty.Of("_Depths");
    private static Material? material;

    static CutEdges() => CleanStart.Register(() => material = null);

    public static void Draw(RenderTexture picture)
    {
        material ??= new Material("Hidden/CutEdges");
        material.SetTexture(DepthsId, picture.Depth);
        var finished = TemporaryTextures.Get(picture.Width, picture.Height, 0, picture.Format, picture.Filter);
        ImageCopy.Draw(picture, finished, material, 0);
        Texture.SwapPictures(picture, finished);
        TemporaryTextures.Return(finished);
        picture.BindAsTarget();
    }
}
