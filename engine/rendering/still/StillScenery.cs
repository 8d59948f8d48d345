using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Caches static scenery as an image with depth, for machines that draw slowly. While an orthographic camera only moves, the image is
/// reused, shifted by whole pixels, and each frame draws only dynamic objects. Around these, an unfinished version of the image is used, so
/// that cut edges and anti-aliasing can be applied as usual.
/// </summary>
internal sealed class StillScenery
{
    /// <summary>
    /// Number of frames without a zoom or change of light after which static scenery is cached. An image cached earlier would soon be
    /// outdated.
    /// </summary>
    private const int Calm = 5;

    /// <summary>Tiles per frame that are drawn before the camera reaches them.</summary>
    private const int Ahead = 4;

    /// <summary>
    /// Frames after a complete redraw until the memory of its large temporary textures is returned to the operating system.
    /// </summary>
    private const int Tidy = 60;

    private static readonly int DepthsId = ShaderProperty.Of("_Depths"), FromId = ShaderProperty.Of("_From"),
        AwayId = ShaderProperty.Of("_Away");
    private static StillScenery? present;

    private readonly StillThings things = new();
    private readonly TilePainter painter = new();
    private readonly LivingPlaces living = new();
    private readonly List<Renderer> near = [];
    private readonly List<int> globals = [];
    private StillTiles? tiles;
    private Material? sheet;
    private Camera? owner;
    private StillView known;

    /// <summary>The camera's view matrix at the time when all cached tiles were last discarded.</summary>
    private Matrix4x4 turned;

    /// <summary>The size of a pixel in world units.</summary>
    private float unit;

    /// <summary>
    /// The position of the view's lower left corner, in pixels of the infinite scenery image. <c>slip</c> contains the camera's movement
    /// along its viewing direction.
    /// </summary>
    private int left, bottom;
    private float slip;

    private int calmSince, lastFrame, globalLook, drawnAnew;

    static StillScenery() => CleanStart.Register(() =>
    {
        present?.Forget();
        present = null;
        ShowsPlainly = HasServed = false;
    });

    /// <summary>
    /// Replaces the cached image by scenery that is redrawn in each frame, aligned to the same pixels. Used to compare both results.
    /// </summary>
    public static bool ShowsPlainly { get; set; }

    /// <summary>Whether the last frame used the cached image.</summary>
    public static bool HasServed { get; private set; }

    /// <summary>The static objects in view, for projected shadows.</summary>
    public DrawList Ground { get; } = new();

    /// <summary>Returns the cached scenery for a camera, or null if everything must be drawn. Aligns the view to whole pixels.</summary>
    public static StillScenery? For(Camera camera, RenderTexture picture, PostLayer? layer, ref Matrix4x4 view, ref Matrix4x4 projection)
    {
        HasServed = false;
        if (!Display.KeepsStillScenery)
        {
            present?.Forget();
            present = null;
            return null;
        }

        if (layer is not { CutEdges: true } || !camera.Orthographic || camera.Target is not null
            || camera.ReplacementShader is not null || camera.Clear != CameraClear.Color)
            return null;
        var still = present ??= new StillScenery();
        if (!ReferenceEquals(still.owner, camera))
        {
            // Two alternating cameras would keep invalidating each other's image, so only one uses the cache.
            if (still.owner is { IsDestroyed: false } && Time.FrameCount - still.lastFrame <= 1) return null;
            still.owner = camera;
        }

        still.lastFrame = Time.FrameCount;
        HasServed = still.Stand(picture, layer.AntiAliasing != AntiAliasing.None, ref view, ref projection) && still.Refresh(picture)
            && !ShowsPlainly;
        return HasServed ? still : null;
    }

    /// <summary>Draws the cached image as the background.</summary>
    public void Lay(RenderTexture picture, DrawList shown, in Matrix4x4 viewProjection)
    {
        living.Find(picture, shown, in viewProjection, tiles!, new Vector2Int(left, bottom), FogStart());
        var (start, length) = painter.Distances;
        sheet ??= new Material("Hidden/StillScenery");
        sheet.SetTexture(DepthsId, tiles!.Raw.Depth);
        sheet.SetVector(FromId, new Vector4(StillTiles.Wrap(left, tiles.Raw.Width), StillTiles.Wrap(bottom, tiles.Raw.Height),
            tiles.Raw.Width, tiles.Raw.Height));
        sheet.SetVector(AwayId, new Vector4(start - slip, length));
        living.Lay(tiles, sheet);
    }

    /// <summary>Draws the cut edges of dynamic objects and of the scenery around them.</summary>
    public void Finish(RenderTexture picture) => living.Finish(picture);

    /// <summary>Applies anti-aliasing to the areas with dynamic objects, after all effects.</summary>
    public void Smooth(RenderTexture picture, RenderTexture copy, Material smooth) => living.Smooth(picture, copy, smooth);

    /// <summary>
    /// Aligns the camera's view to whole pixels of the cached image. Returns false while the camera zooms or rotates, because the cached
    /// image can't be used then.
    /// </summary>
    private bool Stand(RenderTexture picture, bool isSmooth, ref Matrix4x4 view, ref Matrix4x4 projection)
    {
        var camera = owner!;
        int width = picture.Width, height = picture.Height;
        var seen = new StillView(width, height, picture.Format, camera.Transform.Rotation, camera.Near, camera.Far, camera.LayerMask,
            camera.ClearColor, isSmooth, Display.TextureMipLimit, Graphics.Generation);
        var newUnit = 2f / (projection.m11 * height);
        // Zooms slow down gradually, so a zoom counts as finished when it moves the border of the image by less than a quarter of a pixel.
        if (seen != known || MathF.Abs(newUnit / unit - 1f) * Math.Max(width, height) > 0.5f)
        {
            (known, unit, turned, calmSince) = (seen, newUnit, view, Time.FrameCount);
            things.Forget();
            tiles?.Forget();
            return false;
        }

        if (MathF.Abs(view.m23 - turned.m23) > TilePainter.Reach)
        {
            turned = view;
            tiles?.Forget();
        }

        left = (int)MathF.Round(-view.m03 / unit - width * 0.5f);
        bottom = (int)MathF.Round(-view.m13 / unit - height * 0.5f);
        slip = view.m23 - turned.m23;
        view = turned;
        (view.m03, view.m13, view.m23) = (-(left + width * 0.5f) * unit, -(bottom + height * 0.5f) * unit, turned.m23 + slip);
        projection = Projections.Orthographic(height * unit * 0.5f, (float)width / height, camera.Near, camera.Far);
        return true;
    }

    /// <summary>Updates the cached image. Returns false while caching isn't worthwhile.</summary>
    private bool Refresh(RenderTexture picture)
    {
        // A change of light affects the whole image.
        if (LookOfGlobals() != globalLook)
        {
            globalLook = LookOfGlobals();
            calmSince = Time.FrameCount;
            tiles?.Forget();
        }

        if (Time.FrameCount - calmSince < Calm) return false;
        if (tiles is null || !tiles.Fits(picture))
        {
            tiles?.Destroy();
            tiles = new StillTiles(picture.Width, picture.Height, picture.Format);
        }

        painter.Begin(owner!, in turned, unit, picture.Height, known.IsSmooth);
        var seen = new TileArea(StillTiles.Of(left), StillTiles.Of(bottom), StillTiles.Of(left + picture.Width - 1) + 1,
            StillTiles.Of(bottom + picture.Height - 1) + 1);
        Sort(seen.Widened());
        if (tiles.CountMissing(in seen) * 2 > seen.Count) drawnAnew = Time.FrameCount;
        else if (drawnAnew > 0 && Time.FrameCount >= drawnAnew + Tidy)
        {
            // Memory is returned only once, some time after the scenery was redrawn. This may be later than planned, because this code
            // doesn't run in every frame.
            drawnAnew = 0;
            NativeMemory.GiveBack();
        }

        Draw(in seen, int.MaxValue);
        Draw(seen.Widened(), Ahead);
        globalLook = LookOfGlobals();
        return true;
    }

    /// <summary>Determines which objects in an area are static, and removes the cached tiles that show changed objects.</summary>
    private void Sort(in TileArea area)
    {
        things.Check();
        near.Clear();
        Visibility.Cull(painter.ViewOf(in area), owner!.LayerMask, near, tells: false);
        things.Consider(near);
        foreach (var box in things.Changed)
        {
            Vector3 c = box.center, e = box.extents;
            var middle = new Vector2(turned.m00 * c.x + turned.m01 * c.y + turned.m02 * c.z,
                turned.m10 * c.x + turned.m11 * c.y + turned.m12 * c.z);
            var half = new Vector2(
                MathF.Abs(turned.m00) * e.x + MathF.Abs(turned.m01) * e.y + MathF.Abs(turned.m02) * e.z,
                MathF.Abs(turned.m10) * e.x + MathF.Abs(turned.m11) * e.y + MathF.Abs(turned.m12) * e.z);
            var margin = new Vector2(painter.Margin, painter.Margin);
            tiles!.Forget((middle - half) / unit - margin, (middle + half) / unit + margin);
        }

        things.Changed.Clear();
    }

    /// <summary>Draws missing tiles of an area, combined into rectangles. Stops after approximately the given number of tiles.</summary>
    private void Draw(in TileArea area, int most)
    {
        for (var y = area.Y; y < area.EndY && most > 0; y++)
        {
            for (var x = area.X; x < area.EndX && most > 0; x++)
            {
                if (tiles!.Has(x, y)) continue;
                var part = tiles.Missing(x, y, in area, most);
                painter.Draw(tiles, in part, near, globals);
                most -= part.Count;
            }
        }
    }

    /// <summary>Returns the depth at which the fog begins, within the depth range of the cached image.</summary>
    private float FogStart()
    {
        if (!ShaderGlobals.Fog) return float.MaxValue;
        if (ShaderGlobals.GetFloat("_FOGSTARTAMOUNT") > 0f) return float.MinValue;
        var (start, length) = painter.Distances;
        return (ShaderGlobals.FogStart - start + slip) / length;
    }

    /// <summary>Returns a hash of all global values on which the cached image depends.</summary>
    private int LookOfGlobals()
    {
        var values = ShaderGlobals.Values;
        var look = default(HashCode);
        foreach (var id in globals)
        {
            look.Add(values.GetNumber(id));
            look.Add(values.GetVector(id));
            look.Add(values.GetTexture(id) switch
            {
                null => 0,
                Texture2D picture => HashCode.Combine(picture.InstanceId, picture.Changes),
                // Textures that aren't a Texture2D can be drawn into at any time, so they count as changed in every frame.
                _ => Time.FrameCount,
            });
        }

        return look.ToHashCode();
    }

    private void Forget()
    {
        things.Forget();
        tiles?.Destroy();
        tiles = null;
    }
}
