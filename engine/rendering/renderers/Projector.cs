using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Projects its material onto all surfaces within a volume in front of it, for example shadows, marks and spots of light.
/// </summary>
public sealed class Projector : Component
{
    private static readonly int MatrixId = ShaderProperty.Of("_Projector");

    private readonly PropertyBlock block = new();
    [Serialized] private Material? material;

    static Projector() => CleanStart.Register(Active.Clear);

    /// <summary>The projected material itself, not a copy.</summary>
    public Material? Material
    {
        get => material.OrNull();
        set => material = value;
    }

    [field: Serialized] public float Near { get; set; } = 0.1f;
    [field: Serialized] public float Far { get; set; } = 10f;

    /// <summary>The vertical angle of the volume in degrees, for a perspective projection.</summary>
    [field: Serialized] public float FieldOfView { get; set; } = 60f;

    [field: Serialized] public float AspectRatio { get; set; } = 1f;
    [field: Serialized] public bool Orthographic { get; set; } = true;

    /// <summary>Half the height of the volume, for an orthographic projection. With 0, nothing is drawn.</summary>
    [field: Serialized] public float OrthographicSize { get; set; } = 1f;

    /// <summary>The layers without projection, with one bit per layer.</summary>
    [field: Serialized] public int IgnoredLayers { get; set; }

    internal static List<Projector> Active { get; } = [];

    protected internal override void OnEnabled() => Active.Add(this);

    protected internal override void OnDisabled() => Active.Remove(this);

    /// <summary>Draws all solid objects in the volume again, with the projector's material.</summary>
    internal void Draw(DrawList list, in Matrix4x4 viewProjection, Vector2Int picture)
    {
        if (Material is not { Shader: not null } shown || (Orthographic ? OrthographicSize <= 0f : FieldOfView <= 0f) || AspectRatio <= 0f
            || Far <= Near)
            return;
        var projection = Orthographic ? Projections.Orthographic(OrthographicSize, AspectRatio, Near, Far)
            : Projections.Perspective(FieldOfView, AspectRatio, Near, Far);
        var matrix = projection * Projections.DrawnView(Transform);
        var volume = new Frustum(in matrix);
        if (!ScreenArea(matrix.Inverse, in viewProjection, picture, out var area)) return;
        block.SetMatrix(MatrixId, in matrix);
        var isPrepared = false;
        for (var i = 0; i < list.SolidCount; i++)
        {
            ref readonly var item = ref list[i];
            if (item.Mesh is null || item.Renderer.Slot < 0 || (1 << item.Renderer.Object.Layer & IgnoredLayers) != 0
                || !volume.Sees(in Visibility.BoxOf(item.Renderer)))
                continue;
            if (!isPrepared) DrawState.SetClip(area);
            isPrepared = true;
            Painter.DrawAgain(list, i, shown, block, in matrix);
        }

        if (isPrepared) DrawState.SetClip(null);
    }

    /// <summary>
    /// Calculates the screen area that the volume can cover, so that a small shadow on a wide floor is fast to draw. Returns false if the
    /// volume is outside the image.
    /// </summary>
    private static bool ScreenArea(in Matrix4x4 toWorld, in Matrix4x4 viewProjection, Vector2Int picture, out Rect area)
    {
        area = new Rect(0f, 0f, picture.x, picture.y);
        var toScreen = viewProjection * toWorld;
        float left = 1f, bottom = 1f, right = -1f, top = -1f;
        for (var i = 0; i < 8; i++)
        {
            var corner = toScreen * new Vector4((i & 1) * 2f - 1f, (i >> 1 & 1) * 2f - 1f, (i >> 2) * 2f - 1f, 1f);
            // Points behind the camera can't be projected, so the whole image is used.
            if (corner.w <= 1e-4f) return true;
            left = Math.Min(left, corner.x / corner.w);
            right = Math.Max(right, corner.x / corner.w);
            bottom = Math.Min(bottom, corner.y / corner.w);
            top = Math.Max(top, corner.y / corner.w);
        }

        left = MathF.Floor((Math.Max(left, -1f) * 0.5f + 0.5f) * picture.x);
        bottom = MathF.Floor((Math.Max(bottom, -1f) * 0.5f + 0.5f) * picture.y);
        right = MathF.Ceiling((Math.Min(right, 1f) * 0.5f + 0.5f) * picture.x);
        top = MathF.Ceiling((Math.Min(top, 1f) * 0.5f + 0.5f) * picture.y);
        area = new Rect(left, bottom, right - left, top - bottom);
        return area.width > 0f && area.height > 0f;
    }
}
