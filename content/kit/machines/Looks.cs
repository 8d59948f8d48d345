using Engine;

namespace Vimbrel.Content;

/// <summary>Controls what the camera shows during an event.</summary>
public static class Looks
{
    /// <summary>
    /// Shows a fixed view while the hero is inside a box. The view is centred on the given point and extends by the given metres above and
    /// below it.
    /// </summary>
    public static void View(this Scenery scenery, string name, Vector3 low, Vector3 high, Vector3 middle, float halfHeight)
    {
        var place = scenery.Area(name, low, high);
        place.Begins.Then(Order.Follow(scenery.Look(name + " view", middle, halfHeight)));
    }

    /// <summary>Creates a fixed view of a point, shown while the returned component is switched on.</summary>
    public static CameraBehaviourActivatable Look(this Scenery scenery, string name, Vector3 middle, float halfHeight, float seconds = 1f)
    {
        var look = Machine.Part<CameraBehaviourActivatable>(null, name);
        (look.priority, look.cameraTarget) = (10f, At(look.Transform, middle, halfHeight, seconds));
        return look;
    }

    /// <summary>
    /// Creates the camera settings for a view that is centred on a point and extends by the given metres above and below it.
    /// </summary>
    internal static CameraBehaviour At(Transform holder, Vector3 middle, float halfHeight, float seconds) =>
        At(Machine.Part<Gazed>(holder, "Middle", middle).Transform, halfHeight, seconds);

    /// <summary>Creates the camera settings for a view that follows an object.</summary>
    internal static CameraBehaviour At(Transform seen, float halfHeight, float seconds) => new()
    {
        target = new CameraTarget
        {
            targets = [seen],
            targetOffsetHasValue = true,
            targetOffset = Views.PlaceFor(Vector3.Zero),
            orthoGraphicSizeHasValue = true,
            orthographicSize = halfHeight,
        },
        moveDuration = seconds,
        zoomDuration = seconds,
    };

    /// <summary>Marks the object at which the camera looks, so that the build doesn't remove it when it merges static scenery.</summary>
    private sealed class Gazed : Component;
}
