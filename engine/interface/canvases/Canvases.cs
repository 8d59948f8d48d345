using System.Collections.Generic;

namespace Engine;

/// <summary>Manages all canvases in their drawing order. Changed canvases are updated once per frame.</summary>
public static class Canvases
{
    private static readonly List<Canvas> active = [];
    private static readonly List<Canvas> roots = [];
    private static readonly List<Canvas> inView = [];
    private static readonly CanvasPainter Painter = new();
    private static bool rootsStale;
    private static int enlargement = 1;

    static Canvases() => CleanStart.Register(Reset);

    /// <summary>Increases whenever an object may have moved to another canvas.</summary>
    internal static int HierarchyVersion { get; private set; }

    /// <summary>The outermost canvases, from back to front.</summary>
    internal static IReadOnlyList<Canvas> Roots
    {
        get
        {
            if (rootsStale) FindRoots();
            return roots;
        }
    }

    /// <summary>Updates the layout and all changed texts immediately.</summary>
    public static void UpdateNow()
    {
        var shown = Roots;
        for (var i = 0; i < shown.Count; i++) shown[i].Fit();
        Engine.Layout.Run();
        TextElement.BuildChanged();
    }

    /// <summary>
    /// Called once per frame before drawing: updates the layout and all changed texts, and prepares changed canvases for drawing.
    /// </summary>
    internal static void Layout()
    {
        Graphic.StepFades();
        UpdateNow();
        if (ScreenCapture.NextFactor != enlargement)
        {
            enlargement = ScreenCapture.NextFactor;
            foreach (var canvas in roots) canvas.IsChanged = true;
        }

        var glyphs = GlyphAtlas.Generation;
        PaintChanged();
        if (glyphs == GlyphAtlas.Generation) return;

        // The glyph atlas was cleared during painting, so canvases that were painted before must fetch their glyphs again.
        foreach (var canvas in roots) canvas.IsChanged = true;
        PaintChanged();
    }

    /// <summary>Draws the canvases over the finished frame.</summary>
    internal static void DrawOverlay()
    {
        foreach (var canvas in roots)
            if (canvas.ShownMode == CanvasMode.Overlay) CanvasDrawing.Draw(canvas.Batch);
    }

    /// <summary>
    /// Draws the world canvases that a camera sees, after all other transparent objects, and then the canvases that fill its view.
    /// </summary>
    internal static void DrawIn(Camera camera)
    {
        inView.Clear();
        foreach (var canvas in roots)
            if (canvas.ShownMode == CanvasMode.World && (camera.LayerMask & (1 << canvas.Object.Layer)) != 0) AddInView(canvas, camera);
        foreach (var canvas in roots)
            if (canvas.ShownMode == CanvasMode.Camera && ReferenceEquals(canvas.Camera, camera)) inView.Add(canvas);
        foreach (var canvas in inView) CanvasDrawing.Draw(canvas.Batch);
    }

    /// <summary>Returns the topmost graphic that receives mouse and touch input at a pixel, or null.</summary>
    internal static Graphic? Hit(Vector2 pixel)
    {
        var shown = Roots;
        // Overlay canvases cover all others.
        for (var pass = 0; pass < 2; pass++)
        for (var i = shown.Count - 1; i >= 0; i--)
            if (shown[i].ShownMode == CanvasMode.Overlay == (pass == 0) && CanvasHits.Find(shown[i], pixel) is { } hit) return hit;
        return null;
    }

    /// <summary>Converts a screen pixel to a point in a rectangle's own space. Returns false if there is no such point.</summary>
    public static bool TryGetLocalPoint(RectTransform area, Vector2 pixel, out Vector2 point)
    {
        point = default;
        return RootOf(area) is { } canvas && CanvasHits.TryGetLocalPoint(canvas, area, pixel, out point);
    }

    /// <summary>Marks the canvas of an object as changed, so that it is painted again.</summary>
    internal static void MarkChanged(Transform transform)
    {
        if (RootOf(transform) is { } canvas) canvas.IsChanged = true;
    }

    /// <summary>Called when the parent of an object or the order of a canvas has changed. The canvases are then sorted again.</summary>
    internal static void HierarchyChanged()
    {
        rootsStale = true;
        HierarchyVersion++;
    }

    internal static void Add(Canvas canvas)
    {
        active.Add(canvas);
        HierarchyChanged();
    }

    internal static void Remove(Canvas canvas)
    {
        active.Remove(canvas);
        HierarchyChanged();
    }

    internal static Canvas? RootOf(Transform transform) => transform is RectTransform area ? area.RootCanvas : FindRoot(transform);

    internal static Canvas? FindRoot(Transform transform)
    {
        Canvas? root = null;
        for (var at = transform; at is not null; at = at.Parent)
            if (at.Get<Canvas>() is { } canvas) root = canvas;
        return root;
    }

    /// <summary>
    /// Adds a canvas to the list of those that the camera sees. Among canvases with the same order, those nearer to the camera are on top.
    /// </summary>
    private static void AddInView(Canvas canvas, Camera camera)
    {
        var eye = camera.Transform.Position;
        var distance = (canvas.Transform.Position - eye).SqrLength;
        var at = inView.Count;
        while (at > 0 && inView[at - 1].Order == canvas.Order && (inView[at - 1].Transform.Position - eye).SqrLength < distance) at--;
        inView.Insert(at, canvas);
    }

    private static void PaintChanged()
    {
        for (var i = 0; i < roots.Count; i++)
        {
            if (!roots[i].IsChanged) continue;
            roots[i].IsChanged = false;
            Painter.Paint(roots[i]);
        }
    }

    private static void FindRoots()
    {
        rootsStale = false;
        roots.Clear();
        foreach (var canvas in active)
        {
            canvas.IsChanged = true;
            if (!ReferenceEquals(RootOf(canvas.Transform), canvas)) continue;
            // If two canvases have the same order, the later one in the hierarchy is drawn on top.
            var at = roots.Count;
            while (at > 0 && (roots[at - 1].Order > canvas.Order
                || (roots[at - 1].Order == canvas.Order && IsBefore(canvas.Transform, roots[at - 1].Transform))))
                at--;
            roots.Insert(at, canvas);
            // Mouse and touch input may be processed before the first layout.
            canvas.Fit();
        }
    }

    private static bool IsBefore(Transform a, Transform b)
    {
        int depthA = DepthOf(a), depthB = DepthOf(b);
        while (depthA > depthB)
        {
            a = a.Parent!;
            depthA--;
        }

        while (depthB > depthA)
        {
            b = b.Parent!;
            depthB--;
        }

        while (!ReferenceEquals(a.Parent, b.Parent))
        {
            a = a.Parent!;
            b = b.Parent!;
        }

        return ReferenceEquals(a.Object.Scene, b.Object.Scene) && a.SiblingIndex < b.SiblingIndex;
    }

    /// <summary>Returns an object's depth in the hierarchy; 0 without a parent.</summary>
    internal static int DepthOf(Transform transform)
    {
        var depth = 0;
        for (var at = transform.Parent; at is not null; at = at.Parent) depth++;
        return depth;
    }

    private static void Reset()
    {
        active.Clear();
        roots.Clear();
        inView.Clear();
        rootsStale = false;
        enlargement = 1;
    }
}
