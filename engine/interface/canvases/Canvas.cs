using System;

namespace Engine;

/// <summary>
/// Displays the interface elements among its children. An outermost canvas has a fixed reference height, and its width follows from the
/// screen's aspect ratio. A canvas inside another one only shows or hides its own part.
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

    /// <summary>The drawing order. Higher values are on top; see <see cref="CanvasOrder"/>.</summary>
    public int Order
    {
        get => order;
        set
        {
            order = value;
            Canvases.HierarchyChanged();
        }
    }

    /// <summary>
    /// In camera mode, the camera whose view the canvas fills. In world mode, the camera that is used to find the point under the mouse or
    /// finger.
    /// </summary>
    public Camera? Camera
    {
        get => camera.OrNull();
        set
        {
            camera = value;
            Canvases.HierarchyChanged();
        }
    }

    /// <summary>Distance between the camera and the canvas in camera mode.</summary>
    public float PlaneDistance
    {
        get => planeDistance;
        set => planeDistance = value;
    }

    /// <summary>The screen height in pixels for which the interface was designed. It is scaled for other screens.</summary>
    public float ReferenceHeight
    {
        get => referenceHeight;
        set => referenceHeight = MathF.Max(value, 1f);
    }

    /// <summary>Screen pixels per unit of the canvas.</summary>
    public float ScaleFactor => mode == CanvasMode.World ? 1f : Display.Height / referenceHeight;

    internal CanvasBatch Batch { get; } = new();

    /// <summary>Whether the canvas has changed since its <see cref="Batch"/> was built.</summary>
    internal bool IsChanged { get; set; } = true;

    /// <summary>The mode used for drawing. In camera mode without a camera, it is overlay.</summary>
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

    /// <summary>Adapts an outermost canvas to the screen or its camera.</summary>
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
        // Only changed values are set, because each assignment marks all children as moved.
        if (area.SizeDelta != size || area.AnchorMin != area.AnchorMax) area.SetRoot(size);
        if (area.LocalScale.x != scale) area.LocalScale = new Vector3(scale, scale, scale);
        if (!area.Rotation.Equals(rotation)) area.Rotation = rotation;
        if (!area.Position.Equals(position)) area.Position = position;
    }
}
