namespace Engine;

/// <summary>Finds what lies under a point of the screen.</summary>
internal static class CanvasHits
{
    /// <summary>The topmost graphic of a canvas that takes the pointer at a pixel, or nothing.</summary>
    public static Graphic? Find(Canvas canvas, Vector2 pixel) => Search(canvas, canvas.Transform, pixel);

    /// <summary>Takes a pixel into the plane of a rectangle, as seen by its canvas.</summary>
    public static bool TryGetLocalPoint(Canvas canvas, Transform transform, Vector2 pixel, out Vector2 point)
    {
        point = default;
        var toLocal = transform.WorldToLocal;
        if (canvas.ShownMode == CanvasMode.Overlay)
        {
            point = toLocal.MultiplyPoint(new Vector3(pixel.x, pixel.y, 0f));
            return true;
        }

        if ((canvas.Camera ?? Camera.Main) is not { } camera) return false;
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
        Graphic? own = null;
        var components = at.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component.IsDestroyed) continue;
            switch (component)
            {
                case Graphic { Enabled: true, TakesPointer: true } graphic:
                    own = graphic;
                    break;
                case CanvasGroup { Enabled: true, BlocksPointer: false } or Canvas { Enabled: false }:
                    return null;
                case Mask { Enabled: true } mask when !TryGetLocalPoint(canvas, at, pixel, out var point) || !mask.Area.Contains(point):
                    return null;
            }
        }

        // Later children lie on top of earlier ones, and all of them on top of their parent.
        for (var i = at.ChildCount - 1; i >= 0; i--)
        {
            var child = at.GetChild(i);
            if (child.Object.ActiveSelf && !child.IsDestroyed && Search(canvas, child, pixel) is { } hit) return hit;
        }

        return own is not null && TryGetLocalPoint(canvas, at, pixel, out var local) && own.Area.Rect.Contains(local) ? own : null;
    }
}
