using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// For machines that draw slowly: keeps what never moves as a picture with its depths, finished once. An eye without perspective that
/// slides takes it again, moved by whole pixels, and each frame draws only what lives. Around that the unfinished picture lies below, so
/// that cut edges and smoothing run there as usual.
/// </summary>
internal sealed class StillScenery
{
    /// <summary>While a camera zooms or the light fades, whatever is kept is out of date at once: first all has to be calm for so many
    /// frames.</summary>
    private const int Calm = 5;

    /// <summary>So many tiles a frame are drawn before the eye comes there.</summary>
    private const int Ahead = 4;

    /// <summary>So many frames after all was drawn anew, nobody holds the large textures any more that this took.</summary>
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

    /// <summary>The view of the last frame in which all tiles were out of date.</summary>
    private Matrix4x4 turned;

    /// <summary>A pixel's size in the world.</summary>
    private float unit;

    /// <summary>The pixel of the endless picture in the view's corner, and how far the eye has moved ahead.</summary>
    private int left, bottom;
    private float slip;

    private int calmSince, lastFrame, globalLook, drawnAnew;

    static StillScenery() => CleanStart.Register(() =>
    {
        present?.Forget();
        present = null;
        ShowsPlainly = HasServed = false;
    });

    /// <summary>Draws everything anew, but on the same whole pixels: a kept picture can be compared with that.</summary>
    public static bool ShowsPlainly { get; set; }

    /// <summary>Whether the last picture of the level took the kept one.</summary>
    public static bool HasServed { get; private set; }

    /// <summary>The still things in view: shadows fall on them.</summary>
    public DrawList Ground { get; } = new();

    /// <summary>The kept picture for a camera, or nothing when everything has to be drawn. It moves the view to whole pixels.</summary>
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
            // Two eyes that take turns would only spoil each other's picture.
            if (still.owner is { IsDestroyed: false } && Time.FrameCount - still.lastFrame <= 1) return null;
            still.owner = camera;
        }

        still.lastFrame = Time.FrameCount;
        HasServed = still.Stand(picture, layer.AntiAliasing != AntiAliasing.None, ref view, ref projection) && still.Refresh(picture)
            && !ShowsPlainly;
        return HasServed ? still : null;
    }

    /// <summary>Lays the kept picture under the present one.</summary>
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

    /// <summary>Finishes as paper what lives, and what lies around it.</summary>
    public void Finish(RenderTexture picture) => living.Finish(picture);

    /// <summary>Smooths the same places once all effects have run.</summary>
    public void Smooth(RenderTexture picture, RenderTexture copy, Material smooth) => living.Smooth(picture, copy, smooth);

    /// <summary>Moves the view to whole pixels of the endless picture; false while it zooms or turns.</summary>
    private bool Stand(RenderTexture picture, bool isSmooth, ref Matrix4x4 view, ref Matrix4x4 projection)
    {
        var camera = owner!;
        int width = picture.Width, height = picture.Height;
        var seen = new StillView(width, height, picture.Format, camera.Transform.Rotation, camera.Near, camera.Far, camera.LayerMask,
            camera.ClearColor, isSmooth, Display.TextureMipLimit, Graphics.Generation);
        var newUnit = 2f / (projection.m11 * height);
        // A zoom comes to rest ever more slowly: it has ended when the picture's border moves by less than a quarter of a pixel.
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

    /// <summary>Brings the kept picture up to date; false while that isn't worth it.</summary>
    private bool Refresh(RenderTexture picture)
    {
        // Another light falls on everything at once.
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
            // In just that frame the picture may not have been kept.
            drawnAnew = 0;
            NativeMemory.GiveBack();
        }

        Draw(in seen, int.MaxValue);
        Draw(seen.Widened(), Ahead);
        globalLook = LookOfGlobals();
        return true;
    }

    /// <summary>Finds out what stands still in an area, and forgets the tiles in which something has changed.</summary>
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

    /// <summary>Draws missing tiles of an area in rectangles, but not many more than so many.</summary>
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

    /// <summary>The distance from the eye's first kept depth on at which the painted distance begins.</summary>
    private float FogStart()
    {
        if (!ShaderGlobals.Fog) return float.MaxValue;
        if (ShaderGlobals.GetFloat("_FOGSTARTAMOUNT") > 0f) return float.MinValue;
        var (start, length) = painter.Distances;
        return (ShaderGlobals.FogStart - start + slip) / length;
    }

    /// <summary>A number that changes with every global value on which the kept picture depends.</summary>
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
                // Somebody draws into it whenever he likes.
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
