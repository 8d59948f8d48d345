using System;

namespace Engine;

/// <summary>
/// Draws the cached static scenery into an image. Around dynamic objects, it uses the unfinished version with depth values; everywhere
/// else, the finished version with anti-aliasing.
/// </summary>
internal sealed class LivingPlaces
{
    private const byte Lives = 1, Sways = 2, IsFar = 4;

    /// <summary>Distance in pixels up to which anti-aliasing reads the neighbours of a pixel.</summary>
    private const int SmoothingReach = 4;

    /// <summary>
    /// Size on the screen in pixels above which the triangles of a mesh are marked individually instead of its bounding box, because the
    /// box of a large mesh may contain gaps. Meshes with many triangles are divided into sections.
    /// </summary>
    private const float Wide = 4f * PictureCells.Size;

    /// <summary>Triangles per pixel above which grass counts as dense.</summary>
    private const float Dense = 0.002f;

    private readonly PictureCells cells = new();
    private QuadRange still, stillAndFar, living, livingWithRim, swaying;
    private Material? copy;

    /// <summary>Finds the areas with solid dynamic objects.</summary>
    /// <param name="shown">All dynamic objects.</param>
    /// <param name="toClip">The transformation from world space to clip space.</param>
    /// <param name="tiles">The cached image of the static scenery.</param>
    /// <param name="corner">The pixel of the cached scenery image that is shown in the lower left corner of the view.</param>
    /// <param name="fogStart">The depth at which the fog begins, on the same scale as the depth values of the cached image.</param>
    public void Find(RenderTexture picture, DrawList shown, in Matrix4x4 toClip, StillTiles tiles, Vector2Int corner, float fogStart)
    {
        cells.Begin(picture.Width, picture.Height);
        for (var i = 0; i < shown.SolidCount; i++)
        {
            ref readonly var item = ref shown[i];
            if (item.Material.Shader is not { } shader) continue;
            ref readonly var pass = ref shader.Pass(0);
            // Items that don't write depth are skipped. They belong to the backdrop, which only fills gaps in the image and has no edges to
            // draw.
            if (!pass.DepthWrite) continue;
            var sways = pass.Stencil.writeMask == StencilTest.Sways.writeMask;
            if (item.Mesh is not { } mesh || item.Bones >= 0)
            {
                var (low, high) = Rectangle(picture, in Visibility.BoxOf(item.Renderer), in toClip);
                Mark(picture, low, high, sways ? Sways : Lives);
                continue;
            }

            var placed = toClip * shown.PlacementOf(in item);
            if (mesh.Sections is not { } sections)
            {
                Mark(picture, mesh, mesh.Bounds, item.Start, item.Count, in placed, sways, pass.ShowsBothSides);
                continue;
            }

            foreach (ref readonly var section in sections.All)
                if (section.Start >= item.Start && section.Start < item.Start + item.Count)
                    Mark(picture, mesh, in section.Box, section.Start, section.Count, in placed, sways, pass.ShowsBothSides);
        }

        MarkDistance(picture, tiles, corner, fogStart);
        still = cells.Gather(Lives | IsFar, 0);
        stillAndFar = cells.Gather(Lives | IsFar, IsFar);
        living = cells.Gather(Lives, Lives);
        livingWithRim = cells.Gather(Lives, Lives, SmoothingReach);
        swaying = cells.Gather(Lives | Sways, Sways);
        cells.Upload();
    }

    /// <summary>
    /// Draws the finished cached image where there are no dynamic objects. Everywhere else, draws the version without cut edges and
    /// anti-aliasing.
    /// </summary>
    public void Lay(StillTiles tiles, Material sheet)
    {
        cells.Draw(stillAndFar, tiles.Finished, sheet, 0);
        cells.Draw(still, tiles.Finished, sheet, 2);
        cells.Draw(living, tiles.Raw, sheet, 1);
    }

    /// <summary>
    /// Draws the cut edges of objects in the areas with dynamic objects. In areas whose only dynamic objects sway, such as grass, only the
    /// swaying objects get edges.
    /// </summary>
    public void Finish(RenderTexture picture)
    {
        if (living.Count + swaying.Count == 0) return;
        // Copied, because depth can't be read while it is used for the depth test.
        var edges = CutEdges.Sheet(DepthCopy.Of(picture), CutEdges.LineWidth(picture.Height));
        cells.Draw(living, null, edges, 1);
        cells.Draw(swaying, null, edges, 2);
    }

    /// <summary>Applies anti-aliasing to areas with dynamic objects.</summary>
    /// <param name="picture">The image with all effects.</param>
    /// <param name="spare">A temporary texture with the same size as <c>picture</c>.</param>
    /// <param name="smooth">The material that smooths edges in a single pass.</param>
    public void Smooth(RenderTexture picture, RenderTexture spare, Material smooth)
    {
        if (living.Count == 0) return;
        spare.BindAsTarget();
        cells.Draw(livingWithRim, picture, copy ??= new Material("Hidden/Copy"), 0);
        picture.BindAsTarget();
        cells.Draw(living, spare, smooth, 3);
    }

    /// <summary>
    /// Marks the part of the image that some of a mesh's triangles cover as dynamic or swaying. Wide areas are marked triangle by triangle,
    /// because a lawn, a garland or a row of windows has gaps.
    /// </summary>
    /// <param name="box">The box around the range.</param>
    /// <param name="m">The transformation from the mesh's space to clip space.</param>
    /// <param name="sways">Whether the object sways, but doesn't move otherwise.</param>
    /// <param name="isBlades">Whether the mesh consists of blades of grass. Dense grass counts as dynamic, because neighbouring blades and
    /// passing characters cast shadows on it.</param>
    private void Mark(RenderTexture picture, Mesh mesh, in Bounds box, int start, int count, in Matrix4x4 m, bool sways, bool isBlades)
    {
        var (low, high) = Rectangle(picture, in box, in m);
        if (high.x < 0f || high.y < 0f || low.x > picture.Width || low.y > picture.Height) return;
        var size = high - low;
        if (sways)
        {
            Mark(picture, low, high, Sways);
            if (!isBlades || size.x * size.y * Dense > count / 3f) return;
        }

        if (size.x < Wide && size.y < Wide)
        {
            Mark(picture, low, high, Lives);
            return;
        }

        var places = mesh.Vertices;
        var corners = mesh.Triangles.AsSpan(start, count);
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            Vector2 a = PixelOf(picture, places[corners[i]], in m), b = PixelOf(picture, places[corners[i + 1]], in m),
                c = PixelOf(picture, places[corners[i + 2]], in m);
            Mark(picture, Vector2.Min(Vector2.Min(a, b), c), Vector2.Max(Vector2.Max(a, b), c), Lives);
        }
    }

    private static Vector2 PixelOf(RenderTexture picture, Vector3 place, in Matrix4x4 m) => new(
        ((m.m00 * place.x + m.m01 * place.y + m.m02 * place.z + m.m03) * 0.5f + 0.5f) * picture.Width,
        ((m.m10 * place.x + m.m11 * place.y + m.m12 * place.z + m.m13) * 0.5f + 0.5f) * picture.Height);

    private static (Vector2 Low, Vector2 High) Rectangle(RenderTexture picture, in Bounds box, in Matrix4x4 m)
    {
        var e = box.extents;
        var middle = PixelOf(picture, box.center, in m);
        var half = new Vector2((MathF.Abs(m.m00) * e.x + MathF.Abs(m.m01) * e.y + MathF.Abs(m.m02) * e.z) * 0.5f * picture.Width,
            (MathF.Abs(m.m10) * e.x + MathF.Abs(m.m11) * e.y + MathF.Abs(m.m12) * e.z) * 0.5f * picture.Height);
        return (middle - half, middle + half);
    }

    /// <summary>
    /// Sets a flag for a rectangle and for the area around it that its edges affect. Each layer of card casts a soft shadow to the lower
    /// right.
    /// </summary>
    private void Mark(RenderTexture picture, Vector2 low, Vector2 high, byte mark)
    {
        float line = CutEdges.LineWidth(picture.Height), rim = 3f * line;
        cells.Mark(low - new Vector2(rim, 12f * line), high + new Vector2(10f * line, rim), mark);
    }

    /// <summary>Sets a flag for the areas in which objects are far enough away to be in the fog.</summary>
    private void MarkDistance(RenderTexture picture, StillTiles tiles, Vector2Int corner, float fogStart)
    {
        for (var y = StillTiles.Of(corner.y); y * StillTiles.Size < corner.y + picture.Height; y++)
        {
            for (var x = StillTiles.Of(corner.x); x * StillTiles.Size < corner.x + picture.Width; x++)
            {
                if (tiles.Farthest(x, y) <= fogStart) continue;
                var low = new Vector2(x * StillTiles.Size - corner.x, y * StillTiles.Size - corner.y);
                cells.Mark(low, low + new Vector2(StillTiles.Size - 1, StillTiles.Size - 1), IsFar);
            }
        }
    }
}
