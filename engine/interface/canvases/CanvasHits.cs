namespace Engine;

/// <summary>Finds the graphic at a position on the screen.</summary>
internal static class CanvasHits
{
    /// <summary>Returns the topmost graphic of a canvas that receives mouse and touch input at a pixel, or null.</summary>
    public static Graphic? Find(Canvas canvas, Vector2 pixel) => Search(canvas, canvas.Transform, pixel);

    /// <summary>Converts a screen pixel to a point in a rectangle's plane. Returns false if there is none.</summary>
    public static bool TryGetLocalPoint(Canvas canvas, Transform transform, Vector2 pixel, out Vector2 point)
    {
        point = default;
        if (canvas.ShownMode == CanvasMode.Overlay)
        {
            // An overlay canvas is parallel to the screen, so two axes are enough. This is much faster than inverting the whole matrix.
            var matrix = transform.LocalToWorld;
            var area = matrix.m00 * matrix.m11 - matrix.m01 * matrix.m10;
            if (area == 0f) return false;
            float x = pixel.x - matrix.m03, y = pixel.y - matrix.m13;
            point = new Vector2((matrix.m11 * x - matrix.m01 * y) / area, (matrix.m00 * y - matrix.m10 * x) / area);
            return true;
        }

        if ((canvas.Camera ?? Camera.Main) is not { } camera) return false;
        var toLocal = transform.WorldToLocal;
        var ray = camera.ScreenRay(new Vector3(pixel.x, pixel.y, 0f));
        Vector3 from = toLocal.MultiplyPoint(ray.Origin), along = toLocal.MultiplyVector(ray.Direction);
        if (along.z == 0f) return false;
        var distance = -from.z / along.z;
        if (distance < 0f) return false;
        point = from + along * distance;
        return true;
    }

    private static Graphic? Search(Canvas canvas, Transform at, Vector2 pixel)
    {
        var area = at as RectTransform;
        if (area is not null)
        {
            if (area.HidesAll || area.Group?.BlocksPointer == false) return null;
            if (area.Mask is { } mask && (!TryGetLocalPoint(canvas, at, pixel, out var inMask) || !mask.Area.Contains(inMask))) return null;
        }

        // From front to back: later children cover earlier ones, and all cover their parent.
        var children = at.ChildList;
        for (var i = children.Count - 1; i >= 0; i--)
        {
            var child = children[i];
            if (child.Object.ActiveSelf && !child.IsDestroyed && Search(canvas, child, pixel) is { } hit) return hit;
        }

        return area?.Graphic is { TakesPointer: true } own && TryGetLocalPoint(canvas, at, pixel, out var point)
            && area.Rect.Contains(point) ? own : null;
    }
}
