using System;

namespace Engine;

/// <summary>Where something lives in a picture over still scenery, and how each place is put together from the kept one.</summary>
internal sealed class LivingPlaces
{
    private const byte Lives = 1, Sways = 2, IsFar = 4;

    /// <summary>Smoothing reads so many pixels around its own.</summary>
    private const int SmoothingReach = 4;

    /// <summary>What sways leaves its place by so much.</summary>
    private const float Swing = 0.3f;

    /// <summary>So many triangles on a pixel are a thicket.</summary>
    private const float Dense = 0.002f;

    private readonly PictureCells cells = new();
    private QuadRange still, stillAndFar, living, livingWithRim, swaying;
    private Material? copy;

    /// <summary>Looks where the solid things of a list stand.</summary>
    /// <param name="picture">What is drawn.</param>
    /// <param name="shown">Everything that lives.</param>
    /// <param name="toClip">From the world to the picture.</param>
    /// <param name="tiles">The kept picture.</param>
    /// <param name="corner">Its pixel in the view's corner.</param>
    /// <param name="fogStart">The kept depth at which the painted distance begins.</param>
    public void Find(RenderTexture picture, DrawList shown, in Matrix4x4 toClip, StillTiles tiles, Vector2Int corner, float fogStart)
    {
        cells.Begin(picture.Width, picture.Height);
        for (var i = 0; i < shown.SolidCount; i++)
        {
            ref readonly var item = ref shown[i];
            if (item.Material.Shader is not { } shader) continue;
            ref readonly var pass = ref shader.Pass(0);
            // The sheet behind the stage only fills gaps, and has no edges.
            if (!pass.DepthWrite) continue;
            var sways = pass.Stencil.writeMask == StencilTest.Sways.writeMask;
            // Blades that stand close together lie in each other's shadow, and in that of whoever walks there.
            var dense = pass.ShowsBothSides ? Dense : float.MaxValue;
            if (item.Mesh is null || item.Bones >= 0 || item.Mesh.Sections is not { } sections)
            {
                Mark(picture, in Visibility.BoxOf(item.Renderer), in toClip, sways, sways ? Swing : 0f, item.Count / 3 / dense);
                continue;
            }

            // A lawn or a lake is wide, but may have gaps.
            var placed = toClip * shown.PlacementOf(in item);
            foreach (ref readonly var section in sections.All) Mark(picture, in section.Box, in placed, sways, 0f, section.Count / 3 / dense);
        }

        MarkDistance(picture, tiles, corner, fogStart);
        still = cells.Gather(Lives | IsFar, 0);
        stillAndFar = cells.Gather(Lives | IsFar, IsFar);
        living = cells.Gather(Lives, Lives);
        livingWithRim = cells.Gather(Lives, Lives, SmoothingReach);
        swaying = cells.Gather(Lives | Sways, Sways);
        cells.Upload();
    }

    /// <summary>Lays the finished picture where nothing lives, and the unfinished one everywhere else.</summary>
    public void Lay(StillTiles tiles, Material sheet)
    {
        cells.Draw(stillAndFar, tiles.Finished, sheet, 0);
        cells.Draw(still, tiles.Finished, sheet, 2);
        cells.Draw(living, tiles.Raw, sheet, 1);
    }

    /// <summary>Draws cut edges where something lives. What sways everywhere, such as grass, gets only its own.</summary>
    public void Finish(RenderTexture picture)
    {
        if (living.Count + swaying.Count == 0) return;
        // Nobody can read depths that are being tested against.
        var edges = CutEdges.Sheet(DepthCopy.Of(picture), CutEdges.LineWidth(picture.Height));
        cells.Draw(living, null, edges, 1);
        cells.Draw(swaying, null, edges, 2);
    }

    /// <summary>Smooths where something lives.</summary>
    /// <param name="picture">With all effects.</param>
    /// <param name="spare">A texture of the same size.</param>
    /// <param name="smooth">Smooths in one go.</param>
    public void Smooth(RenderTexture picture, RenderTexture spare, Material smooth)
    {
        if (living.Count == 0) return;
        spare.BindAsTarget();
        cells.Draw(livingWithRim, picture, copy ??= new Material("Hidden/Copy"), 0);
        picture.BindAsTarget();
        cells.Draw(living, spare, smooth, 3);
    }

    /// <param name="picture">What is drawn.</param>
    /// <param name="box">A box.</param>
    /// <param name="m">From its space to the picture.</param>
    /// <param name="sways">Whether it counts as swaying.</param>
    /// <param name="swing">How far it leaves its place.</param>
    /// <param name="least">On fewer pixels than that it counts as living all the same.</param>
    private void Mark(RenderTexture picture, in Bounds box, in Matrix4x4 m, bool sways, float swing, float least)
    {
        Vector3 c = box.center, e = box.extents + new Vector3(swing, 0f, swing);
        Vector2 size = new(picture.Width, picture.Height);
        var middle = new Vector2(m.m00 * c.x + m.m01 * c.y + m.m02 * c.z + m.m03, m.m10 * c.x + m.m11 * c.y + m.m12 * c.z + m.m13);
        var half = new Vector2(MathF.Abs(m.m00) * e.x + MathF.Abs(m.m01) * e.y + MathF.Abs(m.m02) * e.z,
            MathF.Abs(m.m10) * e.x + MathF.Abs(m.m11) * e.y + MathF.Abs(m.m12) * e.z);
        Vector2 low = Vector2.Scale((middle - half) * 0.5f + new Vector2(0.5f, 0.5f), size),
            high = Vector2.Scale((middle + half) * 0.5f + new Vector2(0.5f, 0.5f), size);
        // A layer throws its soft shadow down to the right.
        float line = CutEdges.LineWidth(picture.Height), rim = 3f * line;
        var mark = sways && (high.x - low.x) * (high.y - low.y) > least ? Sways : Lives;
        cells.Mark(low - new Vector2(rim, 12f * line), high + new Vector2(10f * line, rim), mark);
    }

    /// <summary>Marks what lies beyond the beginning of the painted distance.</summary>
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
