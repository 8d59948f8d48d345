using System;

namespace Engine;

/// <summary>
/// Shows the rectangles below it. Its own rectangle is as high as the authored reference and as wide as the picture's shape asks;
/// a canvas below another one only switches its part of the picture.
/// </summary>
public sealed class Canvas : Component
{
    [Serialized] private CanvasMode mode;
    [Serialized] private int order;
    [Serialized] private Camera? camera;
    [Serialized] private float planeDistance = 1f;
    [Serialized] private float referenceHeight = 1080f;

    public CanvasMode Mode
    {
        get => mode;
        set
        {
            mode = value;
            Canvases.HierarchyChanged();
        }
    }

    /// <summary>Higher lies on top; see <see cref="CanvasOrder"/>.</summary>
    public int Order
    {
        get => order;
        set
        {
            order = value;
            Canvases.HierarchyChanged();
        }
    }

    /// <summary>The camera whose view a camera canvas fills, and whose pointer a world canvas answers.</summary>
    public Camera? Camera
    {
        get => camera.OrNull();
        set
        {
            camera = value;
            Canvases.HierarchyChanged();
        }
    }

    /// <summary>How far before its camera the canvas lies.</summary>
    public float PlaneDistance
    {
        get => planeDistance;
        set => planeDistance = value;
    }

    /// <summary>The screen height for which the interface was laid out; on others it grows and shrinks as a whole.</summary>
    public float ReferenceHeight
    {
        get => referenceHeight;
        set => referenceHeight = MathF.Max(value, 1f);
    }

    /// <summary>Screen pixels for each unit of the canvas.</summary>
    public float ScaleFactor => mode == CanvasMode.World ? 1f : Display.Height / referenceHeight;

    internal CanvasBatch Batch { get; } = new();

    /// <summary>True while the batch shows what was, not what is.</summary>
    internal bool IsChanged { get; set; } = true;

    /// <summary>What counts for drawing: a camera canvas without a camera lies over the picture.</summary>
    internal CanvasMode ShownMode => mode == CanvasMode.Camera && !Camera.Exists() ? CanvasMode.Overlay : mode;

    protected internal override void OnCreated() => SetHidden(!Enabled);

    protected internal override void OnEnabled()
    {
        if (mode != CanvasMode.World) RectTransform.Demand(this);
        SetHidden(false);
        Canvases.Add(this);
    }

    protected internal override void OnDisabled()
    {
        SetHidden(!Enabled);
        Canvases.Remove(this);
    }

    /// <summary>Brings a root canvas to the size of the screen and to its place.</summary>
    internal void Fit()
    {
        if (mode == CanvasMode.World || Transform is not RectTransform area) return;
        var screen = new Vector2(Display.Width, Display.Height);
        var view = Camera;
        var scale = screen.y / referenceHeight;
        var size = new Vector2(screen.x / scale, referenceHeight);
        if (view is null || mode == CanvasMode.Overlay)
        {
            Place(area, size, scale, new Vector3(screen.x * area.Pivot.x, screen.y * area.Pivot.y, 0f), Quaternion.Identity);
            return;
        }

        var height = view.Orthographic ? view.OrthographicSize * 2f
            : 2f * planeDistance * MathF.Tan(view.FieldOfView * 0.5f * MathF.PI / 180f);
        scale = height / referenceHeight;
        size.x = view.Aspect * referenceHeight;
        var rotation = view.Transform.Rotation;
        var offset = new Vector3((area.Pivot.x - 0.5f) * size.x * scale, (area.Pivot.y - 0.5f) * height, planeDistance);
        Place(area, size, scale, view.Transform.Position + rotation * offset, rotation);
    }

    private void SetHidden(bool value)
    {
        if (Transform is not RectTransform area || area.HidesAll == value) return;
        area.HidesAll = value;
        Selectable.ShowStatesBelow(area);
    }

    private static void Place(RectTransform area, Vector2 size, float scale, Vector3 position, Quaternion rotation)
    {
        // Setting what is there already would make everything below count as moved.
        if (area.SizeDelta != size || area.AnchorMin != area.AnchorMax) area.SetRoot(size);
        if (area.LocalScale.x != scale) area.LocalScale = new Vector3(scale, scale, scale);
        if (!area.Rotation.Equals(rotation)) area.Rotation = rotation;
        if (!area.Position.Equals(position)) area.Position = position;
    }
}
