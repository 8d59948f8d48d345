using System;
using System.Collections.Generic;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws tiles of static scenery, applies their effects, and measures their depth.</summary>
internal sealed class TilePainter
{
    /// <summary>
    /// Maximum distance that the camera can move forward or backward while the drawn tiles stay valid. Beyond it, all tiles are redrawn
    /// with new depths.
    /// </summary>
    public const float Reach = 50f;

    private readonly DrawList list = new();
    private Camera camera = null!;
    private Matrix4x4 view;
    private Material? smooth;
    private float[] depths = [];
    private float unit;

    /// <summary>The width of a cut edge in pixels.</summary>
    private int lineWidth;

    private bool isSmooth;

    /// <summary>The distance in pixels within which objects outside a tile can draw lines and soft shadows into it.</summary>
    public int Margin => 16 * lineWidth;

    /// <summary>The distance from the camera at which the cached depth range starts, and its length.</summary>
    public (float Start, float Length) Distances => (camera.Near - Reach, camera.Far - camera.Near + Reach * 2f);

    /// <param name="newView">The view matrix. Its origin is also the origin of the scenery image, which has no borders and is divided into
    /// the tiles.</param>
    /// <param name="newUnit">The size of a pixel in world units.</param>
    /// <param name="pictureHeight">The height of the whole image in pixels.</param>
    /// <param name="smooths">Whether anti-aliasing is applied.</param>
    public void Begin(Camera newCamera, in Matrix4x4 newView, float newUnit, int pictureHeight, bool smooths)
    {
        (camera, view, unit, lineWidth, isSmooth) = (newCamera, newView, newUnit, CutEdges.LineWidth(pictureHeight), smooths);
    }

    /// <summary>Returns the view that contains everything visible in an area of tiles.</summary>
    public Frustum ViewOf(in TileArea area)
    {
        Look(in area, out var over, out var projection);
        return new Frustum(projection * over);
    }

    /// <summary>Draws static objects into a rectangle of tiles, without fog and cloud shadows, which change by themselves.</summary>
    /// <param name="tiles">The tiles that store the result.</param>
    /// <param name="near">All renderers that may be visible there.</param>
    /// <param name="globals">Receives the IDs of the global values on which the image depends.</param>
    public void Draw(StillTiles tiles, in TileArea area, List<Renderer> near, List<int> globals)
    {
        Look(in area, out var over, out var projection);
        int width = (area.EndX - area.X) * StillTiles.Size + Margin * 2, height = (area.EndY - area.Y) * StillTiles.Size + Margin * 2;
        var format = tiles.Raw.Format;
        RenderTexture raw = TemporaryTextures.Get(width, height, 24, format), finished = TemporaryTextures.Get(width, height, 0, format);
        var outer = Drawing.Current;
        var (clouds, hasFog) = (ShaderGlobals.GetFloat("_DOCLOUDS"), ShaderGlobals.Fog);
        ShaderGlobals.SetFloat("_DOCLOUDS", 0f);
        ShaderGlobals.Fog = false;
        Drawing.Current = new PictureContext { Target = raw, Camera = camera };
        try
        {
            Collect(new Frustum(projection * over), near, globals);
            Drawing.Current.Begin(FrameValues.Of(in over, in projection, width, height));
            Painter.Clear(true, true, camera.ClearColor, 1f);
            Painter.Draw(list, 0, list.SolidCount);
            tiles.Store(raw, tiles.Raw, in area, Margin, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
            Measure(tiles, raw, in area);
            ImageCopy.Draw(raw, finished, CutEdges.Sheet(raw.Depth!, lineWidth), 3);
            if (isSmooth)
            {
                ImageCopy.Draw(finished, raw, smooth ??= new Material("Effects/SMAA"), 3);
                (raw, finished) = (finished, raw);
            }

            tiles.Store(finished, tiles.Finished, in area, Margin, ClearBufferMask.ColorBufferBit);
        }
        finally
        {
            ShaderGlobals.SetFloat("_DOCLOUDS", clouds);
            ShaderGlobals.Fog = hasFog;
            Drawing.Current = outer;
            TemporaryTextures.Return(raw);
            TemporaryTextures.Return(finished);
        }
    }

    private void Look(in TileArea area, out Matrix4x4 over, out Matrix4x4 projection)
    {
        int width = (area.EndX - area.X) * StillTiles.Size + Margin * 2, height = (area.EndY - area.Y) * StillTiles.Size + Margin * 2;
        over = view;
        over.m03 = -(area.X * StillTiles.Size - Margin + width * 0.5f) * unit;
        over.m13 = -(area.Y * StillTiles.Size - Margin + height * 0.5f) * unit;
        var (start, length) = Distances;
        projection = Projections.Orthographic(height * unit * 0.5f, (float)width / height, start, start + length);
    }

    private void Collect(in Frustum seen, List<Renderer> near, List<int> globals)
    {
        list.Begin(camera);
        foreach (var renderer in near)
            if (renderer.Still.IsKept && seen.Sees(in Visibility.BoxOf(renderer))) renderer.Collect(list);
        list.Finish();
        Material? last = null;
        for (var i = 0; i < list.SolidCount; i++)
        {
            ref readonly var item = ref list[i];
            if (item.Block is null && ReferenceEquals(item.Material, last)) continue;
            item.Material.Shader!.AddGlobals(item.Material, item.Block, globals);
            last = item.Block is null ? item.Material : null;
        }
    }

    /// <summary>
    /// Stores the depth of the farthest solid object in each tile, so that tiles completely in front of the fog can be drawn without it.
    /// </summary>
    private unsafe void Measure(StillTiles tiles, RenderTexture from, in TileArea area)
    {
        if (depths.Length < from.Width * from.Height) depths = new float[from.Width * from.Height];
        from.BindAsTarget();
        fixed (float* first = depths)
            Graphics.Gl.ReadPixels(0, 0, (uint)from.Width, (uint)from.Height, PixelFormat.DepthComponent, PixelType.Float, first);
        for (var y = area.Y; y < area.EndY; y++)
        {
            for (var x = area.X; x < area.EndX; x++)
            {
                var most = 0f;
                for (var row = 0; row < StillTiles.Size; row++)
                {
                    var start = ((y - area.Y) * StillTiles.Size + Margin + row) * from.Width + (x - area.X) * StillTiles.Size + Margin;
                    foreach (var depth in depths.AsSpan(start, StillTiles.Size))
                        if (depth < 1f) most = Math.Max(most, depth);
                }

                tiles.Note(x, y, most);
            }
        }
    }
}
