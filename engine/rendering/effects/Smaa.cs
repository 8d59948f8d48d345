namespace Engine;

/// <summary>
/// Anti-aliasing by the shapes of edges: detects edges, calculates how much of each pixel they cover, and blends neighbouring pixels
/// accordingly.
/// </summary>
internal static class Smaa
{
    public const string ShaderName = "Effects/SMAA";
    private static readonly int EdgesId = ShaderProperty.Of("_Edges"), WeightsId = ShaderProperty.Of("_Weights");
    private static Texture2D? takes, gives;

    public static void Draw(PostContext context)
    {
        var sheet = context.Sheet(ShaderName);
        if (Display.SmoothsQuickly)
        {
            context.Draw(sheet, 3);
            return;
        }

        if (takes is null)
        {
            MakeTextures();
            // Also draws with the fast method once, so that its shader is ready if this machine turns out to be slow.
            context.Draw(sheet, 3);
        }

        sheet.SetTexture("areaTex", takes);
        sheet.SetTexture("luminTex", gives);
        // Only few pixels lie on an edge. They are marked in the stencil, so that the next pass only processes them.
        var edges = TemporaryTextures.Get(context.Width, context.Height, 24, TextureFormat.Rgba32);
        var weights = context.GetTemporary(context.Width, context.Height, TextureFormat.Rgba32);
        edges.Filter = weights.Filter = TextureFilter.Nearest;
        if (Graphics.IsOpen)
        {
            edges.BindAsTarget();
            Painter.Clear(true, true, Color.Clear, 1f);
            Painter.DrawPicture(context.Source, sheet, 0);
            sheet.SetTexture(EdgesId, edges);
            weights.BindAsTarget(edges);
            Painter.Clear(false, true, Color.Clear, 1f);
            Painter.DrawPicture(edges, sheet, 1);
        }

        sheet.SetTexture(WeightsId, weights);
        context.Draw(sheet, 2);
        context.ReleaseTemporary(edges);
        context.ReleaseTemporary(weights);
    }

    private static void MakeTextures()
    {
        var area = SmaaTables.MakeArea();
        var halves = (new byte[area.Length / 2], new byte[area.Length / 2]);
        for (var i = 0; i < halves.Item1.Length; i++) (halves.Item1[i], halves.Item2[i]) = (area[i * 2], area[i * 2 + 1]);
        takes = Make(halves.Item1);
        gives = Make(halves.Item2);
    }

    private static Texture2D Make(byte[] shares)
    {
        var texture = new Texture2D(SmaaTables.AreaWidth, SmaaTables.AreaHeight, TextureFormat.Alpha8) { Name = "SMAA area",
            Filter = TextureFilter.Nearest };
        texture.SetData(shares);
        return texture;
    }
}
